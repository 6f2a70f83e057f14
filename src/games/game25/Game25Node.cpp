/*
 * Runs a round in which a tangled figure is edited until it matches the one shown beside it.
 * Fingers change lineSegmentNode, and checker is then told to show the result, so the figure there
 * is the truth and the bees on screen only follow. One finger works at a time: Press claims it in
 * finger_, with either held_ or cut_ set, and EndDrag or EndCut gives it back. A finished edit
 * goes through ChangeDone, which records it for undoing and looks whether the figure is right.
 * Answer picks the gesture that comes next from the same state.
 */
#include "games/game25/Game25Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/TallScreen.h"

namespace game25 {

EXPOSE(Game25Node, consult, checker, option, btn_Retreat, whole, board, tools, lineSegmentNode,
       ChangeDone, OnRetreat)

namespace {
constexpr float kCome = 0.08f;  // until a bee is under the finger
constexpr int kAttempts = 1000;
}  // namespace

void Game25Node::OnStart() {
  btn_Retreat->onTap = [this](GamePiece&) { OnRetreat(); };
  option->onChoose = [this](int index) {
    // What is held has to lie first.
    if (finger_ >= 0) return option->Choose(static_cast<int>(curOptionMod_));
    const auto mod = static_cast<OPTIONMOD>(index);
    if (std::exchange(curOptionMod_, mod) != mod) PlayTempSound("SelectAnswer");
  };
}

// A tall screen has room for a larger figure.
void Game25Node::RefreshAdaptUI() {
  // The board grows and the tools move down by the same amount, while the example is scaled with
  // its paper: a height of 850 and 170 more gives 1.2.
  HOTFIX();
  SingleGameBase::RefreshAdaptUI();
  constexpr float kMost = 170;
  const float more = std::min(TallScreen::ShiftOf(Host()), kMost);
  SceneObject& paper = *consult->Host().Parent();
  const float height = paper.Height();
  board->SetHeight(board->Height() + more);
  tools->SetOffset(tools->Offset() - Vec2{0, more});
  consult->Host().SetScale((height + more) / height);
}

// ---- A round

void Game25Node::LoadRoundScene() {
  HOTFIX();
  const std::string map = std::to_string(Row().MapConfigId);
  const JsonData mapData = GetJsonData("Game25MapDataConfig").FindRow("PassName", map)["MapData"];
  if (!mapData) throw std::runtime_error("Game25MapDataConfig has no row " + map);
  const JsonData size = GetJsonData("Game25MapSizeConfig").FindRow("Dim", mapData["Dim"].Text());
  if (!size) throw std::runtime_error("Game25MapSizeConfig has no such size");
  const auto number = [&](const char* column) { return std::stof(size[column].Text()); };

  const auto strokes = [this] {
    return lineSegmentNode.Strokes(lineSegmentNode.lineSegmentList).size();
  };
  bool isHidden = false;  // the line too many lies on others, and nothing has to be cut
  // A try is repeated if the extra line can't be seen or if the figure is right from the start.
  // The first round of the loop goes in unasked, since there is no figure to judge yet.
  for (int attempt = 0; attempt == 0 || isHidden || lineSegmentNode.ChangeGraphical(); ++attempt) {
    if (attempt == kAttempts) throw std::runtime_error("the bees always find home");
    // Each try starts from the map again, as removed bees and added lines would otherwise pile up.
    lineSegmentNode = LineSegmentNode(mapData);
    const int removed = lineSegmentNode.AutoSubPoint(Row().ReduceDot, Chance());
    // Counted after bees are removed and before a line is added, so that a difference comes from
    // the added line alone.
    const size_t before = strokes();
    if (removed != Row().ReduceDot ||
        lineSegmentNode.AutoAddExtraLine(Row().AddLine, Chance()) != Row().AddLine)
      throw std::runtime_error("the figure can't be changed so much");
    isHidden = Row().AddLine > 0 && strokes() == before;
    if (!Row().isAtHome) lineSegmentNode.UpSetPoint(Chance());
  }
  const bool isTooMuch = Row().AddLine > 0, isMissing = Row().ReduceDot > 0;
  SetTask(isTooMuch && isMissing ? "game25.both"
          : isTooMuch            ? "game25.extra"
          : isMissing            ? "game25.missing"
                                 : task);

  const Comb comb = lineSegmentNode.comb;
  consult->GenCheckerGrid(comb, number("ConsultGridSize"), number("ConsultSpace"),
                          number("ConsultPosY"));
  consult->Show(lineSegmentNode.answerLineSegmentList, 0);
  checker->GenCheckerGrid(comb, number("CheckerGridSize"), number("CheckerSpace"),
                          number("CheckerPosY"));
  checker->Show(lineSegmentNode.lineSegmentList, 0);
  // Undoing ends at this figure, so it is stored after the mixing; ShowRetreat reads the count and
  // has to come later.
  retreatRecordList_.Begin(lineSegmentNode.lineSegmentList);
  curOptionMod_ = OPTIONMOD::MOVEPOINT;
  option->Choose(static_cast<int>(curOptionMod_));
  ShowRetreat();
  finger_ = -1;
  main->SetOpacity(0);  // nobody untangles it before the clock runs
}

Routine Game25Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    checker->ShowItem();
  } else if (isSuccess && lineSegmentNode.ChangeGraphical()) {
    std::vector<Dim> cells;
    // Strokes share their ends where they meet; each cell is taken once, or its honey would run
    // twice.
    for (const auto& [one, other] : lineSegmentNode.Strokes(lineSegmentNode.lineSegmentList))
      for (const Dim cell : {one, other})
        if (std::find(cells.begin(), cells.end(), cell) == cells.end()) cells.push_back(cell);
    constexpr float kApart = 0.06f;
    checker->Fill(cells, kApart);
    PlayFanfare();
    // Outlasts the honey: with 10 cells the last starts at 0.54 and is done at 0.79, and this
    // waits 1.1 seconds.
    co_await Seconds(kApart * static_cast<float>(cells.size()) + 0.5f);
  } else {
    // Any other end moves the bees to the answer and leaves time to look at it.
    checker->Show(lineSegmentNode.answerLineSegmentList, 0.4f);
    co_await SolutionSeen();
  }
  co_await GameOf::PlaySceneAnimation(isEnter, isSuccess);
}

