#pragma once
#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"

namespace engine {

// A stage of its own for each test, with fingers that need no window.
class Fingers : public testing::Test {
 protected:
  void SetUp() override {
    Clock::UseSteps(0);
    Stage::Open({1080, 1920});
    Stage::Outside().input = Pointers::Dispatch;
  }
  void TearDown() override {
    Stage::Close();
    Pointers::Reset();
    Stage::Outside() = {};
  }

  static void Frames(int count = 1, double seconds = 0.02) {
    for (int i = 0; i < count; ++i) Stage::Frame(seconds);
  }
  // An object by its box in the parent, from the lower left corner.
  static SceneObject* Box(const char* name, Rect box, SceneObject* parent = &Stage::Pages()) {
    SceneObject* object = SceneObject::Create(name, parent);
    object->SetSize(box.Size());
    object->Pin(box.x, NAN, NAN, box.y);
    return object;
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
};

}  // namespace engine
