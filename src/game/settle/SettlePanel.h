#pragma once
#include "engine/Engine.h"

class GameSettleNode;
class WaitingButton;

namespace wire {
class Msg_S2C;
class ReportGameDepthData_S2C;
}  // namespace wire

// What one kind of play shows as its result. The table of modes names its template, which lies in
// `Prefab/Settle` of any room.
class SettlePanel : public Component {
  COMPONENT(SettlePanel, Component)
 public:
  Ref<GameSettleNode> gameSettleNode;  // set before `OpenSettle`

  // Once. The message is null after a test game, which no server settles.
  virtual void OpenSettle(const wire::Msg_S2C*) {}
  // The statistics have come back: late, twice or never.
  virtual void SetAllDeepLine(const wire::ReportGameDepthData_S2C&) {}

 protected:
  // Leaves the game.
  void Leave();
  void BindLeave(SceneObject* button);
  // The same game once more; the result stays until that has begun.
  void BindAgain(WaitingButton* button);
};
