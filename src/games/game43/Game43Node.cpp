/*
 * Plays the washing game: Laundry decides what a tap was worth, and this node shows it, counts it
 * and changes the waves. A tap passes the garment's lock and goes to Laundry; when it completes a
 * wave, input closes, foam sweeps over the board, and the next wave is laid out behind it.
 * Garments carry their place in the current wave, so the board and Laundry must change together.
 */
#include "games/game43/Game43Node.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"

namespace game43 {

EXPOSE(Game43Node, map, foam, bubbles, Tap)

// ---- A round

void Game43Node::LoadRoundScene() {
  HOTFIX();
  laundry_ = Laundry(Row(), Chance());
  isFirst_ = true;
  hasWrong_ = false;
  foam->SetActive(false);
  bubbles->DestroyChildren();
  ShowWave();
  ShowTask();
}

void Game43Node::RoundStart() {
  HOTFIX();
  ShowTask();
}

void Game43Node::ShowTask() {
  const bool isNewLevel = isFirst_ && Model().playTime > 0;
  const char* text = isNewLevel ? "game43.dirty" : isFirst_ ? "430002" : "430001";
  if (referee) referee->SetTask(MultilingualManager::Format(text, Row().ClickCount));
}

void Game43Node::ShowWave() {
  constexpr float kMargin = 24, kDrawn = 220, kTilt = 14;
  map->Clear();
  const auto& wave = laundry_.Wave();
  const Heap heap = Spread(static_cast<int>(wave.size()),
                           map->Host().Size() - Vec2{2 * kMargin, 2 * kMargin}, Chance());
  for (size_t i = 0; i < wave.size(); ++i) {
    Game43Item& item = map->Add(wave[i], &Game43Node::Tap);
    // Tap and Answer look the garment up in Wave by this number.
    item.index = static_cast<int>(i);
    item.Host().SetPosition(heap.places[i]);
    item.Host().SetScale(heap.size / kDrawn);
    item.icon->Host().SetAngle(Chance().Range(-kTilt, kTilt));
  }
}

Routine Game43Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    if (IsLast() && laundry_.IsAllDone()) Marks().Celebrate();
    co_await EndSeen();
    co_await Sweep(false);
    co_return;
  }
  for (Game43Item* item : map->All<Game43Item>()) item->PopIn(Chance().Range(0.f, 0.2f));
  co_await Seconds(0.4);
}

// ---- Washing

void Game43Node::Tap(Game43Item& item) {
  HOTFIX(item);
  // The second half of a double tap would otherwise count as a mistake, as the garment is washed
  // by then.
  if (item.IsLocked()) return;
  item.Lock();
  if (!laundry_.Wash(item.index)) {
    hasWrong_ = true;
    Record().set_wrong_count(Record().wrong_count() + 1);
    item.refused->SetActive(true);
    Wrong(item);
    return;
  }
  Record().set_right_count(Record().right_count() + 1);
  item.washed->SetActive(true);
  Bubble(item);
  Right(item);
  // Right comes first, and a new wave starts only if the game is still open after it. Closing it
  // at once keeps further taps from starting NextWave again.
  if (laundry_.IsWaveDone() && IsOpen()) {
    SetOpen(false);
    (void)Start(NextWave());
  }
}

bool Game43Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  // A right tap ends the round when too few unwashed garments are left for another wave; otherwise
  // the base class decides.
  return (isRightAction && laundry_.IsAllDone()) || SingleGameBase::IsRoundOver(isRightAction);
}

Routine Game43Node::NextWave() {
  co_await Until([this] { return Marks().IsSeen(); });
  Record().set_refresh_count(Record().refresh_count() + 1);
  // Wave and hasWrong_ still speak of the finished wave here; Sweep replaces both. A wave of 9
  // without a mistake is recorded as 9.
  if (!hasWrong_) Record().set_extreme_memory(static_cast<int>(laundry_.Wave().size()));
  co_await Sweep(true);
  SetOpen(true);
}

Routine Game43Node::Sweep(bool isNext) {
  constexpr float kSweep = 0.35f;
  const float away = foam->Height() + 2 * foam->Child(0)->Height();
  PlayTempSound("GameSea");
  foam->SetActive(true);
  co_await Tween::Position(*foam, {}, kSweep).From(Vec2{0, -away}).With(Ease::OutQuad);
  // The foam now lies over the board and hides the change. The flags must be reset and Laundry
  // refreshed before ShowWave and ShowTask read them.
  if (isNext) {
    isFirst_ = hasWrong_ = false;
    laundry_.Refresh(Chance());
    ShowWave();
    ShowTask();
  } else {
    map->Clear();
  }
  co_await Tween::Position(*foam, {0, away}, kSweep).With(Ease::InQuad);
  foam->SetActive(false);
}

void Game43Node::Bubble(Game43Item& item) {
  for (int i = 0; i < 4; ++i) {
    SceneObject& bubble = Make("Game43Bubble", &*bubbles);
    const Vec2 from = item.Host().Position() + Vec2{Chance().Range(-60.f, 60.f), 20};
    const float seconds = Chance().Range(0.6f, 1.f);
    Tween::Scale(bubble, Chance().Range(0.4f, 0.9f), 0.15f).From(0.f).With(Ease::OutBack);
    Tween::Position(bubble, from + Vec2{Chance().Range(-30.f, 30.f), 210}, seconds).From(from);
    Tween::Opacity(bubble, 0, 0.2f)
        .Delay(seconds - 0.2f)
        .Then(Bind(&bubble, [gone = Ref<SceneObject>(&bubble)] { gone->Destroy(); }));
  }
}

// ---- What a finger would do

Gesture Game43Node::Answer(bool right) {
  const auto items = map->All<Game43Item>();
  const float thinking = 1 + 0.1f * static_cast<float>(items.size());
  const auto isWashed = [this](const Game43Item& item) {
    return laundry_.Wave()[static_cast<size_t>(item.index)].isWashed;
  };
  // At first nothing can be wrong.
  const bool isFresh =
      right || std::ranges::none_of(items, [&](auto* each) { return isWashed(*each); });
  // Washed and fresh are opposites, so unequal means the kind that is wanted. Locked garments are
  // passed over, as Tap would ignore them.
  for (Game43Item* item : items)
    if (isWashed(*item) != isFresh && !item->IsLocked()) return {*item, thinking};
  // Nothing that would do can be tapped yet: wait 0.3 seconds, or until the game closes.
  return Gesture::Wait(
      *this, [this, until = Clock::Time() + 0.3] { return !IsOpen() || Clock::Time() >= until; });
}

}  // namespace game43
