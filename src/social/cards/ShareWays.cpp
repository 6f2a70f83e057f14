/*
 * Sends a picture of a card to a messenger, or leaves the card to the share panel where there are
 * none. Share shows the card, has the screen captured, hides the card again and passes the picture
 * on. The owner must have set `component` and `card` before a button is tapped, as both are read
 * at that moment.
 */
#include "social/cards/ShareWays.h"

#include "foundation/device/Device.h"
#include "share/ShareManager.h"
#include "share/ShareNode.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(ShareWays, messengers, btnWechatRound, btnWechat, btnQQ, btnShare, component, Share)

void ShareWays::OnWake() {
  const bool hasMessengers = Device::Current().HasMessengers();
  messengers->SetActive(hasMessengers);
  btnShare->SetActive(!hasMessengers);
  const auto bind = [this](const Ref<SceneObject>& button, Way way) {
    PointerListener::Get(button)->onClick.Add(this, [this, way] { Share(way); });
  };
  bind(btnWechatRound, Way::Moments);
  bind(btnWechat, Way::Chat);
  bind(btnQQ, Way::QQ);
  PointerListener::Get(btnShare)->onClick.Add(
      this, [this] { ShareNode::ShareScreen(component, card()); });
}

void ShareWays::Share(Way way) {
  HOTFIX(way);
  ShareManager::shareComponent = component;
  SceneObject* const shown = card();
  shown->SetActive(true);
  // The capture waits for the next frame, since the card has only just been switched on and must
  // be drawn first.
  UIUtils::PrintScreenNextFrame(
      Bind(this, [way, shown = Ref<SceneObject>(shown)](const Picture& picture) {
        // The card may have gone in the meantime.
        if (shown) shown->SetActive(false);
        ShareManager& shares = ShareManager::Instance();
        using Scene = ShareManager::WechatShareScene;
        if (way == Way::QQ)
          shares.QQShareImage(picture);
        else
          shares.WechatShareImage(way == Way::Chat ? Scene::Friend : Scene::FriendRound, picture);
      }));
}
