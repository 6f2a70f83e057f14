/*
 * Runs a round in which strokes and taps join peas into pods, or set cuts on the edges between
 * them. A touch becomes an edge and goes through Touch into puzzle_.board; Draw then matches the
 * views to that board. MarkAlike has to follow Draw, because it looks for the pods in podViews_.
 * IsCut and lit_ hold what the two choice rows stand for, and the lessons and the shown finger go
 * by the same state.
 */
#include "games/game28/Game28Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/Shake.h"

namespace game28 {

EXPOSE(Game28Node, board, strokes, plots, pods, cuts, operation, tools, toggles, IsCut, Touch,
       ChooseNum)

void Game28Node::InitGameDataAndPnl() {
  HOTFIX();
  strokes->onBegin = [this](int cell) {
    from_ = cell;
    return true;
  };
  // Drawn from pea to pea, or a tap.
  strokes->onEnter = [this](int cell) {
    // One stroke changes one edge, so it ends at the next cell that it enters.
    strokes->Stop();
    Touch(CellEdge::Between(*board, from_, cell));
  };
  strokes->onLift = [this] { Touch(CellEdge::Nearest(*board, strokes->Finger())); };
  tools->onChoose = [this](int index) {
    if (IsCut != (index == 1)) PlayTempSound("ChangeRoad");
    IsCut = index == 1;
  };
  toggles->onChoose = [this](int num) {
    PlayTempSound("Click");
    // A second tap on the lit number puts it out.
    if (num == lit_) toggles->Choose(-1);
    ChooseNum(num == lit_ ? -1 : num);
  };
}

// ---- A round

void Game28Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().MapId);
  puzzle_ = MakePuzzle(map.mapColumn, map.mapRow, Row().Count, Chance());
  board->Fill<Game28Item>(puzzle_.board.Numbers());
  // Lay takes an entry in these for an edge that is drawn already, so old entries would keep new
  // pods from showing.
  for (Views* views : {&podViews_, &cutViews_}) views->clear();
  alike_.clear();
  for (auto* ground : {&plots, &pods, &cuts}) (*ground)->DestroyChildren();
  cuts->SetLast();
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell) {
    SceneObject& plot = Make("Game28Plot", &*plots);
    plot.SetPosition(board->PlaceOf(cell));
    plot.SetScale(board->CellScale());
  }

  constexpr float kDigit = 150;
  std::vector<std::string> digits;
  for (int digit = 0; digit < Row().Count; ++digit) digits.push_back(std::to_string(digit));
  const auto count = static_cast<float>(Row().Count);
  toggles->Host().SetWidth(std::min(count * kDigit, operation->Width()));
  toggles->Offer(digits);
  tools->Choose(0);
  IsCut = false;
  lit_ = -1;
  operation->SetOpacity(0);
}

