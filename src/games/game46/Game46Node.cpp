/*
 * Runs a round in which a finger cuts a bar into shares of equal worth, and shows what came of it.
 * Strokes go to cuts_, which holds the truth; Draw then brings icing and worth tags in line with
 * it, and Release has the share judged when the finger lifts. shares_ and worths_ go by the ids of
 * the cuts, so Draw must have run after a new cut before its icing is looked up. Answer works out
 * the next gesture from the present state alone and can be asked again after each step.
 */
#include "games/game46/Game46Node.h"

#include <algorithm>
#include <numeric>

#include "engine/motion/Tween.h"
#include "foundation/MiscUtils.h"
#include "game/kit/Shake.h"

namespace game46 {

EXPOSE(Game46Node, board, strokes, icing, labels, operation, wrap, txtResultNumber, tools)

namespace {
constexpr float kIcing = 0.94f;  // of a piece, with the gap to the next
// How far a finished bar breaks apart, as a part of its size, and the seconds until it has.
constexpr float kApart = 0.13f, kBreaking = 0.45f, kShown = 0.35f;
constexpr float kWordsShown = 2.2f;  // seconds
}  // namespace

void Game46Node::OnStart() {
  strokes->onBegin = [this](int cell) {
    if (!(IsErasing() ? cuts_.Erase(cell) : cuts_.Press(cell))) {
      if (!IsErasing()) return false;
      // Who wants to draw has forgotten the eraser.
      PlayTempSound("GameCantClick");
      Tween::Scale(tools->At(0).Host(), 1.14f, 0.12f).From(1.f).PingPong(2);
      return false;
    }
    PlayTempSound("GameClick");
    Draw();
    return true;
  };
  // A cell that leaves the cuts as they were, such as one of another share, gives neither sound
  // nor redrawing.
  strokes->onEnter = [this](int cell) {
    if (!(IsErasing() ? cuts_.Erase(cell) : cuts_.Enter(cell))) return;
    PlayTempSound("GameClick");
    Draw();
  };
  strokes->onEnd = [this] { Release(); };
}

// ---- A round

void Game46Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().MapSizeId);
  bar_ = MakeBar(Row(), map.mapRow, map.mapColumn, Chance());
  // Ids start again at 1 with this, so shares_ and worths_ have to be emptied below; Lay would
  // take a leftover entry for the new share's own.
  cuts_ = Game46Cuts(bar_);
  spare_ = -1;
  std::vector<int> cells;
  for (size_t cell = 0; cell < bar_.pieces.size(); ++cell) cells.push_back(static_cast<int>(cell));
  board->Fill<Game46Item>(cells);
  icing->DestroyChildren();
  icing->SetOpacity(1);
  shares_.clear();
  labels->DestroyChildren();
  worths_.clear();
  labels->SetOpacity(0);
  for (const int cell : cells) {
    // Made in the order of the cells and before any worth tag, so that labels->Child(cell) in
    // BreakApart finds the label of that cell.
    SceneObject& label = Make("Game46Label", &*labels);
    label.SetPosition(board->PlaceOf(cell));
    label.SetScale(board->CellScale());
    const Piece& piece = bar_.pieces[static_cast<size_t>(cell)];
    auto* text = label.Get<Text>();
    text->SetText(piece.Label());
    if (piece.number > 99) text->SetFontSize(64);
    if (!piece.isNumber) text->SetColor({1, 0.83f, 0.62f, 1});
  }
  // Icing first, then labels: the other way round the icing would cover the numbers.
  icing->SetLast();
  labels->SetLast();
  tools->Choose(0);
  operation->SetOpacity(0);
  txtResultNumber->SetText(std::to_string(bar_.target));
  wrap->Host().SetOpacity(0);
}

