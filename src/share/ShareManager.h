#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "foundation/device/Device.h"

enum class WechatErrorCode {
  Success = 0,
  ErrorCommon = -1,
  ErrorUserCancel = -2,
  ErrorSentFail = -3,
  ErrorAuthDenied = -4,
  ErrorUnsupport = -5,
  ErrorBan = -6
};
enum class QQErrorCode { Success = 0, UserCancel = 1, Failure = 2 };

// Hands pictures, links and texts to the messengers, tells the user how it went, and reports each
// share to the server. On machines without messengers a copied link is what people send on, so it
// counts as a share.
//
//   ShareManager::shareComponent = "ShareQrCodeCreatePnl";
//   ShareManager::Instance().WechatShareImage(ShareManager::WechatShareScene::Friend, picture);
class ShareManager : public Component {
  COMPONENT(ShareManager, Component)
 public:
  MANAGER(ShareManager)

  enum class WechatShareScene { Friend = 0, FriendRound = 1, Favorite = 2 };
  enum class SharePlatform { QQ = 0, Wechat = 1, Link = 2 };
  enum class ShareType { Image = 0, Url = 1, Text = 2 };

  // The feature whose panel was opened last; goes with the report.
  static std::string shareComponent;

  void WechatShareImage(WechatShareScene scene, const Picture& shareImage);
  void WechatShareText(WechatShareScene scene, const std::string& content);
  // Without a thumbnail the app's own is taken.
  void WechatShareUrl(WechatShareScene scene, const std::string& url, const std::string& title,
                      const std::string& content, const Picture& shareThumbIcon = {});
  void QQShareImage(const Picture& shareImg);
  void QQShareUrl(const std::string& url, const std::string& title, const std::string& content,
                  const Picture& shareThumbIcon = {});
  void CopyLink(const std::string& url);

  // For the next share that succeeds, once; they survive a cancelled one.
  void SetShareWechatCallBack(Callback<WechatErrorCode> callBack);
  void SetShareQQCallBack(Callback<QQErrorCode> callBack);

  // What the messengers answer: a number, for WeChat also a name.
  void WechatCallBack(const std::string& errCode);
  void QQCallBack(const std::string& errCode);

  void ShareBurialPoint(SharePlatform sharePlatform);

  // Stores a screenshot, reports it to the server, and gives the link of the page that shows it.
  void MakePrintScreenLink(const Picture& screen, Callback<std::string> done, Action failed);

  void OnWake() override;

 private:
  void Send(Messenger messenger, SharedItem item, const Picture& picture, const Picture& thumbnail);
  Picture ThumbOr(const Picture& given);

  Picture shareThumbIcon_;
  std::vector<Callback<WechatErrorCode>> shareWechatCallback_;
  std::vector<Callback<QQErrorCode>> shareQQCallback_;
};