Routine Game28Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  constexpr float kApart = 0.04f;  // seconds from one cell to the next
  const int columns = board->Columns();
  if (isEnter) {
    Tween::Opacity(*operation, 1, 0.3f);
    co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
    // The delay goes by cell / columns, so the numbers come row by row, the fourth row after 0.12
    // s.
    for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
      ItemAt(cell).Reveal(kApart * static_cast<float>(cell / columns));
    co_await Seconds(0.2);
    co_return;
  }
  Tween::Opacity(*operation, 0, 0.2f);
  ChooseNum(-1);
  if (puzzle_.board.IsSolved()) {
    // All pods pop open, one after the other; the last board's only swell and stay.
    float delay = 0;
    for (const auto& [cells, pod] : podViews_) {
      ItemAt(cells.first).Hop(delay);
      ItemAt(cells.second).Hop(delay);
      if (IsLast()) {
        Tween::Scale(*pod, pod->Scale() * 1.08f, 0.15f).Delay(delay).PingPong(1);
      } else {
        Tween::Scale(*pod, pod->Scale() * 1.25f, 0.2f).Delay(delay);
        Tween::Opacity(*pod, 0, 0.2f).Delay(delay);
      }
      delay += kApart;
    }
    PlayFanfare();
    co_await Seconds(delay + 0.3f);
  } else {
    // So it would have been.
    for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
      if (const int next = puzzle_.answer[static_cast<size_t>(cell)];
          puzzle_.board.PartnerOf(cell) != next)
        puzzle_.board.Connect(cell, next);
    // Connect opens a pod that is closed already, hence the check above: without it the second
    // cell of each pair would undo the first.
    Draw();
    MarkAlike();
    co_await SolutionSeen();
  }
  co_await EndSeen();
  for (auto* ground : {&plots, &pods, &cuts})
    for (SceneObject* child : (*ground)->Children()) Tween::Opacity(*child, 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// ---- Play

Game28Item& Game28Node::ItemAt(int cell) const {
  return board->All<Game28Item>()[static_cast<size_t>(cell)];
}

Vec2 Game28Node::MiddleOf(int cell, int next) const {
  return board->PlaceAt(CellEdge::Between(*board, cell, next).Middle());
}

// What the finger means sinks under it.
void Game28Node::OnFrame() {
  Pair meant{-1, -1};
  if (IsOpen() && strokes->IsDrawing()) {
    const CellEdge edge = CellEdge::Nearest(*board, strokes->Finger());
    meant = {edge.CellOn(*board), edge.Across().CellOn(*board)};
  }
  // Goes on only when the meant cells change, else the moves would begin anew in each frame.
  if (meant == std::exchange(meant_, meant)) return;
  for (const auto& pea : sunk_)
    if (pea) pea->Press(false);
  sunk_.clear();
  // On the rim the second cell is -1, and one pea sinks alone.
  for (const int cell : {meant.first, meant.second})
    if (cell >= 0) sunk_.emplace_back(&ItemAt(cell))->Press(true);
}

void Game28Node::Touch(const CellEdge& edge) {
  HOTFIX(edge);
  const int cell = edge.CellOn(*board), next = edge.Across().CellOn(*board);
  if (IsCut) {
    if (next < 0) return;  // nothing can be cut on the rim
    PlayTempSound("GameClick");
    puzzle_.board.Cut(cell, next);
  } else if (puzzle_.board.Connect(cell, next)) {
    // Connect is true only for a new pod; opening one makes no sound here and doesn't count as a
    // play.
    PlayTempSound("GameClickRight");
    Record().set_play_count(Record().play_count() + 1);
  }
  Draw();
  MarkAlike();
  SetTask(alike_.empty() ? task : "game28.alike");
  if (!puzzle_.board.IsSolved()) return;
  const int columns = board->Columns(), rows = board->Rows();
  // With 4 columns and 5 rows these are 10 pods, and 16 + 15 = 31 inner edges.
  Record().set_count(columns * rows / 2);
  Record().set_possible_count(columns * (rows - 1) + rows * (columns - 1));
  Right(board->Host().Need<Image>("plate"));
}

void Game28Node::MarkAlike() {
  std::set<Pair> now;
  for (const int cell : puzzle_.board.Alike())
    now.insert(std::minmax(cell, puzzle_.board.PartnerOf(cell)));
  const bool isFull = puzzle_.board.IsFull();
  // New rims come only with a full board. Until then the set can only shrink, so a pod that is
  // closed early doesn't give away that it has a twin.
  if (!isFull) std::erase_if(now, [this](const Pair& pod) { return !alike_.contains(pod); });
  alike_ = std::move(now);
  for (const auto& [cells, pod] : podViews_) {
    const bool isAlike = alike_.contains(cells);
    pod->Find("rim")->SetActive(isAlike);
    if (!isAlike || !isFull) continue;
    ItemAt(cells.first).Shake();
    ItemAt(cells.second).Shake();
    Shake(*pod, MiddleOf(cells.first, cells.second), 10 * board->CellScale(), 0.4f);
  }
}

void Game28Node::ChooseNum(int num) {
  HOTFIX(num);
  lit_ = num;
  Draw();
}

void Game28Node::Draw() {
  Lay(podViews_, puzzle_.board.Pods(), "Game28Pod", *pods);
  Lay(cutViews_, puzzle_.board.Cuts(), "Game28Cut", *cuts);
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    ItemAt(cell).SetLook(puzzle_.board.PartnerOf(cell) >= 0, puzzle_.board.Num(cell) == lit_);
}

void Game28Node::Lay(Views& views, const std::set<Pair>& wanted, const char* name,
                     SceneObject& parent) {
  for (auto view = views.begin(); view != views.end();) {
    if (wanted.contains(view->first)) {
      ++view;
      continue;
    }
    SceneObject& old = *view->second;
    // The lambda holds its own Ref, for the map entry is gone before the fade ends. Meanwhile the
    // same edge can get a new view.
    Tween::Opacity(old, 0, 0.1f).Then(Bind(&old, [gone = view->second] { gone->Destroy(); }));
    view = views.erase(view);
  }
  for (const auto& cells : wanted) {
    if (views.contains(cells)) continue;
    SceneObject& made = Make(name, &parent);
    made.SetPosition(MiddleOf(cells.first, cells.second));
    // The parts are laid out for two cells side by side; for one above the other they are turned.
    if (!CellEdge::Between(*board, cells.first, cells.second).IsUpright())
      for (SceneObject* part : made.Children()) part->SetAngle(-90);
    Tween::Scale(made, board->CellScale(), 0.18f).From(0.2f).With(Ease::OutBack);
    views[cells] = &made;
  }
}

// ---- What a finger would do

Gesture Game28Node::TouchEdge(int cell, int next) const {
  return Gesture::Tap({*board, MiddleOf(cell, next) - board->Host().LocalRect().Center()},
                      0.8f * static_cast<float>(board->Columns()));
}

Gesture Game28Node::Answer(bool right) {
  const auto answer = [this](int cell) { return puzzle_.answer[static_cast<size_t>(cell)]; };
  const int columns = board->Columns();
  // In the cut lesson the tool comes first, then an edge of cell 0 that the answer leaves open:
  // the one below if 0 goes with 1, else the one to its right.
  if (!IsLearnt()) {
    if (lesson_ == Lesson::Light) return {toggles->At(0), 0.5f};
    return IsCut ? TouchEdge(0, answer(0) == 1 ? columns : 1) : Gesture(tools->At(1), 0.5f);
  }
  if (IsCut) return {tools->At(0), 0.3f};
  // A right move joins the first cell that differs from the answer. A wrong one joins a cell to
  // its right neighbour where the answer doesn't, passing over row ends and pairs joined already,
  // which a touch would open.
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell) {
    if (right && puzzle_.board.PartnerOf(cell) != answer(cell))
      return TouchEdge(cell, answer(cell));
    const bool isLast = (cell + 1) % columns == 0;
    if (!right && !isLast && answer(cell) != cell + 1 && puzzle_.board.PartnerOf(cell) != cell + 1)
      return TouchEdge(cell, cell + 1);
  }
  return {};
}

// ---- Lessons

void Game28Node::Begin(Lesson lesson) {
  lesson_ = lesson;
  // Touch goes back to this text once no pods are marked as alike.
  task = lesson == Lesson::Light ? "game28.light"
         : lesson == Lesson::Cut ? "game28.scissors"
                                 : "game28.task";
  SetTask(task);
  tools->Choose(0);
  IsCut = false;
}

bool Game28Node::IsLearnt() const {
  // Light is learnt while a number is lit, Cut while a cut is on the board. Pods asks for no such
  // step and counts as learnt at once.
  if (lesson_ == Lesson::Light) return lit_ >= 0;
  return lesson_ != Lesson::Cut || !puzzle_.board.Cuts().empty();
}

}  // namespace game28
