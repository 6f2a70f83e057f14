#pragma once
#include "net/protocol/common.pb.h"
#include "ui/Node.h"

class RankClassifyPage;
class RankPageItem;

// Who is ahead in the match: on each day, or in this week and the last.
class MatchActiveRankNode : public Node {
  COMPONENT(MatchActiveRankNode, Node)
 public:
  Ref<Text> titleText, timeText;
  Ref<RankClassifyPage> rankClassifyPage;
  Ref<RankPageItem> rankPageItem;
  // How often the places are counted anew, for newcomers.
  Ref<SceneObject> rankRefreshGuideIKnowObj, IKnowBtn;

  static void OpenMatchActiveRank(wire::RankType rankType);
  void Init() override;
  void RefreshGuideObjStatus();

 private:
  wire::RankType rankType_ = wire::BRAIN_ACTIVE_TODAY;
};
