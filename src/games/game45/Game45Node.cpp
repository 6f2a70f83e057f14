/*
 * Runs a round: it builds a board with an item for each cell, takes keys for the selected cell,
 * and after each accepted key redraws the numbers and judges the board. Items must stay in the
 * order of the cells, because their place among the children is the cell index. An entry lasts
 * from Selet to Drop, which counts it.
 */
#include "games/game45/Game45Node.h"

#include "engine/motion/Tween.h"

namespace game45 {

EXPOSE(Game45Node, plate, cells, gold, keypad, Selet)

namespace {
constexpr float kTurning = 0.4f, kGold = 0.6f;
}  // namespace

void Game45Node::InitGameDataAndPnl() {
  HOTFIX();
  keypad->onType = [this](char sign) { Type(sign); };
}

// ---- A round

void Game45Node::LoadRoundScene() {
  HOTFIX();
  board_ = Game45Board(Row(), Chance());
  const int size = board_.Size(), turned = Chance().Range(0, size);
  cells->DestroyChildren();
  for (int cell = 0; cell < board_.Cells(); ++cell) {
    auto& item = static_cast<Game45Item&>(GamePiece::Make(Game45Item::typeInfo, *cells));
    // All rings are turned alike, so sectors stay whole: with size 4 and turned 3, cell 6 goes to
    // ring 1, sector (2 + 3) % 4 = 1.
    item.Show({size, cell / size, (cell % size + turned) % size, board_.IsPrompt(cell)});
    item.onTap = [this](GamePiece& piece) { Selet(static_cast<Game45Item&>(piece)); };
  }
  // Not by Drop, which would take the old index for one of the new items.
  selected_ = -1;
  gold->SetFillAmount(0);
  cells->SetOpacity(0);  // nobody reads them before play begins
  CheckResult();
  ShowTask();
}

void Game45Node::RoundStart() {
  HOTFIX();
  ShowTask();
}

// Who learns is told the whole rule, and what red numbers mean.
void Game45Node::ShowTask() {
  if (!referee) return;
  if (!currentGamePage && HasRepetition()) return SetTask("game45.twice");
  referee->SetTask(GetLanguage(currentGamePage ? "450001" : "game45.rule") +
                   std::to_string(board_.Total()));
}

// The plate turns in by one sector.
Routine Game45Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    const float sector = 360 / static_cast<float>(board_.Size());
    Tween::Opacity(*cells, 1, 0.2f).From(0.f);
    co_await Tween::Angles(plate->Host(), {}, kTurning)
        .From(Vec3{0, 0, sector})
        .With(Ease::OutBack);
    co_return;
  }
  judging_.Stop();
  Drop();
  if (board_.IsSolved()) {
    co_await Tween::Number(0, 1, kGold,
                           Bind(this, [this](float part) { gold->SetFillAmount(part); }));
  } else {
    // So it would have been.
    for (int cell = 0; cell < board_.Cells(); ++cell)
      ItemAt(cell).SetNum(board_.AnswerOf(cell), false);
    co_await SolutionSeen();
  }
  co_await EndSeen();
  co_await Tween::Opacity(*cells, 0, 0.12f);  // the plate is painted anew
}

// ---- Play

Game45Item& Game45Node::ItemAt(int cell) const { return *cells->Child(cell)->Get<Game45Item>(); }

void Game45Node::Selet(Game45Item& item) {
  HOTFIX(item);
  const int cell = item.Host().SiblingIndex();
  if (board_.IsPrompt(cell) || cell == selected_) return;
  Drop();
  PlayTempSound("Selet");
  selected_ = cell;
  before_ = board_.Num(cell);
  item.SetSelet(true);
}

void Game45Node::Drop() {
  if (selected_ < 0) return;
  // Only the numbers at selecting and at leaving matter, not the keys between: empty to 12 is one
  // entry, 12 to 15 is also a change, and 12 typed anew as 12 counts for nothing.
  if (IsOpen() && board_.Num(selected_) != before_) {
    Record().set_total(Record().total() + 1);
    if (before_ != Game45Board::kEmpty) Record().set_change_time(Record().change_time() + 1);
  }
  ItemAt(selected_).SetSelet(false);
  selected_ = -1;
}

