/*
 * Builds a drawing from a table row and keeps its colours as whole lists, one for each step. A
 * touch goes from the piece to `Tap`, which looks up its index in `made_`, and on to `Paint`,
 * which adds a step; `Stepped` then tints the images and calls `onPaint`. `made_` and the lists of
 * colours share one order, the drawing's pieces first and the grounds after them, so one index
 * serves both. `Show` has to come first, since `Blank` reads `picture_`.
 */
#include "game/kit/PaintBoard.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/JsonData.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(PaintPiece)
EXPOSE(PaintBoard, view, pieces, palette, initColor, grounds, isGroundOpen, Undo, Redo, Clear,
       CanUndo, CanRedo, IsFinished)

namespace {
constexpr float kFade = 0.2f;
}  // namespace

// ---- The pieces

void PaintPiece::OnPointer(PointerEvent& event) {
  if (auto* board = Host().GetAbove<PaintBoard>()) board->Tap(*this, event.position);
}

const Game37Model& PaintBoard::Show(const std::string& table, int mapId) {
  auto& game = *Host().GetAbove<SingleGameBase>();
  const JsonData rows = game.GetJsonData(table);
  const JsonData& row = rows.FindRow("MapId", std::to_string(mapId));
  // Checked before anything is replaced, so an unknown id leaves the drawing on show as it was.
  if (!row) throw std::runtime_error(table + " has no drawing " + std::to_string(mapId));
  picture_ = std::make_unique<Game37Model>(row);
  // Taken at the first drawing only: later the grounds may be painted, and their colour then is no
  // longer the template's.
  if (ground_.empty())
    for (const auto& ground : grounds) ground_.push_back(ground->GetColor());
  // Needs both `picture_` and `ground_`, from which `Blank` puts the first state together.
  steps_.Begin(Blank());

  view->Reset();
  pieces->DestroyChildren();
  made_.clear();
  const std::string sheet =
      GameConfig::FolderOf(game.GameId()) + "/Sprite/" + table + "/" + std::to_string(mapId) + "/";
  const auto make = [&](const std::string& name, Vec2 place, Vec2 size) {
    SceneObject* made = SceneObject::Create(name, &*pieces);
    made->SetSize(size);
    made->SetPosition(place);
    return made;
  };
  for (size_t i = 0; i < picture_->SpritId.size(); ++i) {
    const std::string sprite = std::to_string(picture_->SpritId[i]);
    SceneObject* made = make(sprite, picture_->Pos[i], picture_->Size[i]);
    made->SetAngles(picture_->Angle[i]);
    made->SetTouchMode(Touch::Opaque);
    auto* piece = made->Add<PaintPiece>();
    piece->SetSprite(sheet + sprite);
    piece->SetColor(initColor);
    made_.emplace_back(piece);
  }
  for (const Game37Model::Part& part : picture_->Parts) {
    SceneObject* made = make(part.name, part.pos, part.size);
    // Parts take no touch, or they would keep it from the pieces that they overlap.
    made->SetTouchMode(Touch::None);
    made->Add<Image>()->SetSprite(sheet + part.name);
  }
  // After the pieces, as in `Blank`: an index from `Count()` on is a ground. The tint below,
  // without a fade, also gives the grounds their first colours back.
  made_.insert(made_.end(), grounds.begin(), grounds.end());
  Tint(steps_.Now(), 0);
  return *picture_;
}

std::vector<engine::Color> PaintBoard::Blank() const {
  std::vector<engine::Color> blank(picture_->SpritId.size(), initColor);
  blank.insert(blank.end(), ground_.begin(), ground_.end());
  return blank;
}

// The front piece there is this one.
bool PaintBoard::IsAt(int index, Vec2 world) const {
  // Goes from the last piece down, and the first that is opaque there decides. Grounds and parts
  // aren't asked.
  for (int i = Count() - 1; i >= index; --i) {
    const SceneObject& piece = Piece(i).Host();
    const Vec2 local = piece.ToLocal(world);
    if (piece.LocalRect().Contains(local) && Piece(i).IsOpaqueAt(local)) return i == index;
  }
  return false;
}

