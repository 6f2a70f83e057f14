/*
 * Draws one message and, in a second step, the time above it. Init picks the side by the sender
 * and keeps the sender's id for a tap on the head, and the send time for SetTimeShowOrNot, which
 * must therefore come later. The caller supplies the time of the row above, as an item doesn't
 * know its neighbours.
 */
#include "social/chat/ChatItem.h"

#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "share/HeadFrame.h"
#include "share/UserRow.h"
#include "social/chat/SystemChatMessageManager.h"
#include "ui/PointerListener.h"

EXPOSE(ChatItem, friendChat, selfChat, timeItem, headImg, timeText, Init, SetTimeShowOrNot)

void ChatItem::OnWake() {
  PointerListener::Get(headImg)->onClick.Add(this, [this] { UserRow::OpenProfile(userId_); });
}

void ChatItem::Init(const wire::IMMessage& message) {
  HOTFIX(message);
  const bool isSelf = SystemChatMessageManager::IsOwn(message);
  const wire::UserInfo& sender = message.user();
  sendTime_ = message.send_time();
  userId_ = sender.user_id();
  friendChat->SetActive(!isSelf);
  selfChat->SetActive(isSelf);
  (isSelf ? selfChat : friendChat)->Need<Text>("chatPop/chatContent").SetText(message.content());
  if (!isSelf)
    headImg->SetHeadFrame(sender.brain_active_rank_index(), sender.sex(), sender.head_img_url());
  // What the user has blocked is never seen.
  Host().SetActive(isSelf || !message.is_shield());
}

void ChatItem::SetTimeShowOrNot(int64_t lastTime, bool isFirst) {
  constexpr int64_t kPause = 5 * 60 * 1000;
  // Both times are in milliseconds, and the pause is 300000. After a message at 1000000, one at
  // 1300000 shows no time, while one at 1300001 does.
  const bool isShown = isFirst || sendTime_ > lastTime + kPause;
  timeItem->SetActive(isShown);
  if (!isShown) return;
  // Today's has no date, and isn't today's for ever.
  const DateTime time = MiscUtils::GetDateTimeByMillisecondsTimeStamp(sendTime_);
  const bool isToday = time.Date() == DateTime::Now().Date();
  timeText->SetText((isToday ? "" : Written::Date(time) + " ") + time.ToString("HH:mm"));
}