// ---- Fingers: one works on the board, all others do nothing meanwhile

void Game25Node::OnPointer(PointerEvent& event) {
  // Only presses and releases are handled here; movement is read in OnFrame. A release counts only
  // from the finger that is at work.
  if (event.kind == kPress && finger_ < 0 && IsOpen()) return Press(event);
  if (event.kind != kRelease || event.finger != finger_) return;
  if (held_) {
    // EndDrag goes by where the bee is, which may be a frame behind the finger.
    Follow(event.position);
    EndDrag(event.cancelled);
  } else {
    EndCut(event.cancelled, event.position);
  }
}

// Takes a bee, marks a line to be cut, or puts a new bee into a line, as curOptionMod_ says.
// Hitting nothing leaves finger_ at -1, so the next press is free to try.
void Game25Node::Press(const PointerEvent& event) {
  if (curOptionMod_ == OPTIONMOD::MOVEPOINT) {
    held_ = checker->PointAt(event.position);
  } else if (GridLine* line = checker->LineAt(event.position)) {
    if (curOptionMod_ == OPTIONMOD::REMOVELINE) {
      cut_ = line;
      cut_->Mark(true);
      finger_ = event.finger;
      return;
    }
    // The new bee joins the figure without a cell. Show creates it but doesn't place it, so it is
    // fetched by kNowhere and put under the finger by hand.
    lineSegmentNode.AddDragPoint(line->dim1, line->dim2);
    checker->Show(lineSegmentNode.lineSegmentList, 0);
    held_ = checker->GetCheckerPoint(kNowhere);
    held_->Host().SetWorldPosition(event.position);
  }
  if (!held_) return;
  finger_ = event.finger;
  // Bees are caught from some way off; Follow lets this offset fade so that the bee doesn't jump.
  grip_ = held_->Host().WorldPosition() - event.position;
  taken_ = Clock::Time();
  // Show may have left the bee gliding to its cell; from here on Follow sets its place.
  Tween::Position(held_->Host(), held_->Host().Position(), 0);
  held_->Hold(true);
  PlayTempSound("Click");
}

