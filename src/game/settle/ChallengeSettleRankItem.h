#pragma once
#include <string>

#include "engine/Engine.h"

namespace wire {
class SettleRankInfo;
}

// One place among those who play this game: the first three have medals.
class ChallengeSettleRankItem : public Component {
  COMPONENT(ChallengeSettleRankItem, Component)
 public:
  // Behind the first place, and behind the user's own.
  Ref<Image> imageBgIcon;
  Ref<Text> nickName, rankNumTxt, score;
  Ref<Image> headImg, rankNumImg;
  // All but the place.
  Ref<SceneObject> person;
  std::string userId;
  int points = 0;

  void Init(const wire::SettleRankInfo& rankInfo);
};
