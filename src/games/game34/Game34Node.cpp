/*
 * Runs rounds in which butterflies light up one by one and only those in the target colour are to
 * be touched. LoadRoundScene draws the colours, and RoundStart starts Dusk, which lights each item
 * through Light, waits, and settles it with Miss. Tap may answer in between; whichever of the two
 * sets the item's answer first decides. Without a currentGamePage it is the tutorial, where Dusk
 * waits for the player and repeats lights.
 */
#include "games/game34/Game34Node.h"

#include <algorithm>

#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/GameResult.h"
#include "game/kit/Travel.h"

namespace game34 {

EXPOSE(Game34Node, board, top, targetImage, targetText, lit, Tap, IsTarget)

namespace {

constexpr float kBefore = 0.75f;  // the first one lights up
constexpr float kThinking = 0.45f;
constexpr float kOut = 0.3f;  // before the same one lights up again

engine::Color ColorOf(const JsonData& row) {
  return MiscUtils::StrToColor(row["ColorRGBA"].Text(), ',');
}

}  // namespace

void Game34Node::InitGameDataAndPnl() {
  HOTFIX();
  palette_ = NeedTable("Game34Colors");
}

void Game34Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().mapId);
  board->Fill(std::vector<int>(static_cast<size_t>(map.mapRow * map.mapColumn)), &Game34Node::Tap);
  lit = nullptr;
  isAwaited_ = false;
  colors_ = ChooseColors(static_cast<int>(palette_.Size()), Row().disturbColorCount, Chance());
  Record().set_colour_count(Row().disturbColorCount + 2);
  Record().set_interval_time(Row().intervalTime);

  const JsonData& target = palette_[colors_.target];
  targetImage->SetColor(ColorOf(target));
  targetText->SetText(MultilingualManager::Format("game34.target", TargetName()));
  // The tutorial's bubble lies in the same place.
  top->SetActive(static_cast<bool>(currentGamePage));
  if (!currentGamePage && referee)
    referee->SetTask(MultilingualManager::Format("game34.task", TargetName()));
}

std::string Game34Node::TargetName() {
  return GetLanguage(palette_[colors_.target]["Text"].Text());
}

Routine Game34Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // Each round has another colour, which is named before the butterflies come.
  if (isEnter && currentGamePage)
    co_await Announce(*top, {Host().WorldRect().Center().x, board->Host().WorldRect().Center().y});
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game34Node::RoundStart() {
  HOTFIX();
  (void)Start(Dusk());
}

// One after the other in reading order; then all fly off, and others come.
Routine Game34Node::Dusk() {
  while (true) {
    co_await Seconds(kBefore);
    const auto items = board->All<Game34Item>();
    ahead_ = DealLights(Row(), colors_, static_cast<int>(items.size()), Chance());
    // All other colours are met before it is over.
    if (!currentGamePage)
      std::iter_swap(ahead_.begin(), std::find(ahead_.begin(), ahead_.end(), colors_.target));
    for (Game34Item& item : items) {
      // Taken from the back, so the target that the tutorial swaps to the front comes last in the
      // flight.
      const int color = ahead_.back();
      ahead_.pop_back();
      Light(item, color);
      co_await Seconds(Row().intervalTime);
      if (IsTarget() && !item.answer) {
        ++missed_;
        if (!currentGamePage) {  // who learns is waited for
          isAwaited_ = true;
          WrongAction();
          // lit still points to this item, so Tap can set the answer that ends the wait.
          co_await Until([&item] { return item.answer.has_value(); });
          isAwaited_ = false;
        }
      }
      if (!currentGamePage) co_await Until([this] { return Marks().IsSeen(); });
      // Who learns meets it again until they leave it alone.
      while (!currentGamePage && item.answer == false) {
        // With lit empty no touch counts during the break, and Clear empties the answer so that
        // Tap can judge the next light. A light left alone keeps it empty, which ends the loop.
        lit = nullptr;
        item.Clear();
        co_await Seconds(kOut);
        Light(item, color);
        co_await Seconds(Row().intervalTime);
        co_await Until([this] { return Marks().IsSeen(); });
      }
      // Comes before Rest, which draws its mark from the answer set here.
      Miss(item);
      lit = nullptr;
      item.Rest();
    }
    co_await Seconds(board->Leave());
    for (Game34Item& item : board->All<Game34Item>()) item.Clear();
    co_await Seconds(board->Come());
  }
}

void Game34Node::Light(Game34Item& item, int color) {
  color_ = color;
  lit = &item;
  litAt_ = Clock::Time();
  ++lights_;
  Record().set_total_count(Record().total_count() + 1);
  if (color_ != kNeutral && !IsTarget())
    Record().set_interfere_count(Record().interfere_count() + 1);
  item.Light(color_ == kNeutral ? engine::Color{} : ColorOf(palette_[color_]));
}

void Game34Node::Miss(Game34Item& item) {
  if (item.answer || color_ == kNeutral) return;
  if (!IsTarget()) {
    // A distracting colour left alone was handled right: it is counted, but gets no answer and so
    // no mark.
    Record().set_interfere_click_count(Record().interfere_click_count() + 1);
    return;
  }
  item.answer = false;
  Record().set_wrong_miss_count(Record().wrong_miss_count() + 1);
  WrongAction();
  Marks().ShowBadge(item.Host(), false);
}

void Game34Node::Tap(Game34Item& item) {
  HOTFIX(item);
  // One touch per light: later ones, and those on other butterflies, are dropped.
  if (lit != &item || item.answer) return;
  item.answer = IsTarget();
  if (!IsTarget()) return Wrong(item);
  Record().set_right_count(Record().right_count() + 1);
  item.Flutter();
  Right(item);
}

bool Game34Node::IsRoundOver(bool isRightAction) {
  if (currentGamePage) return SingleGameBase::IsRoundOver(isRightAction);
  // The tutorial is over when ahead_ holds no further target; the light on show has already been
  // taken out of it.
  return std::find(ahead_.begin(), ahead_.end(), colors_.target) == ahead_.end();
}

Gesture Game34Node::Answer(bool right) {
  const bool isNew = lit && !lit->answer;
  // Whoever is absent-minded overlooks the whole light of a target, this one or the next.
  if (!right) isAbsent_ = !isNew || IsTarget();
  // With nothing lit yet, isAbsent_ can carry over to a later call, which then marks the target's
  // light as overlooked.
  if (isAbsent_ && isNew && IsTarget()) {
    overlooked_ = lights_;
    isAbsent_ = false;
  }
  // A target is touched for a right answer, another colour for a wrong one. An overlooked target
  // is left to go out, unless Dusk is waiting for it.
  if (isNew && right == IsTarget() && (isAwaited_ || lights_ != overlooked_)) {
    const auto seen = static_cast<float>(Clock::Time() - litAt_);
    // Lit 0.2 seconds ago, it is touched after another 0.25; from 0.45 seconds on, at once.
    return {*lit, std::max(0.f, kThinking - seen)};
  }
  // A right answer waits for the next light, a wrong one for the next missed target. Both counts
  // are copied now, so that a change can be noticed.
  return Gesture::Wait(*this, [this, right, lights = lights_, missed = missed_] {
    return !IsOpen() || (right ? lights_ != lights : missed_ != missed);
  });
}

}  // namespace game34
