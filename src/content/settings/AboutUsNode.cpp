/*
 * Fills the page about the app and binds its buttons to the agreements, the version check and the
 * contacts. Whether a contact is offered is settled once, in Init. A press runs Contact, which
 * copies the number first and then changes over to the messenger.
 */
#include "content/settings/AboutUsNode.h"

#include "account/AgreementNode.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMarketTools.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "startup/UpdateVersionTipNode.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(AboutUsNode, btnAgreement, btnPrivacy, btnCheckVerion, btnQQ, btnWechat, iconBtn,
       currentVersion, Contact)

void AboutUsNode::Init() {
  HOTFIX();
  Node::Init();
  currentVersion->SetText(MultilingualManager::Format("700100670", MiscUtils::GetVersionName()));
  PointerListener::Get(btnAgreement)->onClick.Add(this, [] {
    AgreementNode::ShowAgreement("552000001", "552000002");
  });
  PointerListener::Get(btnPrivacy)->onClick.Add(this, [] {
    AgreementNode::ShowAgreement("551000001", "551000002");
  });
  PointerListener::Get(btnCheckVerion)->onClick.Add(this, [] { UpdateVersionTipNode::OpenNode(); });
  PointerListener::Get(iconBtn)->onClick.Add(this, [this] {
    constexpr int kTaps = 20;
    // The first 19 taps do nothing; the 20th and each one after it switch the debug log on and
    // show the toast.
    if (++count < kTaps) return;
    EternalGameObject::isDebugLog = true;
    TipManager::Toast("700100700");
  });
  ThirdPartySdkManager& messengers = ThirdPartySdkManager::Instance();
  const std::string qq = ConstantUtils::QQServiceNumber();
  const std::string wechat = ConstantUtils::WechatServiceNumber();
  // Offered only with a number to contact and the app installed.
  btnQQ->SetActive(!qq.empty() && messengers.IsQQInstalled());
  btnWechat->SetActive(!wechat.empty() && messengers.IsWechatInstalled());
  // The number is captured by value, since the local is gone by the time of a press.
  PointerListener::Get(btnQQ)->onClick.Add(this, [this, qq, &messengers] {
    (void)Start(Contact(qq, messengers.IsQQInstalled(), "461800010", false));
  });
  PointerListener::Get(btnWechat)->onClick.Add(this, [this, wechat, &messengers] {
    (void)Start(Contact(wechat, messengers.IsWechatInstalled_(), "461800020", true));
  });
}

// The strings are taken by value because the routine goes on after its caller has returned, when
// references to temporaries would no longer hold.
Routine AboutUsNode::Contact(std::string number, bool isInstalled, std::string copied,
                             bool isWechat) {
  HOTFIX_ROUTINE(number, isInstalled, copied, isWechat);
  ThirdPartySdkManager::Instance().CopyToClipboard(number);
  if (isInstalled) TipManager::Toast(copied);
  // Leaves the toast a moment on view before the other app comes up.
  co_await Seconds(1);
  NativeMarketTools& ways = NativeMarketTools::Instance();
  isWechat ? ways.Go2Wechat() : ways.GotoQQ();
}
