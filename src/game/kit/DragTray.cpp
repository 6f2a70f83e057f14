/*
 * Lays out pieces in rows of slots and lets one finger at a time carry one of them. A round goes
 * through `Make`, `Begin`, `Come`, `Leave` and `Clear`, in that order, since `Begin` makes the
 * slots that `Arrange` and `Come` use. A press leads to `Take`, movement to `Follow`, and the end
 * to `LetGo`, which asks `aim_` for a place, moves the piece there or back, and then tells
 * `drop_`. In a stock the originals stay and copies are carried, known by their `source_`.
 */
#include "game/kit/DragTray.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(DragPiece, print, shadow, IsHeld, IsPlaced)
EXPOSE(DragTray, spacing, padding, minColumns, maxColumns, maxHeight, restScale, fullScale, lift,
       hasPlates, isStock, keepsGrip, Release, IsHolding)

namespace {
constexpr float kLift = 0.1f, kSnap = 0.1f, kBack = 0.2f, kClose = 0.15f;
constexpr float kComing = 0.18f, kLeaving = 0.12f, kApart = 0.03f;
}  // namespace

SingleGameBase& DragPiece::Game() const {
  auto* game = Host().GetAbove<SingleGameBase>();
  if (!game) throw std::runtime_error("the piece lies in no game");
  return *game;
}

// ---- Slots

SingleGameBase& DragTray::TheGame() const {
  auto* game = Host().GetAbove<SingleGameBase>();
  if (!game) throw std::runtime_error("the tray lies in no game");
  return *game;
}

// Slots and pieces lie in two layers that both fill the tray, so one local position serves a slot
// and its piece alike.
DragPiece& DragTray::Make(const TypeInfo& type) {
  if (!slots_) {
    slots_ = SceneObject::Create("slots", &Host());
    slots_->Fill();
    layer_ = SceneObject::Create("pieces", &Host());
    layer_->Fill();
  }
  auto* piece = TheGame().Make(type.name, layer_.Get()).Get<DragPiece>();
  if (!piece || !piece->Type().Is(type))
    throw std::runtime_error(std::string("the template ") + type.name + " has no such component");
  pieces_.push_back(piece);
  return *piece;
}

// Everything stays invisible until `Come`. The print moves into the slot, where it can mark the
// place while its piece is away.
void DragTray::Begin() {
  for (const auto& piece : pieces_) {
    piece->slot_ = hasPlates
                       ? BundleManager::Instance().GetGameObjectByUI("Prefab/Game/Slot", &*slots_)
                       : SceneObject::Create("slot", &*slots_);
    if (piece->print) {
      piece->print->SetParent(piece->slot_.Get());
      piece->print->SetActive(false);
    }
    SetShadow(*piece, false);
    piece->Host().SetOpacity(0);
    piece->slot_->SetOpacity(0);
  }
}

// The slots of all pieces that aren't placed, with as much room for them as can be.
void DragTray::Arrange(float seconds) {
  std::vector<DragPiece*> waiting;
  Vec2 largest{1, 1};
  for (const auto& piece : pieces_) {
    // Copies take no room in the layout; only their originals do.
    if (!piece || piece->source_) continue;
    piece->slot_->SetActive(!piece->IsPlaced());
    if (piece->IsPlaced()) continue;
    const Vec2 size = piece->Host().Size();
    largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
    waiting.push_back(piece.Get());
  }
  if (waiting.empty()) return;

  const int count = static_cast<int>(waiting.size());
  const Vec2 room = Host().Size();
  int inRow = 0;
  float scale = 0;
  Vec2 size;
  // Tries each number of columns and keeps the one that allows the largest scale, at most
  // `restScale`. When several are equal, the fewest columns win.
  for (int columns = minColumns; columns <= std::max(minColumns, maxColumns); ++columns) {
    const int rows = (count + columns - 1) / columns;
    const auto across = static_cast<float>(columns), down = static_cast<float>(rows);
    const Vec2 slot{(room.x - spacing * (across - 1)) / across,
                    std::min((room.y - spacing * (down - 1)) / down, maxHeight)};
    const float fits = std::min(
        {restScale, (slot.x - 2 * padding) / largest.x, (slot.y - 2 * padding) / largest.y});
    if (fits <= scale) continue;
    // Seven pieces tried with 5 columns need 2 rows, so they lie as 4 and 3 instead of 5 and 2.
    inRow = (count + rows - 1) / rows;  // as many in each as can be
    scale = fits;
    size = slot;
  }

  const Rect box = Host().LocalRect();
  for (int i = 0; i < count; ++i) {
    const int row = i / inRow, last = std::min(inRow, count - row * inRow) - 1;
    // Centres each row, also a last one that is shorter: three pieces stand at -1, 0 and 1 steps,
    // two at -0.5 and 0.5.
    const float fromMiddle = static_cast<float>(i % inRow) - static_cast<float>(last) / 2;
    const Vec2 place{box.Center().x + fromMiddle * (size.x + spacing),
                     box.Top() - size.y / 2 - static_cast<float>(row) * (size.y + spacing)};
    DragPiece& piece = *waiting[static_cast<size_t>(i)];
    if (piece.print) piece.print->SetScale(scale);
    if (seconds == 0) {
      piece.slot_->SetSize(size);
      piece.slot_->SetPosition(place);
      piece.Host().SetPosition(place);
      piece.Host().SetScale(scale);
      continue;
    }
    Tween::Size(*piece.slot_, size, seconds).With(Ease::OutQuad);
    Tween::Position(*piece.slot_, place, seconds).With(Ease::OutQuad);
    // The slot of a held piece moves with the others, but the piece itself belongs to the finger.
    if (piece.IsHeld()) continue;
    Tween::Scale(piece.Host(), scale, seconds).With(Ease::OutQuad);
    // The print stays visible until the piece has come back to cover it.
    Tween::Position(piece.Host(), place, seconds).With(Ease::OutQuad).Then(Bind(&piece, [&piece] {
      if (piece.print) piece.print->SetActive(false);
    }));
  }
}

