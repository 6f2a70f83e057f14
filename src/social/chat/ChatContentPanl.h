#pragma once
#include "net/protocol/social.pb.h"
#include "ui/PagedList.h"

// The conversations, the newest first. A section for the message centre that asks, listens and
// draws by itself; while it is seen, the group's red dot counts what comes from now on:
//
//   <Use name="ChatContentPanl" template="Prefab/Social/ChatContentPanl"/>
class ChatContentPanl : public Component {
  COMPONENT(ChatContentPanl, Component)
 public:
  Ref<PagedList> scrollRectPage;

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Pending GetNextPage(int page);
  void RefreshListOrNot(const wire::RequestHistoryIMMessageList_S2C& reply);
  void Refresh();
  static void MarkSeen();
};
