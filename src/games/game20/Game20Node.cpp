/*
 * Runs a game of planting digits. `LoadRoundScene` makes a puzzle and lays its cells out; the two
 * choice rows set the tool and the digit, and `Tap` applies them to a cell through `InputNum`.
 * `puzzle_.board` holds the digits by which clashes and the end are judged, while the items show
 * them, so both have to change together. `Tap` then looks for clashes, for the end, and for a
 * field to celebrate, in that order. `Answer` derives from the same state which control to touch
 * next.
 */
#include "games/game20/Game20Node.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"

namespace game20 {

EXPOSE(Game20Node, board, hedges, balloon, operation, tools, numsTf, surplusCountTxt, currentStatu,
       Tap)

namespace {

constexpr float kApart = 0.04f;  // seconds from one diagonal to the next

// What is to be used first.
void Hop(SingleGameBase& game, const ChoiceRow& row) {
  // The items bounce one after the other, 0.04 seconds apart, and the cell that was tapped stays
  // as it is.
  game.PlayTempSound("GameCantClick");
  for (int i = 0; i < row.Count(); ++i)
    Tween::Scale(row.At(i).Host(), 1.1f, 0.1f).Delay(kApart * static_cast<float>(i)).PingPong(1);
}

}  // namespace

void Game20Node::InitGameDataAndPnl() {
  HOTFIX();
  // Kept before anything moves the balloon: `Cross` flies it to the opposite point, and the next
  // round puts it back here.
  home_ = balloon->Position();
  // The child bobs, not the balloon itself, whose position `Cross` tweens.
  Tween::Position(*balloon->Child(0), balloon->Child(0)->Position() + Vec2{0, 8}, 1.6f)
      .With(Ease::InOutQuad)
      .PingPong();
  tools->onChoose = [this](int index) {
    const auto chosen = static_cast<Game20Statu>(index);
    // While help is waiting for a cell, the tools are ignored; the tap that uses it up goes back
    // to `Input`.
    if (currentStatu == Game20Statu::Tip || currentStatu == chosen) return;
    currentStatu = chosen;
    PlayTempSound("ChangeRoad");
  };
  numsTf->onChoose = [this](int) {
    isFresh_ = true;
    PlayTempSound("Click");
    SetSelectStatu(ChosenNum());
    PaleDigits();
  };
}

// ---- A round

void Game20Node::LoadRoundScene() {
  HOTFIX();
  const int size = Row().palaceNum;
  // The puzzle comes first: cells, hedges and the surplus count are all read from it. The hedges
  // also need the filled board for their places and length.
  puzzle_ = MakePuzzle(size, Row().knownCount, Chance());
  std::vector<Game20ItemModel> models;
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    models.push_back({puzzle_.board.FieldOf(cell), puzzle_.board.DigitOf(cell)});
  board->SetColumns(size);
  board->Fill(models, &Game20Node::Tap);
  DrawHedges();
  Record().set_grid_count(size);

  std::vector<std::string> digits;
  for (int digit = 1; digit <= size; ++digit) digits.push_back(std::to_string(digit));
  numsTf->Offer(digits);
  tools->Choose(0);
  currentStatu = Game20Statu::Input;
  isFresh_ = false;
  toErase_ = -1;
  operation->SetOpacity(0);
  balloon->SetPosition(home_);
  ChangeSurplusCount();
  PaleDigits();
}

// White lines where two fields meet.
void Game20Node::DrawHedges() {
  constexpr float kWidth = 15;
  hedges->DestroyChildren();
  hedges->SetOpacity(0);
  const int size = puzzle_.board.Size();
  const auto draw = [&](int cell, int other, bool isUpright) {
    if (puzzle_.board.FieldOf(cell) == puzzle_.board.FieldOf(other)) return;
    SceneObject* line = SceneObject::Create("hedge", &*hedges);
    const float length = board->Step() + kWidth;
    line->SetSize(isUpright ? Vec2{kWidth, length} : Vec2{length, kWidth});
    line->SetPosition((board->PlaceOf(cell) + board->PlaceOf(other)) / 2);
    line->Add<Image>()->SetRadius(kWidth / 2);
  };
  // Each cell looks back by one column and one row, so that a border is drawn once. With size 5,
  // cell 7 is compared with 6 and 2; cell 5 starts a row and is compared with 0 alone.
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell) {
    if (cell % size) draw(cell, cell - 1, true);
    if (cell >= size) draw(cell, cell - size, false);
  }
}