// Also ends the work when the finger is gone without a release, or when the game closes meanwhile.
// Both count as cancelled, so nothing is placed or cut.
void Game25Node::OnFrame() {
  if (finger_ < 0) return;
  const auto& fingers = Pointers::Fingers();
  const auto finger = std::find_if(fingers.begin(), fingers.end(),
                                   [this](const auto& one) { return one.id == finger_; });
  if (IsOpen() && finger != fingers.end()) {
    if (held_) Follow(finger->position);
  } else if (held_) {
    EndDrag(true);
  } else {
    EndCut(true, {});
  }
}

void Game25Node::Follow(Vec2 finger) {
  // Falls from 1 to 0 within kCome: after 0.02 seconds it is 0.75, and a bee that was 40 away is
  // still 30 away.
  const float left = 1 - std::min(static_cast<float>(Clock::Time() - taken_) / kCome, 1.f);
  const Rect screen = Host().WorldRect();
  const Vec2 place = finger + grip_ * left;
  held_->Host().SetWorldPosition(
      {std::clamp(place.x, screen.x, screen.Right()), std::clamp(place.y, screen.y, screen.Top())});
  const auto cell = checker->Adsorbent(held_->Host().WorldPosition());
  // A cell lights up under the same condition on which EndDrag places the bee.
  checker->Light(cell && lineSegmentNode.IsFree(*cell) ? cell : std::nullopt);
}

// The figure changes only if the bee is dropped on a free cell. Otherwise Show brings it back to
// its old cell, or removes it if it had none. held_ is cleared early, so the bee is kept by
// reference until then.
void Game25Node::EndDrag(bool isCancelled) {
  GridPoint& bee = *held_;
  const auto cell = checker->Adsorbent(bee.Host().WorldPosition());
  const bool isPlaced = !isCancelled && cell && lineSegmentNode.IsFree(*cell);
  finger_ = -1;
  held_ = nullptr;
  checker->Light({});
  bee.Hold(false);
  if (isPlaced) {
    // A bee that comes out of a line has no cell yet, and placing it doesn't count as a move.
    if (bee.dim != kNowhere) Record().set_move_point_count(Record().move_point_count() + 1);
    // bee.dim still holds the old cell here; Show renews it from the figure.
    lineSegmentNode.ModifyDim(bee.dim, *cell);
    PlayTempSound("GameClick");
  } else {
    lineSegmentNode.RemoveDragPoint(kNowhere);
  }
  checker->Show(lineSegmentNode.lineSegmentList, isPlaced ? 0.06f : 0.2f);
  if (!isCancelled) ChangeDone();
}

void Game25Node::EndCut(bool isCancelled, Vec2 finger) {
  finger_ = -1;
  const Ref<GridLine> line = std::exchange(cut_, nullptr);
  if (!line) return;
  line->Mark(false);
  // The finger has to leave on the line that it pressed, so sliding off it spares the line.
  if (isCancelled || checker->LineAt(finger) != line.Get()) return;
  // The dims are read before Show, which destroys this line with the others.
  lineSegmentNode.RemoveLine(line->dim1, line->dim2);
  PlayTempSound("GameChange");
  checker->Show(lineSegmentNode.lineSegmentList, 0);
  ChangeDone();
}

