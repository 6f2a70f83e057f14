/*
 * Fills and runs the share panel. Each opening method goes through OpenFor, sets what is shared
 * and then lets ShowButtons choose the buttons from that state. A tap hands the content to
 * ShareManager and closes the panel through Shared, which keeps closeAction from running. A
 * screenshot has no link at first: MakeLink uploads it with the buttons locked, and LinkMade or
 * LinkFailed unlocks them. WithLink stands between the taps and the link, so a share that needs
 * one waits for it.
 */
#include "share/ShareNode.h"

#include <utility>

#include "engine/controls/Button.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativePhotosTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

// The two entries of OpenSharePanelForImage spell out their arguments because the name alone
// doesn't tell the overloads apart.
EXPOSE(ShareNode, btnWechat, btnWechatRound, btnQQ, btnSave, btnCopy, bg, messengers, shareImage,
       thumbImage, titleTxt, contentTxt, copyTxt, saveAlone, shareType, shareTitle, shareContent,
       shareUrl, closeAction, OpenSharePanelForUrl, OpenSharePanelForText,
       OpenSharePanelForPrintScreen, WechatClick, WechatRoundClick, QQClick, CopyClick,
       SavePhotoClick, ShareScreen,
       (OpenSharePanelForImage, const std::string&, const Picture&, Action),
       (OpenSharePanelForImage, const std::string&, const Picture&, const Picture&, Action),
       ShareWechat)

std::function<bool()> ShareNode::isSaveOffered;

using ShareType = ShareManager::ShareType;

namespace {

constexpr const char* kUploadFailed = "900400002";
constexpr const char* kCopyLink = "900700105";
constexpr const char* kCopyText = "900700106";
constexpr const char* kPreparing = "900700107";

}  // namespace

// ---- Opening

ShareNode* ShareNode::OpenFor(const std::string& component, ShareType type, Action action) {
  // May give null, and then the callers have to stop. The lines below run only for an open panel,
  // so a failed opening leaves the shareComponent of an earlier one as it was.
  auto* node = NodeManager::OpenFloatNode<ShareNode>();
  if (!node) return nullptr;
  ShareManager::shareComponent = component;
  node->shareType = type;
  node->closeAction = std::move(action);
  return node;
}

void ShareNode::OpenSharePanelForUrl(const std::string& component, const std::string& title,
                                     const std::string& url, const std::string& content,
                                     const Picture& shareThumbIcon, Action action) {
  HOTFIX_STATIC(component, title, url, content, shareThumbIcon, action);
  ShareNode* node = OpenFor(component, ShareType::Url, std::move(action));
  if (!node) return;
  node->shareUrl = url;
  node->ShowLink(title, content, shareThumbIcon);
  // Comes last in the opening methods because it reads shareType and saveTexture_. Here
  // saveTexture_ is empty, so there is no save button.
  node->ShowButtons();
}

void ShareNode::OpenSharePanelForImage(const std::string& component, const Picture& t2d,
                                       Action action) {
  OpenSharePanelForImage(component, t2d, t2d, std::move(action));
}

void ShareNode::OpenSharePanelForImage(const std::string& component, const Picture& t2d,
                                       const Picture& saveT2d, Action action) {
  HOTFIX_STATIC(component, t2d, saveT2d, action);
  ShareNode* node = OpenFor(component, ShareType::Image, std::move(action));
  if (!node) return;
  node->ShowPicture(t2d);
  // Kept apart from picture_, which is what the messengers get. An empty saveT2d leaves the panel
  // without a save button.
  node->saveTexture_ = saveT2d;
  node->ShowButtons();
}

