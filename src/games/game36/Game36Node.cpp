/*
 * Lets the player touch the numbers from 1 up in order on a square board. LoadRoundScene fills the
 * board and makes a fresh checker, Tap turns the checker's verdict into marks, record and sound,
 * and PlaySceneAnimation opens and closes the scene. Progress lives in the checker alone, where
 * the closing scene and Answer read it too.
 */
#include "games/game36/Game36Node.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/GameResult.h"
#include "game/kit/Travel.h"

namespace game36 {

EXPOSE(Game36Node, board, owl, eyes, titleCa, Tap)

void Game36Node::LoadRoundScene() {
  HOTFIX();
  const int side = board->SetMap(Row().MapId).mapColumn;
  int at = 0;
  for (Game36Item& item : board->Fill(MakeTable(side, Chance()), &Game36Node::Tap)) {
    // Row plus column is odd on every second cell, so neighbours face opposite ways. With side 5,
    // cell 7 is row 1, column 2, and looks left.
    item.Turn((at / side + at % side) % 2);
    ++at;
  }
  // This has to match the numbers that MakeTable deals, or the round would never be done: 24 for
  // side 5, 32 for side 6.
  checker_ = Game36Checker(side * side - (side % 2 ? 1 : 4));
  // On even tables it has four cells.
  owl->SetScale(board->CellScale() * (side % 2 ? 1 : 2.05f));
  owl->SetOpacity(0);
  titleCa->SetText(MultilingualManager::Format("game36.task", checker_.Count()));
  titleCa->Host().SetOpacity(0);
  if (referee) referee->SetTask(currentGamePage ? "" : titleCa->GetText());
}

Routine Game36Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    if (currentGamePage) co_await ShowTitle();
    Tween::Opacity(*owl, 1, 0.2f);
  } else {
    // All once more, or those that were still to be found.
    constexpr float kApart = 0.02f, kSlowly = 0.1f, kLongest = 1.5f;
    const bool isDone = checker_.IsDone();
    // A finished table counts from 0 so that all leaves shine; otherwise the wave starts with the
    // next number.
    const int found = isDone ? 0 : checker_.NowNum();
    const auto shining = static_cast<float>(checker_.Count() - found);
    // Four missing numbers shine 0.1 seconds apart, but 30 only 0.05, which keeps the wave within
    // 1.5 seconds.
    const float apart = isDone ? kApart : std::min(kSlowly, kLongest / shining);
    for (Game36Item& item : board->All<Game36Item>())
      if (item.itemNum > found) item.Shine(apart * static_cast<float>(item.itemNum - found));
    if (isDone)
      co_await Seconds(apart * shining + 0.3f);
    else
      co_await SolutionSeen();
    co_await EndSeen();
    Tween::Opacity(*owl, 0, CellBoard::kLeaving);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

Routine Game36Node::ShowTitle() {
  co_await Announce(titleCa->Host(), board->Host().WorldRect().Center());
  titleCa->Host().SetOpacity(0);
  if (referee) referee->SetTask(titleCa->GetText());
}

void Game36Node::Blink() {
  Tween::Scale(*eyes, Vec2{1, 0.1f}, 0.07f).Then(Tween::Scale(*eyes, Vec2{1, 1}, 0.09f));
}

void Game36Node::Rejoice() {
  owl->SetLast();  // before the leaves around it
  constexpr float kShut = 0.5f;
  Tween::Scale(*eyes, Vec2{1, 0.1f}, 0.07f)
      .Then(Tween::Scale(*eyes, Vec2{1, 1}, 0.09f).Delay(kShut));
  Tween::Offset(*owl, {0, 44 * owl->Scale().x}, 0.13f).From(Vec2()).With(Ease::OutQuad).PingPong(2);
}

void Game36Node::Tap(Game36Item& item) {
  HOTFIX(item);
  const Game36Checker::Touched touched = checker_.Touch(item.itemNum, Clock::Time());
  if (touched == Game36Checker::Touched::Nothing) return;
  const bool isRight = touched == Game36Checker::Touched::Next;
  item.Mark(isRight);
  if (!isRight) {
    Marks().ShowBadge(*item.corner, false);
    WrongAction();
    return;
  }
  wire::Game36DepthData& record = Record();
  // The checker counts from the start of the round, so its totals replace those in the record
  // instead of being added.
  record.set_total(checker_.NowNum());
  record.set_combo_total(checker_.ComboTotal());
  record.set_max_combo_count(checker_.MaxCombo());
  if (checker_.IsDone())
    Rejoice();
  else if (checker_.NowNum() % 5 == 0)
    Blink();
  // An octave from the first number to the last one.
  const auto way = static_cast<float>(checker_.NowNum()) / static_cast<float>(checker_.Count());
  // Halfway through the numbers the factor is about 1.41, and at the last one it is 2.
  PlayTempSound("GameRight", std::pow(2.f, way));
  if (checker_.IsDone()) RightAction();
}

Gesture Game36Node::Answer(bool right) {
  const auto cells = static_cast<float>(board->Columns() * board->Rows());
  const int next = checker_.NowNum() + 1;
  // A deliberate mistake takes the number after the next one, or 1 when only the last is left.
  // Once all are found, the right answer matches no leaf and the gesture stays empty.
  const int wanted = right ? next : next < checker_.Count() ? next + 1 : 1;
  for (Game36Item& item : board->All<Game36Item>())
    if (item.itemNum == wanted) return {item, 0.4f + 0.04f * cells};
  return {};
}

}  // namespace game36
