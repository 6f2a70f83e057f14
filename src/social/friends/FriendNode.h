#pragma once
#include "engine/controls/TextField.h"
#include "ui/Node.h"

class FriendListPnl;
class FriendSearchPnl;

// The friends page: the user's friends, a search for others, and all ways to more of them. Ways
// that this machine lacks are hidden.
class FriendNode : public Node {
  COMPONENT(FriendNode, Node)
 public:
  Ref<TextField> inpFindRequirement;
  Ref<FriendSearchPnl> friendSearchPnl;
  Ref<FriendListPnl> friendListPnl;
  Ref<SceneObject> btnCloseSearch, btnRecommend;
  Ref<SceneObject> btnQrCode, btnContact, btnWechatShare, btnQQShare, btnInvite;

  void Init() override;
  void CancelSearch();
  void GetTargetTypeFriend(const std::string& text);

 private:
  void OpenContacts();
};
