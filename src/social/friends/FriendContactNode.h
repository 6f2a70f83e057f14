#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

// The people in the phone's address book: those who use the app, and those who could be invited.
class FriendContactNode : public Node {
  COMPONENT(FriendContactNode, Node)
 public:
  Ref<SceneObject> sections, TopTitleLine, topCard, NoFriendTip;
  Ref<WaitingPage> silence;
  Ref<RowList> listRegiFriends, others;

  void Init() override;
  void RequestData() override;
  void SendRequestContact();
  void ShowInvited();

 private:
  Pending Ask();
  void RefreshReportContactS2C(const wire::ReportContact_S2C& reply);
  wire::ReportContact_C2S book_;
};
