/*
 * Runs the buying game: a stall is drawn and laid out as cards, and each tap is checked against
 * one shared list of what is left, sorted by price. The front of that list is the right tap;
 * loading fills it, a right tap shortens it, and time-out and the shown answer read it. Once it is
 * empty, the next question is asked for.
 */
#include "games/game13/Game13Node.h"

#include <algorithm>

#include "game/kit/GameResult.h"

namespace game13 {

EXPOSE(Game13Node, board, currentTargetItems, Tap)

void Game13Node::LoadRoundScene() {
  HOTFIX();
  currentTargetItems.clear();
  isRead_ = false;
  std::vector<Game13ItemModel> stall = MakeStall(Row(), Chance());
  // Who is learning can't do without the labels.
  while (!currentGamePage && Row().discountProbability > 0 && !DoLabelsMatter(stall))
    stall = MakeStall(Row(), Chance());
  board->SetColumns(stall.size() == kSmallStall ? 2 : 3);
  for (Game13Item& item : board->Fill(stall, &Game13Node::Tap))
    if (item.IsForSale()) currentTargetItems.emplace_back(&item);
  // No two goods cost the same, so the front is the one right card.
  std::ranges::sort(currentTargetItems, {}, [](const auto& item) { return item->num; });
  // Adds up over the stalls, since a record may span more than one.
  Record().set_total_item_count(Record().total_item_count() +
                                static_cast<int>(currentTargetItems.size()));
}

Routine Game13Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameExitScene");
    for (Game13Item& item : board->All<Game13Item>()) item.Open();
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

bool Game13Node::IsRoundOver(bool isRightAction) {
  return roundEnds == RoundEnd::Right ? currentTargetItems.empty()
                                      : SingleGameBase::IsRoundOver(isRightAction);
}

void Game13Node::Tap(Game13Item& item) {
  HOTFIX(item);
  const auto found = std::ranges::find(currentTargetItems, &item, &Ref<Game13Item>::Get);
  // Lets a tap on a bought card or an empty cell pass without effect. A sold-out card isn't in the
  // list either, but isn't let off here.
  const bool isTaken = found == currentTargetItems.end() && item.num != Game13ItemModel::kSoldOut;
  if (isTaken) return;
  // A mistake counts as having read the stall too.
  isRead_ = true;
  if (found != currentTargetItems.begin()) {
    constexpr float kSeen = 1;
    Game13Item& right = *currentTargetItems.front();
    Wrong(item, right);
    for (Game13Item* each : {&item, &right}) each->ShowCost();
    Marks().Explain(kSeen);
    // Learners go on with the same cards.
    if (roundEnds == RoundEnd::Clock) NextQuestion();
    return;
  }
  currentTargetItems.erase(found);
  PlayTempSound("Flop");
  (void)item.Start(item.Right());
  Right(item);
  if (currentTargetItems.empty()) NextQuestion();
}

void Game13Node::TimeUp() {
  HOTFIX();
  if (!IsOpen() || currentTargetItems.empty()) return;
  PointOutMissed(*currentTargetItems.front());
  currentTargetItems.front()->ShowCost();
}

Gesture Game13Node::Answer(bool right) {
  constexpr float kCard = 0.3f, kLabel = 1, kTap = 0.7f;
  if (currentTargetItems.empty()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  float thinking = kTap;
  // The dearest one left, unless a sold-out card turns up below.
  Game13Item* wrong = currentTargetItems.back().Get();
  for (Game13Item& item : board->All<Game13Item>()) {
    if (!item.num) continue;
    // Before the first tap every card takes time to read: four cards, one with a discount, make
    // 0.7 + 4 * 0.3 + 1 = 2.9. Later it is 0.7.
    if (!isRead_) thinking += kCard + (item.discount ? kLabel : 0);
    if (item.num == Game13ItemModel::kSoldOut) wrong = &item;
  }
  // On the lower edge, so that the hand hangs down between the columns and hides no price.
  Game13Item& meant = right ? *currentTargetItems.front() : *wrong;
  // The first column leans right, the others left: cell 5 of three columns is in column 2, so -45.
  const float aside = board->IndexOf(meant) % board->Columns() ? -45 : 45;
  return Gesture::Tap({meant, {aside, -126}}, thinking);
}

}  // namespace game13
