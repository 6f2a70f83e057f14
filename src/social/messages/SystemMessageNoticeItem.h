#pragma once
#include "foundation/MultilingualText.h"
#include "social/messages/SystemMessageNoticeManager.h"

class HeadFrame;

// A message in a list: bold with a red dot until it was read. A tap opens what it is about, a long
// press asks whether to delete it.
class SystemMessageNoticeItem : public Component {
  COMPONENT(SystemMessageNoticeItem, Component)
 public:
  Ref<SceneObject> Tips;
  // On its tile; messages of people show their head instead.
  Ref<Image> Icon;
  Ref<SceneObject> tile;
  Ref<HeadFrame> head;
  Ref<MultilingualText> txt_Tittle, txt_Content;
  Ref<Text> txt_Time;

  void SetProperty(const SystemMessageNoticeData& data);
  void OnWake() override;

 private:
  void ShowFriend();
  void SetTips(bool isRead);
  void OnClick();
  void ClickMessageItemOnLongPress();

  wire::SystemMessage systemMessage;
  bool isLongPress = false;
};