Routine Game20Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    Tween::Opacity(*hedges, 1, 0.2f).Delay(0.2f);
    Tween::Opacity(*operation, 1, 0.3f);
    co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
    for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
      ItemAt(cell).NumFadeOut(kApart * static_cast<float>(cell / board->Columns()));
    co_await Seconds(0.2);
    co_return;
  }
  Tween::Opacity(*operation, 0, 0.2f);
  SetSelectStatu(0);
  // The board decides here, not `isSuccess`: unsolved, it shows the right digit in each cell that
  // is empty or wrong before it leaves.
  if (puzzle_.board.IsSolved()) {
    co_await Cross();
  } else {
    for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
      if (const int answer = puzzle_.answers[static_cast<size_t>(cell)];
          ItemAt(cell).Num() != answer)
        ItemAt(cell).ShowAnswer(answer);
    co_await SolutionSeen();
  }
  co_await EndSeen();
  PlayTempSound("GameExitScene");
  Tween::Opacity(*hedges, 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// The balloon flies over all fields, and what is below it waves.
Routine Game20Node::Cross() {
  constexpr float kFlight = 1.1f;
  const int size = board->Columns();
  const float apart = kFlight / static_cast<float>(2 * size);
  // The delay grows from the end of the first row to the start of the last. With size 4, `apart`
  // is 0.1375: cell 3 waits 0.1 seconds, cell 12 is six diagonals on and waits 0.925.
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    ItemAt(cell).Wave(apart * static_cast<float>(cell / size + size - 1 - cell % size) + 0.1f);
  co_await Tween::Position(*balloon, {-home_.x, -home_.y}, kFlight).With(Ease::InOutQuad);
}

// ---- Play

Game20Item& Game20Node::ItemAt(int cell) const {
  return board->All<Game20Item>()[static_cast<size_t>(cell)];
}

// A given cell can't be changed and merely marks its equals. Otherwise the digit changes first,
// since clashes, the end and the waves are judged by the new board. A solved board returns before
// any field waves or a hint is given.
void Game20Node::Tap(Game20Item& item) {
  HOTFIX(item);
  if (item.isInnate) return SetSelectStatu(item.Num());
  const int cell = board->IndexOf(item), before = item.Num();
  switch (currentStatu) {
    case Game20Statu::Delete:
      if (!item.Num()) return Hop(*this, *tools);
      PlayTempSound("GameClick");
      InputNum(item, 0);
      break;
    case Game20Statu::Input:
      if (!ChosenNum()) return Hop(*this, *numsTf);
      PlayTempSound("GameClick");
      InputNum(item, ChosenNum());
      break;
    case Game20Statu::Tip:
      // Help overwrites whatever stands there, then makes the cell a given one, so that the answer
      // can't be erased again.
      InputNum(item, puzzle_.answers[static_cast<size_t>(cell)]);
      item.ChangeItemStatu(true);
      currentStatu = Game20Statu::Input;
      tools->Choose(0);
      break;
  }
  isFresh_ = false;
  CheckClash();
  if (puzzle_.board.IsSolved()) return Right();
  // Comparing with `before` keeps a second tap with the same digit from waving the field again.
  if (item.Num() && item.Num() != before) WaveField(puzzle_.board.FieldOf(cell));
  PaleDigits();
  if (HasClash()) GiveHint();
}

void Game20Node::InputNum(Game20Item& item, int num) {
  // Writing the digit that is there already counts as no change, though its equals are marked
  // again.
  if (item.Num() != num) {
    wire::Game20DepthData& record = Record();
    if (item.Num()) record.set_repent_count(record.repent_count() + 1);
    ++item.chengeTime;
    // Counted anew, as a second change takes a cell out: 3 in an empty cell makes it count; 4 over
    // it raises `chengeTime` to 2, so it drops out, and the repent count goes up by one.
    int certain = 0;
    for (const Game20Item& one : board->All<Game20Item>()) certain += one.chengeTime == 1;
    record.set_determine_right_count(certain);
    puzzle_.board.Put(board->IndexOf(item), num);
    item.SetNum(num);
  }
  SetSelectStatu(num);
  ChangeSurplusCount();
}

void Game20Node::SetSelectStatu(int num) {
  for (Game20Item& item : board->All<Game20Item>()) item.SetSameNumStatu(num && item.Num() == num);
}

void Game20Node::CheckClash() {
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    ItemAt(cell).ChangeClashStatu(puzzle_.board.IsClash(cell));
}

// Those that stand in every row have no place left, but somebody may want to move one.
void Game20Node::PaleDigits() {
  for (int i = 0; i < numsTf->Count(); ++i)
    numsTf->At(i).SetPale(i != numsTf->Chosen() && IsPlaced(i + 1));
}

// Clashing digits don't count: with size 5, a digit is placed when five of it stand without a
// clash.
bool Game20Node::IsPlaced(int digit) const {
  int count = 0;
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    count += puzzle_.board.DigitOf(cell) == digit && !puzzle_.board.IsClash(cell);
  return count == puzzle_.board.Size();
}

// Once it is planted, as far as one can see.
void Game20Node::WaveField(int field) {
  // Collected first, because a gap or a clash further on must end it before anything has waved.
  std::vector<int> cells;
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell) {
    if (puzzle_.board.FieldOf(cell) != field) continue;
    if (!puzzle_.board.DigitOf(cell) || puzzle_.board.IsClash(cell)) return;
    cells.push_back(cell);
  }
  PlayTempSound("GameClickRight");
  float delay = 0.1f;
  for (const int cell : cells) ItemAt(cell).Wave(delay += kApart);
}

