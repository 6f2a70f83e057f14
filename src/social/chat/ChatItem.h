#pragma once
#include "engine/Engine.h"
#include "net/protocol/social.pb.h"

class HeadFrame;

// A message in a chat: others' on the left with their head, the user's own on the right. Above it
// stands the time, when some has passed since the message before.
class ChatItem : public Component {
  COMPONENT(ChatItem, Component)
 public:
  // One of the two sides is shown, each with its own bubble.
  Ref<SceneObject> friendChat, selfChat, timeItem;
  Ref<HeadFrame> headImg;
  Ref<Text> timeText;

  void Init(const wire::IMMessage& message);
  // `lastTime`: of the message above.
  void SetTimeShowOrNot(int64_t lastTime, bool isFirst);
  int64_t SendTime() const { return sendTime_; }

  void OnWake() override;

 private:
  int64_t sendTime_ = 0;
  std::string userId_;
};
