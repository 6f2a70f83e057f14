#pragma once
#include <string>

#include "engine/Engine.h"
#include "net/protocol/social.pb.h"

// What a gift is, from the table of all gifts; nothing for one that it lacks.
struct GiftMessageData {
  int Id = 0, GiftType = 0, GiftValue = 0;
  std::string TitleLanId, IntroLanId, IconAssetName;
  SpriteRef IconSprite;
};

class GiftMessageManager {
  RECORD(GiftMessageManager)
  static GiftMessageData GetGiftByGiftId(int id);
  // A picture of the messages' sheet.
  static SpriteRef GetIcon(const std::string& name);
};

// A gift below a message: grey once it was taken or has expired.
class GiftMessageViewItem : public Component {
  COMPONENT(GiftMessageViewItem, Component)
 public:
  Ref<Text> GiftTitleTxt, GiftIntroductionTxt;
  Ref<Image> GiftIconSpr;

  void SetData(const wire::Gift& gift);
};
