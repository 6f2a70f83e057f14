#pragma once
#include "engine/controls/Toggle.h"
#include "net/protocol/common.pb.h"
#include "ui/Node.h"

class PopUp;
class RankClassifyPage;
class RankPageItem;
class RankShareCard;

// Where the user stands among all or among friends, by brain value or in a game.
class RankNode : public Node {
  COMPONENT(RankNode, Node)
 public:
  Ref<Toggle> tabWorld, tabFriends;
  Ref<SceneObject> btnSwitch, btnShare;
  Ref<Text> switchTxt;
  // What the lists go by.
  Ref<PopUp> switchPnl;
  Ref<SceneObject> switchPnlMask, brainTab, challengeTab;
  Ref<RankClassifyPage> rankClassifyPage;
  Ref<RankPageItem> rankPageItem;
  // Covers the screen while the picture is taken.
  Ref<RankShareCard> shareCard;
  // For newcomers: what this is, and that there is more than one list.
  Ref<SceneObject> refreshGuideIKnowObj, IKnowBtn, chooseFriendRankObj;

  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;
  void BigTabClick();
  void PrintScreenAndShare();
  void RefreshGuideObjStatus();

 private:
  void GoBy(bool isGames);
  bool isOfGames_[2] = {false, false};  // among all, among friends
};
