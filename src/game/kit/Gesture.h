#pragma once
#include <functional>
#include <vector>

#include "engine/Engine.h"

// What fingers do next, and how long a steady person thinks before. Every game can tell how to
// answer right and wrong in this way; the tutorial's finger, the driver and the test of all games
// do it with real touches.
//
//   a tap:                         return {*rightItem, 0.8f};
//   press, move, lift:             return Gesture::Stroke({*piece, {*board, {40, -90}}}, 1);
//   until something has happened:  return Gesture::Hold(*door, [this] { return isOpen; }, 0.5f);
//   two fingers at once:           return Gesture::Tap(*left, 0.5f).With(Gesture::Tap(*right));
//   nothing to touch now:          return Gesture::Wait(*this, [this] { return !isMoving; });
struct Gesture {
  // A place on the screen that moves along with its object; seen from the object's pivot.
  struct Place {
    Ref<SceneObject> object;
    Vec2 from;
    Place(SceneObject& object, Vec2 from = {}) : object(&object), from(from) {}
    Place(Component& component, Vec2 from = {}) : Place(component.Host(), from) {}
    Vec2 Now() const { return object->ToWorld(object->LocalRect().Center() + from); }
  };
  // One finger: down at the first place, through the others, up at the last. Without places it
  // doesn't touch.
  struct Finger {
    std::vector<Place> places;
    float secondsAStep = 0.15f;
    // Stays on the last place, or waits, until this is true.
    std::function<bool()> until;
  };
  std::vector<Finger> fingers;  // begin together
  float thinking = 0;           // seconds of a steady person
  // How easily one errs here: as in so many ordinary steps.
  float doubt = 1;

  Gesture() = default;  // nothing can be done any more in this round
  Gesture(Component& target, float thinking) : Gesture({{target}}, thinking, {}) {}
  Gesture(SceneObject& target, float thinking) : Gesture({{target}}, thinking, {}) {}

  static Gesture Tap(Place place, float thinking = 0) { return {{std::move(place)}, thinking, {}}; }
  static Gesture Stroke(std::vector<Place> places, float thinking = 0, float secondsAStep = 0.15f) {
    Gesture gesture(std::move(places), thinking, {});
    gesture.fingers[0].secondsAStep = secondsAStep;
    return gesture;
  }
  // Both end with the object, too: who holds or waits may outlive the game.
  static Gesture Hold(Place place, std::function<bool()> until, float thinking = 0) {
    std::function<bool()> safe = While(place.object, std::move(until));
    return {{std::move(place)}, thinking, std::move(safe)};
  }
  static Gesture Wait(Component& game, std::function<bool()> until) {
    return {{}, 0, While(&game.Host(), std::move(until))};
  }

  // The same with further fingers.
  Gesture With(const Gesture& other) const {
    Gesture both = *this;
    both.fingers.insert(both.fingers.end(), other.fingers.begin(), other.fingers.end());
    return both;
  }

 private:
  static std::function<bool()> While(Ref<SceneObject> object, std::function<bool()> until) {
    return [object, until = std::move(until)] { return !object || until(); };
  }
  Gesture(std::vector<Place> places, float thinking, std::function<bool()> until)
      : fingers{{std::move(places), 0.15f, std::move(until)}}, thinking(thinking) {}
};

// Does gestures with real touches, on fingers that no user has (from 10 on).
class Hand : public Component {
  COMPONENT(Hand, Component)
 public:
  // Until all fingers are up again. `speed` 2 thinks twice as long.
  Routine Do(Gesture gesture, float speed = 1);
  // Lifts what is down, as when the system takes a touch away.
  void Lift();
  void OnDisable() override { Lift(); }

 private:
  Routine Move(Gesture::Finger finger, int id);
  std::vector<int> down_;
};
