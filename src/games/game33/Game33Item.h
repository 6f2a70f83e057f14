#pragma once
#include "game/kit/GamePiece.h"
#include "games/game33/Game33Rules.h"

namespace game33 {

// A card with two lines.
class Game33Item : public GamePiece {
  COMPONENT(Game33Item, GamePiece)
 public:
  Ref<Text> upText, DownText;
  Ref<Image> itemImage;
  bool IsWrong = false;  // one line twice

  void Show(const Game33ItemModel& model);
  // Whether the touch counts. A card that was just wrong is closed by another one until the page
  // turns.
  bool Take();
  // Found for this page, or wrong for a second.
  void Mark(bool isRight);
  // A touch would count now.
  bool IsOpen() const { return state_ == State::Open && Clock::Time() >= wrongUntil_; }

 private:
  enum class State { Open, Found, Closed };
  State state_ = State::Open;
  double wrongUntil_ = 0;
};

}  // namespace game33
