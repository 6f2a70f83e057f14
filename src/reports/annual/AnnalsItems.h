#pragma once
#include <string>

#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"

class GrowBar;
class RowList;

// The rows of the annual report.

// How far the user has come in a game: before the year, and now.
class DoubleBarItem : public Component {
  COMPONENT(DoubleBarItem, Component)
 public:
  Ref<Text> gameNameText, processTxt;
  Ref<Image> gameImg, tile;
  Ref<GrowBar> beforeImg, curImg;

  // In a first year there is but one bar.
  void Init(const wire::GameClearanceInfo& info, bool hasBefore);
  // The bars grow, once the page can be seen.
  void InitAnim(const wire::GameClearanceInfo& info);
};

// A week's place in the match.
class AnnalsActiveItem : public Component {
  COMPONENT(AnnalsActiveItem, Component)
 public:
  Ref<Text> rankNum, periodTxt, curLv, winningTime;
  void InitData(int num, const wire::BrainActiveRankInfo& info);
};

// The year's badges of one kind.
class AnnalsBadges : public Component {
  COMPONENT(AnnalsBadges, Component)
 public:
  Ref<RowList> badges;
  // There are more than can be seen at once.
  Ref<SceneObject> arrow;
  // They can't be seen until they appear, one after the other.
  void Show(const google::protobuf::RepeatedField<int>& ids);
  // After so many others; says how many that are then.
  int Appear(int others);
};
