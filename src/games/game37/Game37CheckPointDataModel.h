/*
 * Round model that pairs the config row type with the protobuf message that GenDepthData returns
 * by value.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game37/Game37Rules.h"
#include "net/protocol/statistics/game37.pb.h"

namespace game37 {

struct Game37CheckPointDataModel : RoundModel<Game37RoundConfig, wire::Game37DepthData> {
  OBJECT(Game37CheckPointDataModel, GameCheckPointDataModel)
  wire::Game37DepthData GenDepthData() override;
};

}  // namespace game37
