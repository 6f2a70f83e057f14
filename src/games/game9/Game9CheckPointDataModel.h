#pragma once
#include <string>
#include <vector>

#include "game/kit/RoundModel.h"
#include "games/game9/Game9Rules.h"
#include "net/protocol/statistics/game9.pb.h"

namespace game9 {

// A row of the colour table: its ink as "red,green,blue", and the text id of its name.
struct ActorModel {
  int ID = 0;
  std::string Color, textId;
};

struct Game9CheckPointDataModel : RoundModel<Game9RoundConfig, wire::Game9DepthData> {
  OBJECT(Game9CheckPointDataModel, GameCheckPointDataModel)
  std::vector<ActorModel> ActorList;      // all colours, in the table's order
  std::vector<ActorModel> CurActorArray;  // those of the round, as they were drawn

  void GenActorModel(const JsonData& table);
  // Throws when the table has fewer.
  void SetActorCount(int colorCount);
  // A new round draws new colours.
  void RefreshRoundData(GameRoundConfig* roundConfig) override;
  wire::Game9DepthData GenDepthData() override;
};

}  // namespace game9
