#pragma once
#include <functional>
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "games/game14/Game14Rules.h"

namespace game14 {

// The colours of the calls, on the planes and on the tips.
const engine::Color& ColorOf(STATETIPS call);

// Of a picture that was drawn looking up.
float AngleOf(MOVETYPE way);

// A plane of the flight.
class Actor : public Component {
  COMPONENT(Actor, Component)
 public:
  Ref<Image> Pic;
  // Lie below it as the player sees it, whichever way it points: its shadow, and its wake, which
  // shows where it drifts.
  Ref<SceneObject> shadow, wake;
  // Flashes when an answer is over.
  Ref<SceneObject> Result;
  Vec2 targetPoint;

  void SetRoundState(const Question& question);
  Tween PalyResult();
  // Flies on the way it looks, so far.
  void TakeOff(float distance);

 private:
  float angle_ = 0;
};

// Planes that cover the sky and more, row by row, every other column lower by half a plane. The
// flight drifts without an end: who leaves it on one side comes back on the other.
class RollMap : public Component {
  COMPONENT(RollMap, Component)
 public:
  int rows = 10, columns = 6;
  bool IsRoll = false;

  // Above the sky, from where they fall into their places.
  void LoadRound();
  Tween Fall();
  void SetRoundState(const Question& question, float speed);
  // The flash of all planes.
  Tween PalyResult();
  // All fly home and leave the sky empty.
  void TakeOff();

  void OnFrame() override;

 private:
  void GenActor();

  std::vector<Ref<Actor>> ActorList;
  Vec2 half_;  // of the sky that the flight covers
  Vec2 drift_;
};

// A cloud on its way over the sky, again and again.
class Game14Ca : public Component {
  COMPONENT(Game14Ca, Component)
 public:
  float seconds = 20;
  void OnStart() override;

 private:
  Routine Drift();
};

}  // namespace game14
