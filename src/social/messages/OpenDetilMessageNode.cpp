/*
 * Shows one message in full, from what SystemMessageNoticeManager holds. InitData shows what is
 * known and asks for the detail if needed; the answer is stored in the manager, whose changed
 * event calls Show again. Taking the gifts goes the same way round, so the page keeps only the
 * type and id of its message.
 */
#include "social/messages/OpenDetilMessageNode.h"

#include "engine/controls/ScrollView.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "net/MessageProcessor.h"
#include "share/DailyArticleContentItem.h"
#include "social/messages/GiftMessageManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/WaitingButton.h"

EXPOSE(OpenDetilMessageNode, view, title, time, card, blocks, feedBackContentObj, historyFeedback,
       gifts, GiftExpiredTxt, GiftReceiveObj, GiftCantReceiveBtn, GiftReceiveBtn,
       GiftCantReceiveReasonTxt, silence, InitData)

void OpenDetilMessageNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(GiftReceiveBtn)->onClick.Add(this, [this] {
    GiftReceiveBtn->WaitFor(SystemMessageNoticeManager::Instance().SendReceiveGifts(noticeId_));
  });
  SystemMessageNoticeManager::Instance().changed.Add(this, &OpenDetilMessageNode::Show);
}

void OpenDetilMessageNode::InitData(wire::SystemMessageTypeEnum type, int noticeId) {
  HOTFIX(type, noticeId);
  type_ = type;
  noticeId_ = noticeId;
  view->SetPosition({0, 1});
  silence->End();
  // An empty title tells Show that this is a new message. Otherwise, for one that the manager
  // doesn't know, Show would return early and leave the former message on the page.
  title->SetText("");
  Show();
  const SystemMessageNoticeData* known =
      SystemMessageNoticeManager::Instance().GetSystemMessage(type, noticeId);
  // An answer to feedback may have been completed since.
  const bool isKnown = known && known->detail;
  // Detail that is already there is normally enough; only with a feedback history is it asked for
  // again.
  if (!isKnown || !known->detail->history_feedback().empty())
    silence->Start(this, &OpenDetilMessageNode::Ask, isKnown);
}

Pending OpenDetilMessageNode::Ask() {
  wire::SystemMessageDetail_C2S request;
  request.set_message_id(noticeId_);
  return Request<wire::SystemMessageDetail_S2C>(
      this, request, [this](const wire::SystemMessageDetail_S2C& reply) {
        silence->End();
        // Storing the detail fires changed, and that brings it onto the page; Show needs no call
        // here.
        SystemMessageNoticeManager::Instance().AddSystemMessageDetail(reply);
      });
}

void OpenDetilMessageNode::Show() {
  // The message is looked up at each call and not kept, since the manager may erase it in between.
  const SystemMessageNoticeData* data =
      SystemMessageNoticeManager::Instance().GetSystemMessage(type_, noticeId_);
  // Deleted on another device: whoever reads it reads on.
  if (!data && !title->GetText().empty()) return;
  const wire::SystemMessageDetail_S2C* detail = data && data->detail ? &*data->detail : nullptr;
  const bool isAnswer = type_ == wire::CUSTOMER_SERVICE_REPLY;
  // What is answered stands below.
  title->SetText(isAnswer ? "<L>feedback.answered</L>" : data ? data->systemMessage.title() : "");
  time->SetText(data ? Written::Date(data->systemMessage.time()) : "");
  // The user's own words appear only above an answer and only when there are some.
  feedBackContentObj->SetActive(isAnswer && detail && !detail->history_feedback().empty());
  historyFeedback->SetText(detail ? detail->history_feedback() : "");
  card->SetActive(detail && !detail->content().empty());
  blocks->Show(detail ? detail->content() : ArticleBlocks::Items());
  SetGiftReceiveState(detail);
}

void OpenDetilMessageNode::SetGiftReceiveState(const wire::SystemMessageDetail_S2C* detail) {
  std::vector<wire::Gift> all;
  if (detail) all.assign(detail->gifts().begin(), detail->gifts().end());
  // Received and expired are known for the message as a whole. They are written into copies of the
  // gifts because GiftMessageViewItem reads them from each gift.
  for (wire::Gift& gift : all) {
    gift.set_received(detail->received());
    gift.set_expired(detail->expired());
  }
  const wire::Gift* first = all.data();
  // The key is the position in the list, so the same gift can stand in it twice. This needs Show
  // to pass the elements of all themselves, not copies.
  gifts->Show(
      all, [first](const wire::Gift& gift) { return static_cast<int>(&gift - first); },
      &GiftMessageViewItem::SetData);

  // Gifts come from the detail alone, so hasGifts also means that detail isn't null; the lines
  // below rely on it.
  const bool hasGifts = !all.empty() && type_ == wire::SYSTEM_MESSAGE_WITH_GIFT;
  GiftReceiveObj->SetActive(hasGifts);
  // The end is told while the gifts aren't taken, even when it has passed; an end_time of 0 shows
  // none.
  GiftExpiredTxt->Host().SetActive(hasGifts && !detail->received() && detail->end_time() > 0);
  if (!hasGifts) return;
  GiftExpiredTxt->SetText(
      MultilingualManager::Format("351100020", Written::Date(detail->end_time())));
  const bool isOver = detail->received() || detail->expired();
  GiftReceiveBtn->Host().SetActive(!isOver);
  GiftCantReceiveBtn->SetActive(isOver);
  // Received goes before expired: gifts that were taken and have since expired are still told as
  // taken.
  GiftCantReceiveReasonTxt->SetTextId(detail->received() ? "250200010" : "351100015");
}
