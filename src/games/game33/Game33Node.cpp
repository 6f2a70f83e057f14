/*
 * Runs the pages on which two true couplets are to be found. LoadRoundScene deals the cards,
 * PlaySceneAnimation starts the clock once they have come in, and Tap judges each touch, lights a
 * lantern for a find and moves on after the second. Answer and TimeUp go by the state the cards
 * keep themselves.
 */
#include "games/game33/Game33Node.h"

#include "engine/motion/Tween.h"

namespace game33 {

EXPOSE(Game33Node, board, lanterns, Tap)

void Game33Node::InitGameDataAndPnl() {
  HOTFIX();
  std::vector<Game33ItemModel> all;
  for (const JsonData& row : GetJsonData("Game33DataConfig"))
    all.push_back({row["ASideData"].Text(), row["BSideData"].Text()});
  dealer_ = Game33Dealer(std::move(all));
}

void Game33Node::LoadRoundScene() {
  HOTFIX();
  // Goes before the row is read, because it may put a new level in place.
  Model().TurnPage();
  const GameMapModel& map = board->SetMap(Row().MapId);
  const int cards = map.mapRow * map.mapColumn;
  board->Fill(dealer_.Deal(cards, Chance()), &Game33Node::Tap);
  rightNum_ = 0;
  startTime_ = Clock::Time();
  Record().set_total(Record().total() + cards);
}

Routine Game33Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) co_await EndSeen();
  for (const auto& lantern : lanterns) Tween::Opacity(*lantern->Children().front(), 0, 0.3f);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
  if (!isEnter) co_return;
  Record().set_page_index(Record().page_index() + 1);
  // Set again, so that the time the page takes to come in isn't measured.
  startTime_ = Clock::Time();
}

void Game33Node::TimeUp() {
  HOTFIX();
  if (!IsOpen()) return;
  for (Game33Item& item : board->All<Game33Item>())
    if (!item.IsWrong && item.IsOpen()) PointOutMissed(item);
}

void Game33Node::LightUp(SceneObject& lantern) {
  constexpr float kBegins = 0.15f, kSwing = 0.12f;
  Tween::Opacity(*lantern.Children().front(), 1, 0.15f).Delay(kBegins);
  Tween::Angles(lantern, {0, 0, 14}, kSwing)
      .With(Ease::InOutQuad)
      .Delay(kBegins)
      .PingPong(1)
      .Then(Tween::Angles(lantern, {0, 0, -8}, kSwing).With(Ease::InOutQuad).PingPong(1));
}

void Game33Node::Tap(Game33Item& item) {
  HOTFIX(item);
  if (!item.Take()) return;
  item.Mark(!item.IsWrong);
  if (item.IsWrong) return Wrong(item);
  wire::Game33DepthData& record = Record();
  record.set_right_count(record.right_count() + 1);
  Right(item);
  // Indexed before the count goes up, so the two finds use lanterns 0 and 1.
  LightUp(*lanterns[static_cast<size_t>(rightNum_)]);
  if (++rightNum_ < 2) return;
  constexpr float kLeaves = 0.3f;
  const float seconds = static_cast<float>(Clock::Time() - startTime_) + kLeaves;
  // 0 stands for no time yet. After a best of 6.5 seconds, a page of 7 changes nothing and one of
  // 6 is kept.
  if (record.min_time() == 0 || seconds < record.min_time()) record.set_min_time(seconds);
  NextQuestion();
}

Gesture Game33Node::Answer(bool right) {
  const auto items = board->All<Game33Item>();
  for (Game33Item& item : items) {
    // A right answer needs a card with two different lines, a wrong one a card with the same line
    // twice. Cards that are found, closed or still red are passed over.
    if (item.IsWrong == right || !item.IsOpen()) continue;
    // In its lower inner corner, where the finger hides neither of the words.
    const bool isLeft = board->PlaceOf(board->IndexOf(item)).x < 0;
    return Gesture::Tap({item, {isLeft ? 120.f : -120.f, -126}},
                        0.5f + 0.15f * static_cast<float>(items.size()));
  }
  return {};
}

}  // namespace game33
