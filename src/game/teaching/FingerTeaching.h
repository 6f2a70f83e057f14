#pragma once
#include "game/kit/Gesture.h"

class CommonAnimation;

// The finger that shows how to tap and to drag. It only looks like one: nothing is touched.
class FingerTeaching : public Component {
  COMPONENT(FingerTeaching, Component)
 public:
  enum class FINGERTYPE { NONE = 0, DOWN = 1, UP = 2, MOVE = 3, CLICK = 4, DRAG = 5 };
  Optional<CommonAnimation> fingerMoveAnim;
  Optional<SceneObject> fingerState;  // holds the press and the lift
  Optional<CommonAnimation> fingerDownAnim, fingerUpAnim;
  Optional<SceneObject> ring;  // where it touches
  Optional<SceneObject> hand;  // its pivot is the fingertip
  int playTime = 0, curPlayTime = 0;
  Action callBack;
  FINGERTYPE curFingetType = FINGERTYPE::NONE;

  void Init();
  void PlayDown(Action action);
  void PlayUp(Action action);
  void PlayDown(Vec3 position, Action action);
  void PlayUp(Vec3 position, Action action);
  void PlayMove(Vec3 from, Vec3 to, float time, Action action);
  // So many times, -1 without an end; then the action.
  void PlayClick(int times, Action action);
  void PlayClick(Vec3 position, int times, Action action);
  void PlayDrag(Vec3 from, Vec3 to, int times, Action action);
  void SinglePlayEnd();

  // Does once what that finger would do; its places may move meanwhile. The hand stays on the
  // screen. Dots on the way lie in `trail`.
  Routine Show(Gesture::Finger way, Ref<SceneObject> trail);
  void Hide();
  // What it is down on while it shows; on its way the piece that is nearer.
  const SceneObject* Pressed() const { return pressed_.Get(); }

  void OnWake() override { Init(); }

 private:
  void Press(bool isDown);
  // So that all of it can be seen on its whole way; returns from where it comes.
  Vec2 TurnHand(const Gesture::Finger& way);
  void DrawWay(const Gesture::Finger& way, SceneObject& trail);
  void Begin(CommonAnimation& animation, Action end);
  Ref<SceneObject> pressed_;
};