Routine Game46Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameExitScene");
    Tween::Opacity(wrap->Host(), 1, 0.2f);
    Tween::Opacity(*operation, 1, 0.3f);
    Tween::Scale(txtResultNumber->Host(), 1, 0.3f).From(0.4f).With(Ease::OutBack);
    co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
    // Comes after the base entrance, so the numbers can't be read before that is over.
    co_await Tween::Opacity(*labels, 1, 0.15f);
    co_return;
  }
  Tween::Opacity(*operation, 0, 0.2f);
  if (isSuccess) {
    co_await BreakApart();
  } else {
    // From here shares_ goes by the position in bar_.shares instead of by cut ids, so the objects
    // and entries of the player's shares must both be gone first.
    icing->DestroyChildren();
    shares_.clear();
    for (const auto& [id, worth] : worths_) worth.tag->Destroy();
    worths_.clear();
    // In colours of their own, so that one sees where each ends.
    for (int i = 0; i < static_cast<int>(bar_.shares.size()); ++i)
      Lay(i, bar_.shares[static_cast<size_t>(i)], i, Game46Icing::Look::Plain);
    co_await SolutionSeen();
  }
  co_await EndSeen();
  PlayTempSound("GameExitScene");
  for (SceneObject* part : {&*labels, &wrap->Host()}) Tween::Opacity(*part, 0, CellBoard::kLeaving);
  // Their parts overlap, which fading would show.
  for (SceneObject* share : icing->Children()) Tween::Scale(*share, 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// The shares snap loose, one after the other, and take their numbers along.
Routine Game46Node::BreakApart() {
  const Vec2 middle = board->Host().LocalRect().Center();
  const auto& cuts = cuts_.Cuts();
  // The breaking takes 0.45 seconds however many shares there are: five start 0.09 apart.
  const double apart = kBreaking / static_cast<double>(cuts.size());
  for (const Game46Cuts::Cut& cut : cuts) {
    SceneObject& share = shares_.at(cut.id)->Host();
    // A share whose middle lies 200 from the centre moves 26 further out. Its labels go the same
    // way, or the numbers would slide off the icing.
    const Vec2 way = (share.Position() - middle) * kApart;
    const auto snap = [&](SceneObject& part) {
      Tween::Position(part, part.Position() + way, 0.2f).With(Ease::OutBack);
    };
    snap(share);
    for (const int cell : cut.cells) {
      snap(*labels->Child(cell));
      board->All<Game46Item>()[static_cast<size_t>(cell)].Host().SetOpacity(0);
    }
    PlayTempSound("Push", 1 + 0.1f * static_cast<float>(cut.color));
    co_await Seconds(apart);
  }
  co_await Seconds(kShown);
}

// ---- Shares

void Game46Node::Release() {
  // Read before cuts_.Release, which forgets the current share. 0 is no cut's id, so nothing is
  // judged when the stroke wiped the whole share.
  const int id = cuts_.Current() ? cuts_.Current()->id : 0;
  cuts_.Release();
  if (!cuts_.CutAt(spare_)) spare_ = -1;
  // Once the round is closed the stroke is still let go, but it gets no verdict.
  if (!IsOpen()) return;
  Draw();
  const auto& cuts = cuts_.Cuts();
  const auto judged =
      std::find_if(cuts.begin(), cuts.end(), [&](const auto& cut) { return cut.id == id; });
  if (cuts_.IsSolved()) {
    Record().set_total(static_cast<int>(cuts.size()));
    Record().set_grid_count(static_cast<int>(bar_.pieces.size()));
    Record().set_history_reasoning_rate(static_cast<float>(Row().RoundId) * 1.5f +
                                        static_cast<float>(bar_.pieces.size()));
    Right(wrap->Host().Need<Image>("sign"));
  } else if (judged != cuts.end() && judged->isRight) {
    PlayTempSound("GameClickRight");
    Tween::Scale(shares_.at(id)->Host(), 0.92f, 0.08f).From(1.f).PingPong(1);
  } else if (judged != cuts.end() && !cuts_.FaultOf(*judged).empty()) {
    // A lone number or a share ending in a sign doesn't come here: unless it is right, FaultOf
    // leaves room to go on with it.
    ShowWrong(*judged);
    GiveHint();
  }
}

// It shakes, and says what it is worth until it is changed; if it is no formula, why it is none.
void Game46Node::ShowWrong(const Game46Cuts::Cut& cut) {
  PlayTempSound("GameCantClick");
  SceneObject& share = shares_.at(cut.id)->Host();
  Shake(share, share.Position(), 10, 0.15f);
  if (const auto worth = cuts_.WorthOf(cut.cells)) {
    // 12.0 becomes 12 and 7.5 stays; the minus is put before it by hand, hence the absolute value.
    std::string value = MiscUtils::Format("{0:F1}", std::abs(*worth));
    if (value.ends_with(".0")) value.resize(value.size() - 2);
    Worth& shown = worths_[cut.id];  // it stands there already if nothing was changed
    if (shown.tag) shown.tag->Destroy();
    // The cells are kept so that Draw can tell whether the share is still the same.
    shown = {cut.cells, &Tag(cut, (*worth < 0 ? "= −" : "= ") + value)};
  } else if (currentGamePage) {  // a tutorial says it in its bubble
    // This tag isn't in worths_, where Draw would clear it away, so it destroys itself once faded.
    SceneObject& tag = Tag(cut, GetLanguage(cuts_.FaultOf(cut)));
    Tween::Opacity(tag, 0, 0.2f).Delay(kWordsShown).Then(Bind(&tag, [&tag] { tag.Destroy(); }));
  }
}

// On the last piece of a share, and whole on the bar.
SceneObject& Game46Node::Tag(const Game46Cuts::Cut& cut, const std::string& words) {
  SceneObject& tag = Make("Game46Worth", &*labels);
  tag.Need<Text>("worth").SetText(words);
  Vec2 place = board->PlaceOf(cut.cells.back()) + Vec2{0.34f, 0.48f} * board->Step();
  // With labels 800 wide and a tag of 120, the tag's middle stays within 340 to either side.
  const float most = (labels->Width() - tag.Width()) / 2;
  place.x = std::clamp(place.x, -most, most);
  tag.SetPosition(place);
  Tween::Scale(tag, 1, 0.15f).From(0.5f).With(Ease::OutBack);
  return tag;
}

// Goes by which share was begun last, not by which was changed last.
std::string Game46Node::Fault() const {
  std::string last;
  for (const Game46Cuts::Cut& cut : cuts_.Cuts())
    if (const std::string fault = cuts_.FaultOf(cut); !fault.empty()) last = fault;
  return last;
}

// A share under the finger doesn't count: Press takes back its verdict, and Release gives a new
// one.
bool Game46Node::HasRightShare() const {
  const auto& cuts = cuts_.Cuts();
  return std::any_of(cuts.begin(), cuts.end(), [](const auto& cut) { return cut.isRight; });
}

void Game46Node::Spoil() {
  spare_ = cuts_.Spoil();
  if (!IsSpoilt()) return;
  // Has to come before ShowWrong: the longer share gets a new middle here, and it shakes around
  // that.
  Draw();
  ShowWrong(*cuts_.CutAt(spare_));
}

// Works in three passes: icing whose cut is gone is destroyed, every cut is laid anew, and worth
// tags go once the cells they were worked out for have changed.
void Game46Node::Draw() {
  for (auto share = shares_.begin(); share != shares_.end();) {
    const auto isThis = [&](const auto& cut) { return cut.id == share->first; };
    const auto& cuts = cuts_.Cuts();
    if (std::any_of(cuts.begin(), cuts.end(), isThis)) {
      ++share;
    } else {
      share->second->Host().Destroy();
      share = shares_.erase(share);
    }
  }
  for (const Game46Cuts::Cut& cut : cuts_.Cuts())
    Lay(cut.id, cut.cells, cut.color,
        cut.isRight               ? Game46Icing::Look::Right
        : &cut == cuts_.Current() ? Game46Icing::Look::Drawn
                                  : Game46Icing::Look::Plain);
  std::erase_if(worths_, [this](auto& worth) {
    const auto& [cells, tag] = worth.second;
    // Found by its first cell, then compared whole. Pressing the end of a share without moving on
    // therefore keeps its tag.
    const Game46Cuts::Cut* cut = cuts_.CutAt(cells.front());
    if (cut && cut->cells == cells) return false;
    tag->Destroy();
    return true;
  });
}

void Game46Node::Lay(int id, const Share& cells, int color, Game46Icing::Look look) {
  // A new id gets an empty entry here, filled on the next line; a known one keeps its object and
  // is laid over.
  Ref<Game46Icing>& share = shares_[id];
  if (!share) share = SceneObject::Create("share", &*icing)->Add<Game46Icing>();
  std::vector<Vec2> places;
  Vec2 middle;
  for (const int cell : cells) {
    places.push_back(board->PlaceOf(cell));
    middle += places.back() / static_cast<float>(cells.size());
  }
  // Pieces at 0, 100 and 200 become -100, 0 and 100 around a middle of 100. BreakApart goes by
  // that middle too.
  for (Vec2& place : places) place -= middle;
  share->Host().SetPosition(middle);  // it grows and shrinks from there
  share->Lay(places, board->Step() * kIcing, color, look);
}

// ---- What a finger would do

Gesture Game46Node::Stroke(const Share& cells, int tool, float thinking) const {
  // With the other tool chosen, the gesture is a press on the one needed; the stroke itself comes
  // when Answer is asked again.
  if (tools->Chosen() != tool) return {tools->At(tool), 0.3f};
  std::vector<Gesture::Place> places;
  const Vec2 middle = board->Host().LocalRect().Center();
  for (const int cell : cells) places.emplace_back(*board, board->PlaceOf(cell) - middle);
  return Gesture::Stroke(std::move(places), thinking, 0.12f);
}

// Aims at the very cutting in bar_.shares, so even a right share that differs from it is wiped.
// The tutorial's spare piece goes first, then shares that don't belong, and then a missing one is
// drawn.
Gesture Game46Node::Answer(bool right) {
  const float thinking = Row().NumberOfDigits == 1 ? 6 : 12;
  const auto isShare = [this](const Share& cells) {
    return std::find(bar_.shares.begin(), bar_.shares.end(), cells) != bar_.shares.end();
  };
  if (IsSpoilt()) return Stroke({spare_}, 1, 0.5f);
  for (const Game46Cuts::Cut& cut : cuts_.Cuts()) {
    if (isShare(cut.cells)) continue;
    const auto begun =
        std::find_if(bar_.shares.begin(), bar_.shares.end(),
                     [&](const Share& share) { return share.front() == cut.cells.front(); });
    if (begun != bar_.shares.end()) {
      // A cut {3, 4, 5, 11} against a share {3, 4, 10} differs at 5; erasing there takes 5 and 11
      // and keeps the common start.
      const auto [extra, next] = std::ranges::mismatch(cut.cells, *begun);
      if (extra != cut.cells.end()) return Stroke({*extra}, 1, 0.5f);
      // Who learns goes on with it, unless something else lies in the way.
      if (!currentGamePage &&
          std::none_of(next, begun->end(), [this](int cell) { return cuts_.CutAt(cell); }))
        return Stroke({next - 1, begun->end()}, 0, thinking);
    }
    // Whatever else was drawn goes first: all but its first piece, then that one.
    const bool isLong = cut.cells.size() > 1;
    // Erase on the first piece takes just that one and would leave the rest, so the stroke starts
    // on the second.
    return Stroke(isLong ? Share{cut.cells[1], cut.cells[0]} : cut.cells, 1, 0.5f);
  }
  std::vector<Share> shares = bar_.shares;
  // Who learns sees the lowest one: the hand lies beside the pieces.
  if (!currentGamePage)
    std::ranges::sort(shares, std::greater(), [](const Share& cells) {
      // Cells count row by row, so {12, 13, 14} with 39 goes before {0, 1, 2} with 3.
      return std::accumulate(cells.begin(), cells.end(), 0);
    });
  // The cuts left by now all match bar_.shares, so a free first piece means that the whole share
  // is free. The wrong answer stops after a number and its sign.
  for (const Share& share : shares)
    if (!cuts_.CutAt(share.front()))
      return Stroke(right ? share : Share{share[0], share[1]}, 0, thinking);
  return Gesture::Wait(*this, [this] { return !IsOpen(); });
}

}  // namespace game46
