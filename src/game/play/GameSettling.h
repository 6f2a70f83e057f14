#pragma once
#include <memory>

#include "net/protocol/games.pb.h"
#include "ui/Pending.h"

namespace wire {
class Msg_S2C;
}

// Lets the user wait for the result of one play, and in the end asks whether to go on trying. It
// lives only as long as the result is awaited, so a late reply reaches nobody.
class GameSettling : public Component {
  COMPONENT(GameSettling, Component)
 public:
  void Begin(const wire::ReportGameSettle_C2S& settlement, int level);
  // Nothing is left to be seen of the game: from now on a waiting user reads why.
  void Cover();
  // One of these comes: the server's reply, or nobody waits any more.
  std::shared_ptr<const wire::Msg_S2C> reply;
  bool isGivenUp = false;
  double repliedAt = 0;  // in real time
  // For how many seconds the last board is still to be seen: the result comes a second after the
  // server's reply, and until shortly before there is nothing else to look at.
  float BoardStays() const;

  void OnDestroy() override;

 private:
  Routine Ask();
  void OnAnswer(const wire::Msg_S2C* answer);
  void GiveUp() { isGivenUp = true; }
  wire::ReportGameSettle_C2S settlement_;
  int level_ = 0;
  Pending answer_;
  double begunAt_ = 0;  // in game time
  Routine asking_;
  bool isCovered_ = false;
};
