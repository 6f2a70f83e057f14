/*
 * Plays one tap for each question: LoadRoundScene() fills the board and keeps the icon without a
 * twin in rightItem, then Tap() scores the choice and goes on, whether it was right or wrong.
 */
#include "games/game2/Game2Node.h"

namespace game2 {

EXPOSE(Game2Node, board, rightItem, Tap)

void Game2Node::LoadRoundScene() {
  HOTFIX();
  // A row that passes Fault() yields one lone icon, so rightItem is set before Tap(), TimeUp() and
  // Answer() need it.
  for (Game2Item& item : board->Fill(MakeScreen(Row(), Chance()), &Game2Node::Tap))
    if (item.isAlone) rightItem = &item;
  SetTask(Row().StillCount() < Row().elementCount ? "game2.turns" : task);
}

void Game2Node::Tap(Game2Item& item) {
  HOTFIX(item);
  Record().set_total_item_count(Record().total_item_count() + 1);
  if (item.isAlone) {
    Right(item);
    Blow(item);
  } else {
    Wrong(item, *rightItem);
  }
  NextQuestion();
}

void Game2Node::TimeUp() {
  HOTFIX();
  if (IsOpen()) PointOutMissed(*rightItem);
}

// The wind rises where the lonely one stood, and runs over the board.
void Game2Node::Blow(const Game2Item& from) {
  constexpr float kSecondsACell = 0.03f;
  // The delay grows with the distance in cells: three steps away means 0.09 seconds, and the
  // tapped icon starts without delay.
  for (Game2Item& item : board->All<Game2Item>())
    item.Whirl(kSecondsACell * Distance(item.Host().Position(), from.Host().Position()) /
               board->Step());
}

Gesture Game2Node::Answer(bool right) {
  return {right ? *rightItem : board->Other(*rightItem), 0.6f + 0.1f * Row().elementCount};
}

}  // namespace game2
