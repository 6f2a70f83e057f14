#pragma once
#include <optional>

#include "game/kit/SingleGameBase.h"
#include "ui/Node.h"

namespace wire {
class GameDepthData;
}

// The page of a running play, as its game sees it. A tutorial has none.
class GamePage : public Node, public GameReferee {
  COMPONENT(GamePage, Node)
 public:
  // While the clock runs, the time in the level and that of the play grow.
  virtual void SetClock(bool isRunning) = 0;
  // Games that fill the screen may hide the top bar for a while.
  virtual void ShowTop(bool isShown) = 0;
  // Whether so many seconds are left; always while the clock rests.
  virtual bool HasTimeFor(float seconds) const = 0;

  // The clock has ended the play, not an answer.
  virtual bool IsTimeUp() const = 0;
  // Whether the play has been won; none while it goes on.
  virtual std::optional<bool> Outcome() const = 0;
  // For how many seconds the last board is still to be seen; none before the play is over.
  virtual std::optional<float> BoardStays() const = 0;

  // The statistics of the play, and the number that its chart shows.
  virtual void SendDepthMsg(const wire::GameDepthData& data, float currentChatData) = 0;
};
