#pragma once
#include <gtest/gtest.h>

#include <chrono>

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"

namespace engine {

// What every test with an open stage does: let frames pass, and touch without a window.
class Fingers {
 protected:
  static void Frames(int count = 1, double seconds = 0.02) {
    for (int i = 0; i < count; ++i) Stage::Frame(seconds);
  }
  static void Pass(double seconds) { Frames(static_cast<int>(std::ceil(seconds / 0.02 - 1e-6))); }
  // Frames in which no time passes, while another thread does its part.
  template <class Condition>
  static bool Await(Condition condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition() && std::chrono::steady_clock::now() < end) Stage::Frame(0);
    return condition();
  }

  static void Down(Vec2 at, int finger = 0) {
    Pointers::Down(finger, at);
    Frames();
  }
  static void Move(Vec2 to, int finger = 0) {
    Pointers::Move(finger, to);
    Frames();
  }
  static void Up(Vec2 at, int finger = 0) {
    Pointers::Up(finger, at);
    Frames();
  }
  static void Tap(Vec2 at, int finger = 0) {
    Down(at, finger);
    Up(at, finger);
  }
  static void Tap(const SceneObject& object) { Tap(object.ToWorld(object.LocalRect().Center())); }
  // In steps of a frame each, without letting go.
  static void Drag(Vec2 from, Vec2 to, int steps = 10, int finger = 0) {
    Down(from, finger);
    for (int i = 1; i <= steps; ++i)
      Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)), finger);
  }
  static void PressBack() {
    Keys::PressBack();
    Frames();
  }
};

// A stage of its own for each test, on which chance takes the same course every time.
class StageTest : public testing::Test, protected Fingers {
 protected:
  void SetUp() override {
    Clock::UseSteps(0);
    Random::Main().Seed(1);
    Stage::Open({1080, 1920});
    Stage::Outside().input = Pointers::Dispatch;
  }
  void TearDown() override {
    Stage::Close();
    Pointers::Reset();
    Keys::Reset();
    Stage::Outside() = {};
  }

  // An object by its box in the parent, from the lower left corner.
  static SceneObject* Box(const char* name, Rect box, SceneObject* parent = &Stage::Pages()) {
    SceneObject* object = SceneObject::Create(name, parent);
    object->SetSize(box.Size());
    object->Pin(box.x, NAN, NAN, box.y);
    return object;
  }
};

}  // namespace engine
