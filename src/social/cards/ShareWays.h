#pragma once
#include <functional>
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"

// The buttons below a card: it goes to WeChat, to its moments or to QQ, and where there are no
// messengers to the share panel.
//
//   shareWays->component = "ShareQrCodeCreatePnl";
//   shareWays->card = [this] { return sharePnl.Get(); };
class ShareWays : public Component {
  COMPONENT(ShareWays, Component)
 public:
  enum class Way { Moments = 1, Chat = 2, QQ = 3 };

  Ref<SceneObject> messengers, btnWechatRound, btnWechat, btnQQ, btnShare;
  // The feature, for the report of a share.
  std::string component;
  // What covers the screen while the picture is taken.
  std::function<SceneObject*()> card;

  void Share(Way way);
  void OnWake() override;
};
