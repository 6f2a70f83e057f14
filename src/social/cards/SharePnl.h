#pragma once
#include <string>

#include "engine/Engine.h"

class HeadFrame;
class UserInfoModel;

// The signed-in user's card: who it is, what they have done, and the code by which others find
// them.
class SharePnl : public Component {
  COMPONENT(SharePnl, Component)
 public:
  Ref<HeadFrame> HeadFrame;
  Ref<Text> nickName, id, addTrainTxt, brainMoreThanTxt, gotPraiseTxt;
  Ref<Image> qrCodeImage;

  // What the code says of a user, by the number that is shown.
  static std::string LinkOf(const std::string& displayUserId);
  // The number in such a link; empty for any other text.
  static std::string UserIn(const std::string& link);

  void Refresh(UserInfoModel& userInfo);
  void OnWake() override;
};
