/*
 * Runs the suitcase lock as a loop: ShowNumber draws and reveals a number, shuts it and opens the
 * keypad; Type fills the lock; the last digit starts ShowResult, which clears the lock and starts
 * ShowNumber again. The lock's target and typed digits are shared by all steps. isShut_ says
 * whether a number can be seen, so a number revealed beforehand isn't drawn anew.
 */
#include "games/game31/Game31Node.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"

namespace game31 {

EXPOSE(Game31Node, pos, lid, light, leftLatch, rightLatch, keypad, targetText, inputText,
       (Type, char))

namespace {

constexpr float kFade = 0.25f, kSlide = 0.35f;

}  // namespace

void Game31Node::InitGameDataAndPnl() {
  HOTFIX();
  keypad->onType = [this](char sign) { Type(sign); };
}

void Game31Node::LoadRoundScene() {
  HOTFIX();
  lock_ = {};
  isShut_ = true;
  constexpr float kWidth = 128, kRoom = 900, kLargest = 1.2f;
  constexpr float kMiddle = 250, kHalf = 86, kApart = 186;  // from one row to the next, unscaled
  const int length = Row().NumLength;
  for (const auto& [row, windows] :
       {std::pair{&targetText, &numbers_}, std::pair{&inputText, &typed_}}) {
    (*row)->Host().DestroyChildren();
    windows->clear();
    for (int i = 0; i < length; ++i)
      windows->emplace_back(Make("Game31Window", &(*row)->Host()).Get<Game31Window>());
    // Few digits are larger; both rows stand in the middle of the lid.
    const float scale = std::min(kLargest, kRoom / (kWidth * static_cast<float>(length)));
    const float way = row == &targetText ? -kApart / 2 : kApart / 2;
    (*row)->Host().Pin(NAN, NAN, kMiddle - kHalf + way * scale, NAN);
    (*row)->Host().SetScale(scale);
  }
  for (const auto& window : typed_) window->SetShut(false, 0);
  Lift(false);
  LightKeys(false);
}

// A new suitcase for each round.
Routine Game31Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  const Vec2 below{0, -1800};
  LightKeys(false);
  // ShowResult empties the lock when it shuts it, so a target behind shut windows is one still to
  // be answered.
  if (!isEnter && isShut_ && !lock_.target.empty()) {  // the time was over while somebody typed
    ShowSolution();
    co_await SolutionSeen();
  }
  if (!isEnter) co_await EndSeen();
  Tween sliding = Tween::Offset(*main, isEnter ? pos->Offset() : pos->Offset() + below, kSlide);
  if (isEnter) sliding.From(pos->Offset() + below);
  co_await sliding;
}

void Game31Node::RoundStart() {
  HOTFIX();
  (void)Start(ShowNumber());
}

void Game31Node::Reveal() {
  SetTask("game31.task");
  if (referee) referee->WillAsk();
  lock_ = Game31Lock(Row(), Chance());
  // Set, not added: further numbers in the same round leave the length as it is.
  Record().set_number_count(Row().NumLength);
  // Relies on LoadRoundScene having made one window for each digit of this row.
  for (size_t i = 0; i < numbers_.size(); ++i) numbers_[i]->Show(lock_.target[i], lock_.isCovered);
  Shut(false, 0.15f);
}

Routine Game31Node::ShowNumber() {
  SetOpen(false);
  if (isShut_) Reveal();
  // The time the shutters take to open comes on top, so StayTime counts from when they are fully
  // open.
  co_await Seconds(0.15f + Row().StayTime);
  Shut(true, kFade);
  co_await Seconds(kFade);
  SetTask("game31.type");
  LightKeys(true);
  // Has to come before ShowTyped, which marks the next window only while the game is open.
  SetOpen(true);
  ShowTyped();
}

void Game31Node::Type(char sign) {
  HOTFIX(sign);
  PlayTempSound("GameClick");
  if (sign != 'B' && sign != 'C') {
    lock_.Type(sign);
  } else {
    // Counts even when there is nothing to take back.
    Record().set_modify_count(Record().modify_count() + 1);
    sign == 'B' ? lock_.Back() : lock_.typed.clear();
  }
  ShowTyped();
  if (lock_.IsFull()) (void)Start(ShowResult());
}

void Game31Node::ShowSolution() {
  // The slats go first, or a covered number would stay hard to read as the solution.
  for (const auto& window : numbers_) window->slats->SetActive(false);
  Shut(false, kFade);
}

// The right number appears above the typed one, then both go.
Routine Game31Node::ShowResult() {
  ShowSolution();
  const bool isRight = lock_.IsRight();
  if (isRight) {
    Record().set_right_count(Record().right_count() + 1);
    Lift(true);
    Right(*inputText);
  } else {
    Wrong(*inputText, *targetText);
  }
  SetOpen(false);
  LightKeys(false);
  co_await Seconds(kFade + (isRight ? 0.5 : 0.8));
  co_await Until([this] { return Marks().IsSeen(); });
  // Makes ShowNumber draw a new number. The lock is emptied with no wait in between, so no shut
  // window keeps an answered target.
  Shut(true, 0.15f);
  Lift(false);
  lock_ = {};
  ShowTyped();
  co_await Seconds(0.5);
  (void)Start(ShowNumber());
}

void Game31Node::ShowTyped() {
  const std::string& typed = lock_.typed;
  for (size_t i = 0; i < typed_.size(); ++i) {
    typed_[i]->Show(i < typed.size() ? typed[i] : 0, false);
    typed_[i]->SetNext(IsOpen() && i == typed.size());
  }
}

void Game31Node::Shut(bool isShut, float seconds) {
  isShut_ = isShut;
  for (const auto& window : numbers_) window->SetShut(isShut, seconds);
}

void Game31Node::Lift(bool isOpen) {
  const Ease ease = isOpen ? Ease::OutBack : Ease::OutQuad;
  Tween::Position(*lid, {0, isOpen ? 30.f : 0.f}, 0.2f).With(ease);
  Tween::Opacity(*light, isOpen ? 1 : 0, 0.2f);
  for (SceneObject* latch : {leftLatch.Get(), rightLatch.Get()})
    Tween::Angles(*latch, {isOpen ? 130.f : 0.f, 0, 0}, 0.2f).With(ease);
}

void Game31Node::LightKeys(bool areLit) {
  Tween::Opacity(keypad->Host(), areLit ? 1 : 0.55f, 0.15f);
}

// The next key a player would press; needs a lock with a digit left to type. For 4071, typed 40
// gives 7, while 45 gives B to take the wrong digit back. A wrong key is 0, or 1 where 0 would be
// right.
Gesture Game31Node::Answer(bool right) {
  const size_t at = lock_.typed.size();
  char sign = lock_.IsOnTheWay() ? lock_.target.at(at) : 'B';
  if (!right) sign = lock_.target.at(at) == '0' ? '1' : '0';
  return {keypad->Key(sign), at == 0 ? 0.6f : 0.35f};
}

}  // namespace game31
