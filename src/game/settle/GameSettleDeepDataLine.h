#pragma once
#include "engine/Engine.h"

struct GameSettleDeepLineEntity;

// A line of the result's statistics, or the heading of their chart.
class GameSettleDeepDataLine : public Component {
  COMPONENT(GameSettleDeepDataLine, Component)
 public:
  Ref<Text> DescribeText;
  Optional<Text> ValueText;

  void SetData(const GameSettleDeepLineEntity& en);
};
