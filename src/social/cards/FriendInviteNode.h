#pragma once
#include <string>

#include "social/cards/ShareWays.h"
#include "ui/Node.h"
#include "ui/PopUp.h"

class PanelScrollRectCenter;
class UserInfoModel;

// An invitation: the user's name, and the code that leads a friend to the app.
class InviteCardItem : public Component {
  COMPONENT(InviteCardItem, Component)
 public:
  Ref<Text> nickName;
  Ref<Image> qrCodeImage;

  void OnWake() override;

 private:
  void Refresh(UserInfoModel& userInfo);
};

// Invitations to choose from and to send.
class FriendInviteNode : public Node {
  COMPONENT(FriendInviteNode, Node)
 public:
  Ref<PanelScrollRectCenter> panelView;
  // A dot for each card, and the same cards in full size for the picture; all named alike.
  Ref<SceneObject> tips, sharePnl;
  Ref<ShareWays> shareWays;
  Ref<SceneObject> btnDetial;
  // How it works.
  Ref<PopUp> detialPanl;
  std::string curName = "1";

  void Init() override;

 private:
  void Chosen(SceneObject& card);
  SceneObject* SharedCard();
};
