#pragma once
#include "game/kit/GameOf.h"
#include "games/game18/Game18CheckPointDataModel.h"
#include "games/game18/Game18Runway.h"

namespace game18 {

// Steer two karts at once, one with each thumb: to the cups, around the tyres.
class Game18Node : public GameOf<Game18CheckPointDataModel> {
  COMPONENT(Game18Node, SingleGameBase)
 public:
  std::vector<Ref<Game18Runway>> runways;  // left and right
  // For the tutorial: these rows of both runways come instead of drawn ones. First what lies in the
  // kart's own lane, then what lies beside it: who does nothing learns something.
  std::vector<std::array<Lanes, 2>> lesson;
  // The road stands still in front of each row until the karts are where they should be.
  bool isPatient = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  int GetRightActionScore(int itemId) override;
  Gesture Answer(bool right) override;

  void ChangeMoveStatu(bool isPause);
  void Tap(Game18Runway& runway);
  // The karts drive on by that much.
  void Move(float distance);

 private:
  Routine Drive();
  void Collide();
  void Take(Game18Runway& runway, Game18Item& cup);
  Routine Crash();
  Lanes NextLanes(size_t runway);
  // Whose kart has to change lanes before the next row, to do right or to crash; the first one.
  Game18Runway* ToChange(bool right) const;
  // A lesson's road stands still.
  bool IsWaiting() const;

  bool isPause_ = true;
  std::array<size_t, 2> taught_{};
};

}  // namespace game18
