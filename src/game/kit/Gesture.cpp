/*
 * Plays a gesture as touches: `Do` waits out the thinking time, then runs one `Move` for each
 * finger. `down_` holds the ids that are pressed, so that `Lift` can cancel them when a gesture is
 * cut short.
 */
#include "game/kit/Gesture.h"

#include <algorithm>

#include "engine/input/Pointer.h"

EXPOSE(Hand, Lift)

namespace {
constexpr int kFirstFinger = 10;
constexpr float kTap = 0.06f;  // seconds that a tapping finger stays down
}  // namespace

Routine Hand::Do(Gesture gesture, float speed) {
  co_await Seconds(gesture.thinking * speed);
  // All moves are started before the first is awaited, or the second finger would wait until the
  // first is up.
  std::vector<Routine> moves;
  for (size_t i = 0; i < gesture.fingers.size(); ++i)
    moves.push_back(Start(Move(gesture.fingers[i], kFirstFinger + static_cast<int>(i))));
  for (Routine& move : moves) co_await move;
}

Routine Hand::Move(Gesture::Finger finger, int id) {
  if (finger.places.empty()) {
    if (finger.until) co_await Until(finger.until);
    co_return;
  }
  if (!finger.places.front().object) co_return;  // gone while they thought
  Vec2 at = finger.places.front().Now();
  Pointers::Down(id, at);
  down_.push_back(id);
  co_await Seconds(kTap);
  for (size_t i = 1; i < finger.places.size(); ++i) {
    const Vec2 from = at;
    const double begun = Clock::Time();
    for (float part = 0; part < 1;) {
      co_await NextFrame();
      // Capped at 1, so that a late frame doesn't overshoot: 0.06 s into a step of 0.15 gives 0.4,
      // 0.2 s gives 1.
      part = std::min(static_cast<float>(Clock::Time() - begun) / finger.secondsAStep, 1.f);
      // Ends this step only: the finger stays where it got to and goes on from there.
      if (!finger.places[i].object) break;
      at = from + (finger.places[i].Now() - from) * part;
      Pointers::Move(id, at);
    }
  }
  if (finger.until) co_await Until(finger.until);
  Pointers::Up(id, at);
  std::erase(down_, id);
  co_await NextFrame();  // the game has heard of it
}

void Hand::Lift() {
  for (const int id : down_) Pointers::Cancel(id);
  down_.clear();
}
