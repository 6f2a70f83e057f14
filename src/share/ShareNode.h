#pragma once
#include <functional>
#include <string>

#include "share/ShareManager.h"
#include "ui/Node.h"

// The share panel: a picture, a link or a text goes to a messenger. Machines without messengers
// offer to save the picture and to copy the link instead.
//
//   ShareNode::OpenSharePanelForUrl("ShareInviteNode", "463800410", link, "463800420", {},
//   nullptr);
//
// `component` names the feature in the report of a share; titles and contents are text ids. The
// action runs when the user closes the panel without sharing.
class ShareNode : public Node {
  COMPONENT(ShareNode, Node)
 public:
  Ref<SceneObject> btnWechat, btnWechatRound, btnQQ, btnSave, btnCopy, bg, messengers;
  // The save button as it looks without another button beside it.
  Ref<SceneObject> saveAlone;
  Ref<Image> shareImage, thumbImage;
  Ref<Text> titleTxt, contentTxt, copyTxt;

  ShareManager::ShareType shareType = ShareManager::ShareType::Image;
  std::string shareTitle, shareContent, shareUrl;
  Action closeAction;

  // On a phone the running game decides whether pictures can be saved. Filled in by the game room.
  static std::function<bool()> isSaveOffered;

  static void OpenSharePanelForUrl(const std::string& component, const std::string& title,
                                   const std::string& url, const std::string& content,
                                   const Picture& shareThumbIcon = {}, Action action = nullptr);
  static void OpenSharePanelForImage(const std::string& component, const Picture& t2d,
                                     Action action = nullptr);
  // Shares one picture and saves another.
  static void OpenSharePanelForImage(const std::string& component, const Picture& t2d,
                                     const Picture& saveT2d, Action action = nullptr);
  static void OpenSharePanelForText(const std::string& component, const std::string& content,
                                    Action action = nullptr);
  // Shares the link of a page that shows the screenshot, which is uploaded meanwhile.
  static void OpenSharePanelForPrintScreen(const std::string& component, const Picture& t2d,
                                           const std::string& title, const std::string& content,
                                           const Picture& shareThumbIcon = {},
                                           Action action = nullptr);
  // Shares what the screen shows now: with a title and a content as a link, else as a picture. A
  // card, hidden until then, covers it for the picture alone.
  static void ShareScreen(const std::string& component, SceneObject* card = nullptr,
                          const std::string& title = {}, const std::string& content = {});

  void Init() override;
  void ExitAnimationEndAction() override;
  void WechatClick() { ShareWechat(ShareManager::WechatShareScene::Friend); }
  void WechatRoundClick() { ShareWechat(ShareManager::WechatShareScene::FriendRound); }
  void QQClick();
  void CopyClick();
  void SavePhotoClick();

 private:
  static ShareNode* OpenFor(const std::string& component, ShareManager::ShareType type,
                            Action action);
  void ShowPicture(const Picture& picture);
  void ShowLink(const std::string& title, const std::string& content, const Picture& thumbnail);
  void ShowButtons();
  void ShareWechat(ShareManager::WechatShareScene scene);
  // Runs it once there is a link to share.
  void WithLink(Action share);
  void MakeLink();
  void LinkMade(const std::string& link);
  void LinkFailed();
  void SetWaiting(bool isWaiting);
  void Shared();

  Picture picture_, saveTexture_, thumbnail_;
  Action whenLinked_;
  bool isPrintScreen_ = false, isShared_ = false;
};
