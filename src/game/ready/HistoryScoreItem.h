#pragma once
#include "engine/Engine.h"

// A row with an earlier score and how long ago it was made.
class HistoryScoreItem : public Component {
  COMPONENT(HistoryScoreItem, Component)
 public:
  Ref<Text> scoreText, timeText;

  // `time`: milliseconds since 1970.
  void SetInfo(int score, int64_t time);
  static std::string GetTimeText(int64_t gameTime);
};
