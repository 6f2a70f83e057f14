#pragma once
#include <memory>

#include "engine/Engine.h"

namespace wire {
class Msg_S2C;
class ReportGameSettle_C2S;
}  // namespace wire

// Settles one play with the server: asks, asks again, and in the end asks the user whether to go on
// trying. It lives only as long as the settlement is awaited, so a late reply reaches nobody.
class GameSettling : public Component {
  COMPONENT(GameSettling, Component)
 public:
  void Begin(const wire::ReportGameSettle_C2S& request);
  // One of these comes: the server's reply, or the user's wish to leave.
  std::shared_ptr<const wire::Msg_S2C> reply;
  bool isGivenUp = false;

 private:
  Routine Ask();
  void OnReply(const wire::Msg_S2C& msg);
  void GiveUp() { isGivenUp = true; }
  int recordId_ = 0;
  Routine asking_;
};