void Game45Node::Type(char sign) {
  if (selected_ < 0) {
    // First a cell is to be chosen.
    for (int cell = 0; cell < board_.Cells(); ++cell)
      if (!board_.IsPrompt(cell))
        Tween::Opacity(ItemAt(cell).icon->Host(), 0.4f, 0.1f).From(1.f).PingPong(2);
    return;
  }
  if (sign == 'C')
    board_.ClearNum(selected_);
  else if (!board_.AddNum(selected_, sign - '0'))
    return;
  PlayTempSound("Click");
  // A marking still waiting was meant for the numbers before this key.
  judging_.Stop();
  CheckResult();
  ShowTask();
  if (!board_.IsSolved()) {
    if (!board_.IsFull()) return;
    GiveHint();
    judging_ = Start(ShowWrongSums());
    return;
  }
  // Comes before Right, because Drop counts the last entry only while IsOpen() holds.
  Drop();
  Record().set_grid_count(board_.Cells());
  Record().set_help_grid_count(Row().NumberOfPromptNumbers);
  Right(*plate);
}

// Redraws all cells, because a number can make or end a repetition elsewhere; SetNum also takes
// back the wrong-sum colours.
void Game45Node::CheckResult() {
  for (int cell = 0; cell < board_.Cells(); ++cell)
    ItemAt(cell).SetNum(board_.Num(cell), board_.IsRepetition(cell));
}

// The plate is full from the first digit of its last number, so a 1 on the way to 12 is not marked
// at once.
Routine Game45Node::ShowWrongSums() {
  co_await Seconds(0.8);  // another digit may follow
  for (int cell = 0; cell < board_.Cells(); ++cell)
    if (!board_.IsRingRight(cell / board_.Size()) || !board_.IsSectorRight(cell % board_.Size()))
      ItemAt(cell).ShowWrongSum();
}

bool Game45Node::HasRepetition() const {
  for (int cell = 0; cell < board_.Cells(); ++cell)
    if (board_.IsRepetition(cell)) return true;
  return false;
}

// Counting down leaves the lowest open and the lowest given cell. Both must exist, and the open
// one must be empty, because AddNum appends: 17 is entered as 1, then 7.
void Game45Node::RepeatNum() {
  int open = -1, given = -1;
  for (int cell = board_.Cells(); cell-- > 0;) (board_.IsPrompt(cell) ? given : open) = cell;
  for (const char digit : std::to_string(board_.Num(given))) board_.AddNum(open, digit - '0');
  CheckResult();
}

// ---- What a finger would do

Gesture Game45Node::Write(int cell, int num) {
  constexpr float kReckoning = 5.4f, kTyping = 0.3f;
  if (selected_ != cell) {
    const Game45Item& item = ItemAt(cell);
    return Gesture::Tap({*cells, item.Middle()}, kReckoning);
  }
  const std::string wanted = std::to_string(num);
  const std::string typed =
      board_.Num(cell) == Game45Board::kEmpty ? "" : std::to_string(board_.Num(cell));
  // With 17 wanted, an empty cell gets 1 and a cell with 1 gets 7; a cell with 2 is cleared first.
  const bool isBegun = wanted.starts_with(typed) && typed.size() < wanted.size();
  return {keypad->Key(isBegun ? wanted[typed.size()] : 'C'), kTyping};
}

// Gives one gesture per call, for the first open cell that differs from its answer. A wrong answer
// copies a given number, and that repetition keeps the plate unsolved.
Gesture Game45Node::Answer(bool right) {
  int given = 0;
  for (int cell = 0; cell < board_.Cells(); ++cell)
    if (board_.IsPrompt(cell)) given = board_.Num(cell);
  for (int cell = 0; cell < board_.Cells(); ++cell)
    if (!board_.IsPrompt(cell) && board_.Num(cell) != board_.AnswerOf(cell))
      return Write(cell, right ? board_.AnswerOf(cell) : given);
  return {};
}

}  // namespace game45