void DragTray::Come() {
  // Sets places and scales at once, because the scale read below is the one that the pieces grow
  // to.
  Arrange(0);
  float delay = 0;
  for (const auto& piece : pieces_) {
    if (!piece) continue;
    const Vec2 scale = piece->Host().Scale();
    Tween::Scale(piece->Host(), scale, kComing).From(scale * 0.6f).With(Ease::OutBack).Delay(delay);
    Tween::Opacity(piece->Host(), 1, kComing).Delay(delay);
    Tween::Opacity(*piece->slot_, 1, kComing).Delay(delay);
    delay += kApart;
  }
}

void DragTray::Leave() {
  // A held piece is let go first, so the game still hears of it through `drop_`.
  Release();
  for (const auto& piece : pieces_) {
    if (!piece) continue;
    Tween::Scale(piece->Host(), piece->Host().Scale() * 0.8f, kLeaving);
    Tween::Opacity(piece->Host(), 0, kLeaving);
    if (piece->slot_) Tween::Opacity(*piece->slot_, 0, kLeaving);
  }
}

void DragTray::Clear() {
  // Unlike `Release`, this drops the held piece without calling `drop_`.
  held_ = nullptr;
  finger_ = -1;
  pieces_.clear();
  if (slots_) slots_->DestroyChildren();
  if (layer_) layer_->DestroyChildren();
}

// ---- A finger

void DragTray::OnPointer(PointerEvent& event) {
  if (event.kind == kRelease && held_ && event.finger == finger_) {
    // Brings the piece to the last position before `LetGo` aims from there.
    Follow(event.position);
    LetGo(event.cancelled);
  } else if (event.kind == kPress && !held_ && TheGame().IsOpen()) {
    if (DragPiece* piece = PieceAt(event.position))
      Take(isStock && !piece->source_ ? Copy(*piece) : *piece, event);
  }
}

// A touch on the slot counts as one on its piece, which makes small pieces easier to catch.
DragPiece* DragTray::PieceAt(Vec2 world) const {
  const SceneObject* hit = Pointers::Hit(world);
  for (const auto& piece : pieces_)
    if (hit && piece &&
        (hit->IsInside(piece->Host()) || (piece->slot_ && hit->IsInside(*piece->slot_))))
      return piece.Get();
  return nullptr;
}

void DragTray::Take(DragPiece& piece, const PointerEvent& event) {
  // The gaps of those that are placed: closed before, the next piece would slip away from a finger
  // that is on its way to it.
  Arrange(kClose);
  held_ = &piece;
  finger_ = event.finger;
  pressed_ = event.position;
  grip_ = piece.Host().WorldPosition() - event.position;
  // What lies in its place stays there under a mere tap.
  moving_ = piece.IsPlaced() ? 0 : Clock::Time();
  piece.state_ = DragPiece::State::Held;
  if (piece.print) piece.print->SetActive(true);
  SetShadow(piece, true);
  piece.Host().SetLast();
  piece.Host().SetOpacity(1);
  // A tween of no length to where the piece already is, since `Arrange` above may just have
  // started to move it.
  Tween::Position(piece.Host(), piece.Host().Position(), 0);
  Tween::Scale(piece.Host(), fullScale * lift, kLift).With(Ease::OutQuad);
  Follow(event.position);
}