void ShareNode::ShareScreen(const std::string& component, SceneObject* card,
                            const std::string& title, const std::string& content) {
  HOTFIX_STATIC(component, card, title, content);
  // The card is switched on before the capture, which waits for the next frame and so can show it.
  if (card) card->SetActive(true);
  UIUtils::PrintScreenNextFrame(
      Bind(&Stage::Lasting(),
           [component, title, content, card = Ref<SceneObject>(card)](const Picture& screen) {
             // The card may be gone by the time the picture comes, hence the Ref and the check. It
             // is hidden again before the panel opens.
             if (card) card->SetActive(false);
             // The title alone decides: without one, the content is not used.
             if (title.empty()) return OpenSharePanelForImage(component, screen);
             OpenSharePanelForPrintScreen(component, screen, title, content);
           }));
}

void ShareNode::OpenSharePanelForText(const std::string& component, const std::string& content,
                                      Action action) {
  HOTFIX_STATIC(component, content, action);
  ShareNode* node = OpenFor(component, ShareType::Text, std::move(action));
  if (!node) return;
  node->ShowLink({}, content, {});
  node->ShowButtons();
}

void ShareNode::OpenSharePanelForPrintScreen(const std::string& component, const Picture& t2d,
                                             const std::string& title, const std::string& content,
                                             const Picture& shareThumbIcon, Action action) {
  HOTFIX_STATIC(component, t2d, title, content, shareThumbIcon, action);
  ShareNode* node = OpenFor(component, ShareType::Url, std::move(action));
  if (!node) return;
  // Tells WithLink that an empty shareUrl means a link still to be made.
  node->isPrintScreen_ = true;
  node->ShowPicture(t2d);
  node->saveTexture_ = t2d;
  node->ShowLink(title, content, shareThumbIcon);
  node->ShowButtons();
  // Has to follow ShowPicture, whose picture it uploads, and ShowButtons, which would replace the
  // "preparing" text on the copy button.
  node->MakeLink();
}

void ShareNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(btnWechat)->onClick.Add(this, &ShareNode::WechatClick);
  PointerListener::Get(btnWechatRound)->onClick.Add(this, &ShareNode::WechatRoundClick);
  PointerListener::Get(btnQQ)->onClick.Add(this, &ShareNode::QQClick);
  PointerListener::Get(btnCopy)->onClick.Add(this, &ShareNode::CopyClick);
  PointerListener::Get(btnSave)->onClick.Add(this, &ShareNode::SavePhotoClick);
}

void ShareNode::ShowPicture(const Picture& picture) {
  picture_ = picture;
  shareImage->SetPicture(picture);
  shareImage->SetActive(true);
}

void ShareNode::ShowLink(const std::string& title, const std::string& content,
                         const Picture& thumbnail) {
  // From here on the members hold the texts themselves and not the ids; these are what is shared
  // later.
  shareTitle = MultilingualManager::GetTextDescribeFromId(title);
  shareContent = MultilingualManager::GetTextDescribeFromId(content);
  thumbnail_ = thumbnail;
  titleTxt->SetText(shareTitle);
  titleTxt->SetActive(!shareTitle.empty());
  contentTxt->SetText(shareContent);
  // Without a thumbnail the image keeps what it already shows. thumbnail_ stays empty, and
  // ShareManager puts in the app's own when sending.
  if (thumbnail) thumbImage->SetPicture(thumbnail);
  bg->SetActive(true);
}

void ShareNode::ShowButtons() {
  const bool hasMessengers = Device::Current().HasMessengers();
  messengers->SetActive(hasMessengers);
  btnCopy->SetActive(!hasMessengers && shareType != ShareType::Image);
  // Needs a picture to save. Without messengers that is enough; with them isSaveOffered must be
  // set and say true.
  btnSave->SetActive(saveTexture_ && (!hasMessengers || (isSaveOffered && isSaveOffered())));
  saveAlone->SetActive(shareType == ShareType::Image);
  // Hides the row when both buttons are off, as for a link on a device with messengers. ActiveSelf
  // asks for each button's own switch, which the lines above have just set.
  btnCopy->Parent()->SetActive(btnCopy->ActiveSelf() || btnSave->ActiveSelf());
  copyTxt->SetTextId(shareType == ShareType::Text ? kCopyText : kCopyLink);
}

// ---- Sharing

