#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/JsonData.h"

namespace google::protobuf {
class Message;
}
namespace wire {
class ReportGameDepthData_S2C;
}

// One line of a play's statistics.
struct GameSettleDeepLineEntity {
  RECORD(GameSettleDeepLineEntity)
  std::string LanId;  // of its label
  float Val = 0;      // -1: none
  bool isPercent = false;
  // Set on the last line alone, the heading of the chart: what is charted.
  std::string ExtraParam;
};

// Finds in "GameSettleDepthDataSortConfig" which statistics of a game are shown, in which order and
// under which name, and whose history is charted.
class GameSettleDeepDataManager {
  RECORD(GameSettleDeepDataManager)
  // Empty for a game without such rows or without a record.
  std::vector<GameSettleDeepLineEntity> GetDepthDataById(const wire::ReportGameDepthData_S2C& rgdd);
  // `line` is the history of the charted value, the oldest first.
  std::vector<GameSettleDeepLineEntity> GameSettle(const JsonData& sortData,
                                                   const google::protobuf::Message& data,
                                                   const std::vector<float>& line);
  // The charted values of the last play that was asked for.
  std::vector<float> ListPots;
  float ListUnit = 1;  // 100 where the chart shows percent
};
