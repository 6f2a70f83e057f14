#pragma once
#include <functional>
#include <string>

#include "engine/controls/TextField.h"
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

class OtherPersonManagePanel;
class PagedList;
class WaitingButton;

// The chat with one user. What is typed stays in its field until the server has it; after silence
// or a broken line the newest messages tell whether it has arrived. Other rooms open this by name:
//
//   NodeManager::Open("PrivateChatNode", userId);
class PrivateChatNode : public Node {
  COMPONENT(PrivateChatNode, Node)
 public:
  Ref<TextField> inputField;
  Ref<Text> inputText, titleText;
  Ref<WaitingButton> sendBtn;
  Ref<SceneObject> moreBtn, CloseKeyBoardMask;
  Ref<OtherPersonManagePanel> ManageFriendPanel;
  Ref<PagedList> scrollRectPaged;
  // All that lies above the keyboard, and in it the bar that grows with the text.
  Ref<SceneObject> _transParent, _transBottom;
  // For who reads older messages: that others have come, and the way down to them.
  Ref<SceneObject> newsBtn;
  Ref<Text> newsTxt;
  Ref<SceneObject> blockedTip;

  static void OpenNode(const std::string& userId);
  void Init() override;
  void RequestData() override;
  void OnFrame() override;

  void Send();

 private:
  void Begin(const std::string& userId);
  void ShowPeer(const wire::UserInfo& user);
  void ShowName(const std::string& nick);

  using Messages = google::protobuf::RepeatedPtrField<wire::IMMessage>;
  wire::RequestIMMessageList_C2S PageRequest(int page) const;
  Pending GetPage(int page);
  bool IsHere(const wire::IMMessage& message) const;
  void OnPage(const wire::RequestIMMessageList_S2C& reply);
  void AddNewest(const Messages& messages);
  void Hear(const wire::IMMessage& message);
  void ShowTimes();
  float DistanceToEnd() const;
  void Follow(int news, const std::function<void()>& add);
  void ShowNews(int count);
  void ScrollToBottom();
  void MarkRead();

  void Unanswered(const wire::CommonResult_S2C* refusal);
  void CheckArrival(const wire::IMMessage& message);
  Routine WaitForArrival();

  void Grow();
  void Lift(float height);

  wire::UserInfo userInfo_;
  // On its way, while the server hasn't said that it has it.
  std::string sending_;
  Pending arrival_;
  bool isInFront_ = true;
  // Others' messages below what can be seen.
  int news_ = 0;
  float lowestBar_ = 0, keyboard_ = 0;
  int polls_ = 0;
  double nextPoll_ = 0;
};
