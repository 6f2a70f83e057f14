#pragma once
#include "game/play/RelaxGame.h"
#include "games/game38/Game38CaManeger.h"
#include "games/game38/Game38Operation.h"

namespace game38 {

// Breathe along with a jellyfish in the evening sea.
class Game38Node : public RelaxGame {
  COMPONENT(Game38Node, RelaxGame)
 public:
  Ref<Game38CaManeger> caManeger;
  Ref<Game38Operation> operation;
  std::string path;  // of the music, below the storage

  void InitGameDataAndPnl() override;
  void RoundStart() override;
  void Close() override;
  // Waits for the next breath; while the wheels are shown, turns the first one. Opens them where
  // one is wanted.
  Gesture Answer(bool right) override;

 private:
  Routine PlayMusic();
};

}  // namespace game38