// The figure is recorded before it is judged. When it is right, the points are the number of bees
// the round began with, not of those there are now.
void Game25Node::ChangeDone() {
  HOTFIX();
  retreatRecordList_.Add(lineSegmentNode.lineSegmentList);
  ShowRetreat();
  if (!lineSegmentNode.ChangeGraphical()) return;
  Record().set_point_count(static_cast<int>(retreatRecordList_.First().size()));
  Right(*whole);
}

// Refused while a finger works, as Show would move or remove the bee that is held. The figure that
// comes back isn't passed to ChangeDone, so it isn't recorded again.
void Game25Node::OnRetreat() {
  HOTFIX();
  if (!IsOpen() || finger_ >= 0 || retreatRecordList_.Count() == 0) return;
  Record().set_repent_count(Record().repent_count() + 1);
  lineSegmentNode.lineSegmentList = retreatRecordList_.Back();
  PlayTempSound("GameMove");
  checker->Show(lineSegmentNode.lineSegmentList, 0.2f);
  ShowRetreat();
}

void Game25Node::ShowRetreat() { btn_Retreat->SetPale(retreatRecordList_.Count() == 0); }

// ---- How it is done

Dim Game25Node::Elsewhere() const {
  // Leaves out the home of the first bee, which is the one that a wrong answer moves. The recorded
  // count picks the cell, so with 5 cells and a count of 7 it is number 2. At least one cell has
  // to be left.
  std::vector<Dim> cells;
  for (const Dim cell : lineSegmentNode.comb.Cells())
    if (lineSegmentNode.IsFree(cell) && cell != lineSegmentNode.lineSegmentList.front().home)
      cells.push_back(cell);
  // Each time another one.
  return cells.at(static_cast<size_t>(retreatRecordList_.Count()) % cells.size());
}

// Gives one gesture per call and works it out anew from the figure each time. A wrong answer moves
// the first bee away from home, and if no edit is known the way out is to undo.
Gesture Game25Node::Answer(bool right) {
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  const Figure& figure = lineSegmentNode.lineSegmentList;
  std::optional<Edit> edit = lineSegmentNode.NextEdit();
  if (!right) edit = Edit{OPTIONMOD::MOVEPOINT, figure.front().dim, {}, Elsewhere()};
  if (!edit) return {*btn_Retreat, 0.5f};
  std::optional<Vec2> grip;
  if (edit->mod != OPTIONMOD::MOVEPOINT) grip = checker->GripOf(edit->from, edit->other);
  // Bees have no grip yet, and neither has a line that can't be hit by itself. For such a line,
  // the bee at its end is moved away first, and a later call can then find the line free.
  if (!grip) {
    if (edit->mod != OPTIONMOD::MOVEPOINT)
      edit = Edit{OPTIONMOD::MOVEPOINT, edit->from, {}, Elsewhere()};  // others lie on it
    grip = checker->PlaceOf(edit->from);
  }
  // The tool has to be chosen first; the edit itself follows in a later call, when the mode fits.
  if (edit->mod != curOptionMod_) return {option->At(static_cast<int>(edit->mod)), 0.3f};

  // Seen from the whole board, so that a tutorial lights all of it.
  const auto at = [this](Vec2 place) {
    const Vec2 world = checker->Host().ToWorld(place);
    return Gesture::Place(*whole,
                          whole->Host().ToLocal(world) - whole->Host().LocalRect().Center());
  };
  // Grows with the figure, and the first look takes longer: 6 bees give 3, and 7 before anything
  // has been recorded.
  float thinking = 0.5f * static_cast<float>(figure.size());
  if (retreatRecordList_.Count() == 0) thinking += 4;
  if (edit->mod == OPTIONMOD::REMOVELINE) return Gesture::Tap(at(*grip), thinking);
  // Moving a bee and pulling a new one out of a line are the same stroke; only the grip differs.
  return Gesture::Stroke({at(*grip), at(checker->PlaceOf(edit->to))}, thinking, 0.35f);
}

}  // namespace game25
