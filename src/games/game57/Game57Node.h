#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "game/kit/RoundModel.h"
#include "games/game57/Game57Item.h"
#include "games/game57/Game57Rules.h"

namespace game57 {

struct Game57CheckPointDataModel : RowModel<Game57RoundConfig> {
  OBJECT(Game57CheckPointDataModel, GameCheckPointDataModel)
};

// Tap the eight wells that have glowed. A test: it has no points and nothing is wrong, but each tap
// is reported.
class Game57Node : public GameOf<Game57CheckPointDataModel> {
  COMPONENT(Game57Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<Text> round;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  // The one report of a round ends it; with no wrong tap it counts as no answer.
  bool IsRoundOver(bool isRightAction) override { return true; }
  void SendTestGameDate() override;
  std::string Summary() override;
  void Tap(Game57Item& item);
  Gesture Answer(bool right) override;

  std::vector<Game57RequestDate> requestDates;  // of the finished rounds

 private:
  Routine ShowTargets();
  Routine Finish();
  void SetAll(Well state);
  Game57Date Draw();

  std::vector<Game57Date> dates_;  // not shown yet
  Game57RequestDate now_;
  int rightNum_ = 0, wrongNum_ = 0;
  int found_ = 0, asked_ = 0;  // in all rounds
  double lastTime_ = 0;
};

}  // namespace game57