bool Game20Node::HasClash() const {
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    if (puzzle_.board.IsClash(cell)) return true;
  return false;
}

void Game20Node::ShowField(int field) {
  constexpr float kPale = 0.3f;
  for (int cell = 0; cell < puzzle_.board.Cells(); ++cell)
    Tween::Opacity(ItemAt(cell).Host(),
                   field < 0 || puzzle_.board.FieldOf(cell) == field ? 1 : kPale, 0.15f);
}

// Fills the first empty cell with the lowest digit that its row, column or field already holds, so
// there must be an empty cell with a digit in reach. If 1 is free there and 2 is taken, it plants
// 2. `toErase_` stays set so that `Answer` can lead to erasing it.
void Game20Node::PlantClash() {
  toErase_ = 0;
  while (ItemAt(toErase_).Num()) ++toErase_;
  int num = 1;
  while (puzzle_.board.CanTake(toErase_, num)) ++num;
  InputNum(ItemAt(toErase_), num);
  CheckClash();
}

void Game20Node::ChangeSurplusCount() {
  surplusCountTxt->SetText(MultilingualManager::Format("game20.left", puzzle_.board.EmptyCount()));
}

void Game20Node::RequestHelp() {
  HOTFIX();
  // Nothing is filled in yet: the next tap on a cell that isn't given gets the answer.
  if (IsOpen()) currentStatu = Game20Statu::Tip;
}

// ---- What a finger would do

Gesture Game20Node::Plant(int cell, int num) {
  const float thinking = isFresh_ ? 0.3f : static_cast<float>(board->Columns() - 2);
  if (currentStatu == Game20Statu::Delete) return {tools->At(0), 0.3f};
  if (ChosenNum() != num) return {numsTf->At(num - 1), thinking};
  return {ItemAt(cell), thinking};
}

// The order matters. A planted clash is erased first. If a wrong move is wanted, one is looked for
// next, with the chosen digit if there is one. Wrong digits are put right before `Certain` is
// asked, because it reasons from what stands on the board and they would mislead it.
Gesture Game20Node::Answer(bool right) {
  const Game20Board& now = puzzle_.board;
  if (toErase_ >= 0 && now.IsClash(toErase_))
    return currentStatu == Game20Statu::Delete ? Gesture(ItemAt(toErase_), 0.5f)
                                               : Gesture(tools->At(1), 0.5f);
  if (!right)
    for (int cell = 0; cell < now.Cells(); ++cell)
      for (int num = 1; num <= now.Size(); ++num)
        if (!now.DigitOf(cell) && !now.CanTake(cell, num) && (!ChosenNum() || ChosenNum() == num))
          return Plant(cell, num);
  for (int cell = 0; cell < now.Cells(); ++cell)
    if (const int answer = puzzle_.answers[static_cast<size_t>(cell)];
        now.DigitOf(cell) && now.DigitOf(cell) != answer)
      return Plant(cell, answer);
  const auto steps = now.Certain();
  if (steps.empty()) return Gesture::Wait(*this, [this] { return !IsOpen(); });
  // A step with the chosen digit saves a touch on the row of digits.
  for (const auto& [cell, num] : steps)
    if (num == ChosenNum()) return Plant(cell, num);
  return Plant(steps.front().cell, steps.front().digit);
}

}  // namespace game20
