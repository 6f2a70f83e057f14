#pragma once
#include "foundation/MultilingualText.h"
#include "social/messages/SystemMessageNoticeManager.h"
#include "ui/Node.h"
#include "ui/WaitingPage.h"

class ArticleBlocks;
class RowList;
class WaitingButton;
namespace engine {
class ScrollView;
}

// What a message says: texts and pictures, its gifts with the button that takes them, or the answer
// to the user's feedback. It is there at once, with what is known, and gets the rest.
class OpenDetilMessageNode : public Node {
  COMPONENT(OpenDetilMessageNode, Node)
 public:
  Ref<ScrollView> view;
  Ref<MultilingualText> title;
  Ref<Text> time;
  Ref<SceneObject> card;
  Ref<ArticleBlocks> blocks;
  // What the user wrote, above the answer.
  Ref<SceneObject> feedBackContentObj;
  Ref<Text> historyFeedback;
  Ref<RowList> gifts;
  Ref<Text> GiftExpiredTxt;
  Ref<SceneObject> GiftReceiveObj, GiftCantReceiveBtn;
  Ref<WaitingButton> GiftReceiveBtn;
  Ref<Text> GiftCantReceiveReasonTxt;
  Ref<WaitingPage> silence;

  void Init() override;
  void InitData(wire::SystemMessageTypeEnum type, int noticeId);

 private:
  Pending Ask();
  void Show();
  void SetGiftReceiveState(const wire::SystemMessageDetail_S2C* detail);

  wire::SystemMessageTypeEnum type_ = wire::MESSAGE_UNKNOWN;
  int noticeId_ = 0;
};
