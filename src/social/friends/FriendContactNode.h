#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"

// The people in the phone's address book: those who use the app, and those who could be invited.
class FriendContactNode : public Node {
  COMPONENT(FriendContactNode, Node)
 public:
  Ref<SceneObject> sections, TopTitleLine, topCard, NoFriendTip, silence, btnAgain;
  Ref<RowList> listRegiFriends, others;

  void Init() override;
  void RequestData() override;
  void SendRequestContact();
  void ShowInvited();

 private:
  void RefreshReportContactS2C(const wire::ReportContact_S2C& reply);
};