void ShareNode::ShareWechat(ShareManager::WechatShareScene scene) {
  HOTFIX(scene);
  auto& manager = ShareManager::Instance();
  if (shareType == ShareType::Url)
    return WithLink(Bind(this, [this, scene, &manager] {
      // The members are read when this runs, not at the tap, so shareUrl is filled in even if the
      // link came later.
      manager.WechatShareUrl(scene, shareUrl, shareTitle, shareContent, thumbnail_);
      Shared();
    }));
  if (shareType == ShareType::Text)
    manager.WechatShareText(scene, shareContent);
  else
    manager.WechatShareImage(scene, picture_);
  // Handing over counts as shared; the panel doesn't wait for the messenger's answer, which goes
  // to ShareManager.
  Shared();
}

void ShareNode::QQClick() {
  HOTFIX();
  auto& manager = ShareManager::Instance();
  if (shareType == ShareType::Url)
    return WithLink(Bind(this, [this, &manager] {
      manager.QQShareUrl(shareUrl, shareTitle, shareContent, thumbnail_);
      Shared();
    }));
  if (shareType == ShareType::Image) manager.QQShareImage(picture_);
  Shared();
}

void ShareNode::CopyClick() {
  HOTFIX();
  WithLink(Bind(this, [this] {
    // A text panel never waits in WithLink, since isPrintScreen_ is false there, and copies its
    // content in place of a link.
    ShareManager::Instance().CopyLink(shareType == ShareType::Text ? shareContent : shareUrl);
    Shared();
  }));
}

void ShareNode::SavePhotoClick() {
  HOTFIX();
  // Saving is not sharing: the panel stays open, and closing it afterwards still runs closeAction.
  if (saveTexture_) NativePhotosTool::Instance().SavePicture(saveTexture_);
}

void ShareNode::Shared() {
  // Set before Close, because ExitAnimationEndAction reads it when the panel has gone.
  isShared_ = true;
  Close();
}

void ShareNode::ExitAnimationEndAction() {
  if (!isShared_) closeAction();
}

// ---- The link of a screenshot

void ShareNode::WithLink(Action share) {
  // Runs the share at once for an ordinary link or text, and for a screenshot whose link is there.
  if (!isPrintScreen_ || !shareUrl.empty()) return share();
  // The buttons are locked during an upload, so a tap gets here after a failed one. The share is
  // kept and a new upload begins.
  whenLinked_ = std::move(share);
  MakeLink();
}

void ShareNode::MakeLink() {
  // Locks the buttons first, so that a second tap can't start another upload beside this one.
  SetWaiting(true);
  ShareManager::Instance().MakePrintScreenLink(picture_, Bind(this, &ShareNode::LinkMade),
                                               Bind(this, &ShareNode::LinkFailed));
}

void ShareNode::LinkMade(const std::string& link) {
  // The user may close the panel during the upload; a late link must then not set off a share.
  if (IsClosing()) return;
  shareUrl = link;
  SetWaiting(false);
  // shareUrl is set before this call because the waiting share reads it. exchange empties the
  // member first, so the share can't run again with a later link.
  std::exchange(whenLinked_, nullptr)();
}

// The next tap on a button tries again.
void ShareNode::LinkFailed() {
  if (IsClosing()) return;
  // Forgets the tap, so a later link doesn't send something by itself. shareUrl is still empty,
  // which makes WithLink upload again.
  whenLinked_ = nullptr;
  SetWaiting(false);
  TipManager::Toast(kUploadFailed);
}

void ShareNode::SetWaiting(bool isWaiting) {
  // btnSave is left out: saving needs no link and stays possible during the upload.
  for (const auto& button : {btnWechat, btnWechatRound, btnQQ, btnCopy})
    if (auto* control = button->Get<Button>()) control->SetInteractable(!isWaiting);
  // Going back to kCopyLink is right because MakeLink serves screenshots, whose type is Url; a
  // text panel with kCopyText doesn't come here.
  copyTxt->SetTextId(isWaiting ? kPreparing : kCopyLink);
}