void DragTray::OnFrame() {
  // Runs each frame, so the piece goes on gliding to a finger that rests. If the game closes or
  // the finger is gone, the piece goes back as after a cancelled touch.
  if (!held_) return;
  if (!TheGame().IsOpen()) return Release();
  for (const Pointers::Finger& finger : Pointers::Fingers())
    if (finger.id == finger_) return Follow(finger.position);
  Release();
}

void DragTray::Follow(Vec2 finger) {
  // `moving_` is 0 while a placed piece has only been tapped; until the finger has gone far
  // enough, the piece stays where it was.
  if (moving_ == 0 && Distance(finger, pressed_) >= Pointers::kDragThreshold)
    moving_ = Clock::Time();
  const Vec2 from = moving_ == 0 ? pressed_ : finger;
  const float come = keepsGrip || moving_ == 0
                         ? 0
                         : std::min(static_cast<float>(Clock::Time() - moving_) / kLift, 1.f);
  // Unless `keepsGrip` is set, the distance between finger and piece shrinks to nothing within
  // `kLift`: after 0.05 of 0.1 seconds half is left. `aim_` is called for its effects, such as
  // lighting a place; its answer matters only in `LetGo`.
  held_->Host().SetWorldPosition(from + grip_ * (1 - come));
  (void)aim_(*held_);
}

void DragTray::LetGo(bool isCancelled) {
  DragPiece& piece = *held_;
  const std::optional<Vec2> place = isCancelled ? std::nullopt : aim_(piece);
  // Cleared before the piece moves and `drop_` runs, so the game finds the tray holding nothing
  // and the piece in its new state.
  held_ = nullptr;
  finger_ = -1;
  if (place)
    Place(piece, *place);
  else
    Return(piece);
  drop_(piece, place.has_value());
}

void DragTray::Release() {
  if (held_) LetGo(true);
}

// ---- What happens to a piece

void DragTray::Place(DragPiece& piece, Vec2 world) {
  piece.state_ = DragPiece::State::Placed;
  SetShadow(piece, false);
  SceneObject& host = piece.Host();
  Tween::Position(host, layer_->ToLocal(world), kSnap).With(Ease::OutQuad);
  Tween::Scale(host, fullScale * 1.06f, kSnap).Then(Tween::Scale(host, fullScale, kSnap));
  // Only hides the slot; the others close the gap at the next `Arrange`, which comes when a piece
  // is taken or returns.
  if (piece.slot_) piece.slot_->SetActive(false);
}

// Places without motion and leaves the slot alone; the next `Arrange` hides it.
void DragTray::Put(DragPiece& piece, Vec2 world) {
  piece.state_ = DragPiece::State::Placed;
  SetShadow(piece, false);
  piece.Host().SetPosition(layer_->ToLocal(world));
  piece.Host().SetScale(fullScale);
}

void DragTray::Return(DragPiece& piece) {
  piece.state_ = DragPiece::State::Resting;
  SetShadow(piece, false);
  if (!piece.source_) return Arrange(kBack);
  // It can't be caught on its way.
  piece.Host().SetTouchMode(engine::Touch::None);
  // Out of the list at once, so neither `PieceAt` nor `Arrange` meets it, while its object lives
  // on until it has reached its original.
  Forget(piece);
  const SceneObject& source = piece.source_->Host();
  Tween::Scale(piece.Host(), source.Scale(), kBack);
  Tween::Position(piece.Host(), source.Position(), kBack)
      .With(Ease::OutQuad)
      .Then(Bind(&piece, [&piece] { piece.Host().Destroy(); }));
}

DragPiece& DragTray::Copy(DragPiece& piece) {
  // A copy of a copy also refers to the original, so `source_` never forms a chain. `copy_` gets
  // the original's position among the pieces.
  DragPiece& source = piece.source_ ? *piece.source_ : piece;
  const auto at = std::find_if(pieces_.begin(), pieces_.end(),
                               [&](const auto& one) { return one.Get() == &source; });
  DragPiece& copy = copy_(static_cast<size_t>(at - pieces_.begin()));
  copy.source_ = &source;
  if (copy.print) copy.print->SetActive(false);
  SetShadow(copy, false);
  copy.Host().SetPosition(source.Host().Position());
  copy.Host().SetScale(source.Host().Scale());
  return copy;
}

void DragTray::Remove(DragPiece& copy) {
  Forget(copy);
  copy.Host().Destroy();
}

// Takes it off the list only; destroying the object is up to the caller.
void DragTray::Forget(const DragPiece& copy) {
  pieces_.erase(std::remove_if(pieces_.begin(), pieces_.end(),
                               [&](const auto& one) { return one.Get() == &copy; }),
                pieces_.end());
}

void DragTray::SetShadow(DragPiece& piece, bool isShown) {
  if (!piece.shadow) return;
  piece.shadow->SetActive(isShown);
  if (isShown) Tween::Opacity(*piece.shadow, 1, kLift).From(0.f);
}