// Tries a grid of points over the piece's box and keeps the free one nearest to the middle. If a
// whole pass finds none, it tries again with less room: 18, 12.6, 8.8, 6.2 and 4.3, then it
// settles for the middle of the box, free or not.
Gesture::Place PaintBoard::PlaceOf(int index, float room) const {
  constexpr int kSteps = 24;
  const SceneObject& piece = Piece(index).Host();
  const Rect box = piece.LocalRect();
  Vec2 best = box.Center();
  constexpr float kFar = 1e9f;
  float least = kFar;
  // In the drawing's own units: one may have zoomed in.
  const auto isFree = [&](Vec2 at) {
    for (const float x : {0.f, 1.f, -1.f})
      for (const float y : {0.f, 1.f, -1.f}) {
        // The point itself and eight around it. Diagonals are shortened to the same distance; the
        // least length of 1 keeps the point itself from dividing by zero.
        const Vec2 way{x, y};
        const Vec2 edge = at + way * (room / std::max(way.Length(), 1.f));
        if (!IsAt(index, pieces->ToWorld(edge))) return false;
      }
    return true;
  };
  // On a narrow piece less has to do.
  for (; room > 4 && least == kFar; room *= 0.7f)
    for (int i = 1; i < kSteps * kSteps; ++i) {
      // The remainder is the column and the whole quotient the row: 300 is column 12 of row 12,
      // the very middle.
      const Vec2 local{box.x + box.width * static_cast<float>(i % kSteps) / kSteps,
                       box.y + box.height * static_cast<float>(i / kSteps) / kSteps};
      const float away = Distance(local, box.Center());
      // The distance is compared first, as it is cheap; `isFree` may ask many pieces at nine
      // points.
      if (away >= least || !isFree(pieces->ToLocal(piece.ToWorld(local)))) continue;
      best = local;
      least = away;
    }
  // `Place::Now` adds the middle of the board's rectangle, so it is taken off here.
  return {Host(), Host().ToLocal(piece.ToWorld(best)) - Host().LocalRect().Center()};
}

SceneObject* PaintBoard::Part(std::string_view name) const { return pieces->Find(name); }

// Leaves the steps alone, so `Colors` and `IsFinished` don't notice. A list longer than `made_`
// throws; a shorter one leaves the rest as they are.
void PaintBoard::Tint(const std::vector<engine::Color>& colors, float seconds) {
  for (size_t i = 0; i < colors.size(); ++i)
    Tween::Tint(*made_.at(i), colors[i], seconds).With(Ease::OutQuad);
}

// ---- Painting

void PaintBoard::Tap(const PaintPiece& piece, Vec2 world) {
  const auto& game = *Host().GetAbove<SingleGameBase>();
  if (!game.IsOpen() || view->IsMoving() || !palette) return;
  const engine::Color color = palette->ChosenColor();
  // `Palette::ChosenColor` has no alpha while nothing is chosen.
  if (color.a == 0) {
    // First a pot is to be chosen.
    for (int i = 0; i < palette->Count(); ++i)
      Tween::Scale(palette->At(i).Host(), 1.14f, 0.12f).From(1.f).PingPong(2);
    return;
  }
  const auto found =
      static_cast<int>(std::find(made_.begin(), made_.end(), &piece) - made_.begin());
  if (found >= Count() && !isGroundOpen) return;
  Paint(found, color);

  // The colour comes from the finger.
  SceneObject* drop = SceneObject::Create("drop", &*pieces);
  // The radius below is half of this side, which makes the drop round.
  drop->SetSize({132, 132});
  drop->SetWorldPosition(world);
  drop->SetTouchMode(Touch::None);
  auto* image = drop->Add<Image>();
  image->SetColor(color.WithAlpha(0.4f));
  image->SetRadius(66);
  image->SetBorder(9, {1, 1, 1, 1});
  Tween::Scale(*drop, 1.2f, 0.25f).From(0.3f).With(Ease::OutQuad);
  const Ref<SceneObject> gone = drop;
  Tween::Opacity(*drop, 0, 0.25f).Then(Bind(drop, [gone] { gone->Destroy(); }));
}

// The common end of each change. The steps have changed by now, so `onPaint` can already ask
// `IsFinished` or `CanUndo`.
void PaintBoard::Stepped(const std::vector<engine::Color>& colors) {
  Tint(colors, kFade);
  if (onPaint) onPaint();
}

void PaintBoard::Paint(int index, const engine::Color& color) {
  // A copy, because the present state must stay as it is for undoing.
  std::vector<engine::Color> colors = steps_.Now();
  colors.at(static_cast<size_t>(index)) = color;
  steps_.Add(std::move(colors));
  Stepped(steps_.Now());
}

void PaintBoard::Undo() {
  if (CanUndo()) Stepped(steps_.Back());
}

void PaintBoard::Redo() {
  if (CanRedo()) Stepped(steps_.Again());
}

void PaintBoard::Clear() {
  // Otherwise clearing a blank board would add a step that changes nothing to be seen.
  if (IsBlank()) return;
  steps_.Add(Blank());
  Stepped(steps_.Now());
}

// Looks at the first `Count()` colours only, which leaves out the grounds. A piece painted in
// exactly `initColor` counts as unpainted.
bool PaintBoard::IsFinished() const {
  const auto first = steps_.Now().begin(), last = first + Count();
  return std::find(first, last, initColor) == last;
}

void PaintBoard::ShowBlank() {
  view->Reset();
  constexpr engine::Color kLit{1, 0.72f, 0.3f, 1};
  // Only the images blink; no step is added, so there is nothing to undo afterwards.
  for (int i = 0; i < Count(); ++i)
    if (Colors()[static_cast<size_t>(i)] == initColor)
      Tween::Tint(Piece(i), kLit, 0.2f).From(initColor).PingPong(2);
}
