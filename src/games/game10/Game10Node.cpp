/*
 * Runs a round of the parasol game. LoadRoundScene draws the beach, RoundStart opens the round's
 * record and starts CreateTarget, which shows the parasols, turns the beach and only then lets
 * taps in. Tap compares each parasol with the one whose turn is next, and currentIndex carries the
 * progress between taps. After a failed round PlaySceneAnimation plays the solution before the
 * scene leaves.
 */
#include "games/game10/Game10Node.h"

#include <algorithm>

#include "foundation/AchromatopsiaManger.h"
#include "foundation/MiscUtils.h"
#include "game/kit/Shake.h"
#include "ui/TipManager.h"

namespace game10 {

EXPOSE(Game10Node, board, currentIndex, Tap)

void Game10Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().mapConfigId);
  // Kept as a function because the tutorial may have to draw again.
  const auto make = [&] { return MakeBeach(Row(), map.mapRow * map.mapColumn, Chance()); };
  Beach beach = make();
  // A single blue one has no order that could be learnt.
  while (!currentGamePage && std::ranges::count(beach.cells, true, &Game10ItemModel::isBlue) == 1)
    beach = make();
  board->Fill(beach.cells, &Game10Node::Tap);
  // CreateTarget, ShowTask and ShowOrder read this list later, so it has to outlive the local
  // beach.
  opening_ = std::move(beach.opening);
  SetTask("game10.remember");
}

void Game10Node::RoundStart() {
  HOTFIX();
  SetOpen(false);
  // With -1 the first turn waited for is 0.
  currentIndex = -1;
  startedAt_ = Clock::Time();
  // Adds the one entry per list that CountTouch writes to at index 0; -1 means not touched yet.
  Record().add_round_anim_time(-1);
  Record().add_round_time(0);
  Record().add_round_click_total_count(0);
  (void)Start(CreateTarget());
}

Routine Game10Node::CreateTarget() {
  constexpr float kBetween = 0.5f, kSeen = 0.6f, kRest = 1;
  const auto cells = board->All<Game10Item>();
  for (const int cell : opening_) {
    co_await Seconds(kBetween);
    PlayTempSound("JionBox");
    cells[static_cast<size_t>(cell)].SetOpen(true);
  }
  const bool turns = Row().flipCount > 0;
  // They fold as the beach begins to turn.
  const float folding = turns ? kRest - Game10Item::kOpening : kSeen;
  // Each fold takes another 0.25 s after its delay. With turns the parasols are shut after 0.75 +
  // 0.25 = 1 s, without them after 0.6 + 0.25 = 0.85 s, which is just the wait in the other
  // branch.
  for (const int cell : opening_) cells[static_cast<size_t>(cell)].SetOpen(false, folding);
  if (turns) {
    SetTask("game10.watch");
    co_await FlipBoard(&board->Ground(),
                       PlanFlips(Row().flipMode, Row().flipCount, Row().isRandom == 1, Chance()));
  } else {
    co_await Seconds(kSeen + Game10Item::kOpening);
  }
  ShowTask();
  // Taps are let in last, when the board has come to rest and the task can be read.
  SetOpen(true);
}

void Game10Node::ShowTask() {
  const auto cells = board->All<Game10Item>();
  // Fault demands at least two parasols, so the list has a front.
  const bool isBlue = cells[static_cast<size_t>(opening_.front())].isBlue;
  const char* id = isBlue ? "game10.inOrder" : "game10.reversed";
  if (Row().AlternateNum == 1) id = isBlue ? "game10.blueFirst" : "game10.redFirst";
  if (Row().AlternateNum > 1) id = "game10.groups";
  // Who doesn't tell them apart goes by their signs.
  const std::string sign = AchromatopsiaManger::IsAchromatopsia() ? "Sign" : "Name";
  if (referee)
    referee->SetTask(MiscUtils::Format(GetLanguage(id), GetLanguage("game10.blue" + sign),
                                       GetLanguage("game10.red" + sign)));
}

// All fold, and open again one by one as they should have been tapped.
Routine Game10Node::ShowOrder() {
  constexpr float kBetween = 0.35f;
  SetTask("game.answer");
  // The turns run from 0 to the number of parasols less one without gaps, so the loop fills every
  // slot.
  std::vector<Game10Item*> order(opening_.size());
  for (Game10Item& item : board->All<Game10Item>()) {
    if (item.index < 0) continue;
    order[static_cast<size_t>(item.index)] = &item;
    item.SetOpen(false);
  }
  // Lets the folding end before the first one opens again.
  co_await Seconds(Game10Item::kOpening);
  for (Game10Item* item : order) {
    PlayTempSound("JionBox");
    item->SetOpen(true);
    co_await Seconds(kBetween);
  }
}

float Game10Node::SinceStart() const { return static_cast<float>(Clock::Time() - startedAt_); }

void Game10Node::CountTouch() {
  wire::Game10DepthData& record = Record();
  // A touch before RoundStart finds no entry to write to.
  if (record.round_time_size() == 0) return;
  record.set_round_click_total_count(0, record.round_click_total_count(0) + 1);
  // Only the first touch is stamped, counted from the start of the round and so with the showing
  // included.
  if (record.round_anim_time(0) < 0) record.set_round_anim_time(0, SinceStart());
  // The last tap ends the round's time: what follows is only to be looked at.
  if (IsOpen()) record.set_round_time(0, SinceStart());
}

Game10Item* Game10Node::Waiting(int turn) const {
  for (Game10Item& item : board->All<Game10Item>())
    if (item.isTarget && item.index == turn) return &item;
  return nullptr;
}

// The found turns are 0 to currentIndex, so while any target is left, turn currentIndex + 1 is
// among them and next isn't null.
void Game10Node::Tap(Game10Item& item) {
  HOTFIX(item);
  if (item.index < 0) return (void)Shake(item.Host(), {});  // there is no parasol
  if (!item.isTarget) return;
  // Has to be looked up before isTarget is cleared, or the right parasol would not be found as the
  // one that is due.
  Game10Item* const next = Waiting(currentIndex + 1);
  item.isTarget = false;
  Record().set_total_click_count(Record().total_click_count() + 1);
  item.SetOpen(true);
  if (&item == next) {
    currentIndex = item.index;
    Right(item);
  } else {
    Wrong(item, *next);
    if (currentGamePage) return;
    // Who is learning goes on from there.
    constexpr float kSeen = 0.6f;
    // Makes it a target again, since its own turn is still to come; currentIndex has not moved.
    item.isTarget = true;
    item.SetOpen(false, kSeen);
  }
}

bool Game10Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  return SingleGameBase::IsRoundOver(isRightAction) || (!isRightAction && currentGamePage);
}

Routine Game10Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    // The solution is shown only after a failure in a round that had been opened for taps.
    if (!isSuccess && WasOpen()) {
      co_await ShowOrder();
      co_await SolutionSeen();
    }
    PlayTempSound("GameExitScene");
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game10Node::RequestHelp() {
  HOTFIX();
  if (!IsOpen()) TipManager::Toast(GetLanguage("450100055"));
}

// Picks the parasol for a right or a wrong tap. With turn 1 found, right gives turn 2 and wrong
// gives turn 3; when only one is left, both give that one.
Gesture Game10Node::Answer(bool right) {
  const float thinking = currentIndex < 0 ? 1 : 0.8f;
  Game10Item* const next = Waiting(currentIndex + 1);
  if (!next) return {};
  // The last one leaves no choice.
  Game10Item* const other = right ? nullptr : Waiting(currentIndex + 2);
  return {other ? *other : *next, thinking};
}

}  // namespace game10
