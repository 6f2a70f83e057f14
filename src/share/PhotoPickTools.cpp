#include "share/PhotoPickTools.h"

#include "engine/services/Jobs.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/NativePhotosTool.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/SocketClient.h"
#include "net/protocol/accounts.pb.h"
#include "share/PhotoFile.h"
#include "share/RuntimeTool.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(PhotoPickTools, CameraBtnClick, GalleryBtnClick, ProcessNewAvatarLocalPath,
       UploadAndModifyAvatar, SendMessageUpdateHeadUrl, CancelModifyHead, UploadJpgResult)

Event<const SpriteRef&> PhotoPickTools::headPicked;

// What the editor shows is taken for saved by whoever closes the app.
void PhotoPickTools::OnWake() {
  UIEvents::leaving.Add(this, [this](std::vector<Pending>& answers) {
    UploadAndModifyAvatar();
    answers.push_back(saving_);
  });
}

void PhotoPickTools::CameraBtnClick() {
  HOTFIX();
  NativePhotosTool::Instance().OpenSystemCamera(
      Bind(this, &PhotoPickTools::ProcessNewAvatarLocalPath));
}

void PhotoPickTools::GalleryBtnClick() {
  HOTFIX();
  NativePhotosTool::Instance().PickSystemPhoto(
      Bind(this, &PhotoPickTools::ProcessNewAvatarLocalPath));
}

void PhotoPickTools::ProcessNewAvatarLocalPath(std::string path) {
  HOTFIX(path);
  constexpr int kHeadSize = 600;
  const auto read = [this](const Picture& picture) {
    if (!picture) return TipManager::Toast("900700113");
    headTexture_ = std::make_shared<const Picture>(picture);
    pickedBy_ = LoginSession::userId;
    headPicked(MiscUtils::TextureToSprite(picture));
  };
  LoadPhoto(path, Bind(this, read), kHeadSize);
}

void PhotoPickTools::SendMessageUpdateHeadUrl() {
  HOTFIX();
  if (!headTexture_ || uploading_ == headTexture_) return;
  if (pickedBy_ != LoginSession::userId) return CancelModifyHead();
  uploading_ = headTexture_;
  StartOn(*this, Upload(headTexture_));
}

Routine PhotoPickTools::Upload(std::shared_ptr<const Picture> head) {
  while (!SocketClient::GetSocketClient() || pickedBy_ != LoginSession::userId) {
    co_await NextFrame();
    if (headTexture_ != head) co_return;
  }
  constexpr int kLongestUpload = 60;
  saving_ = Pending(this, kLongestUpload);
  const Action failed = Bind(this, [this, sent = head] {
    if (uploading_ == sent) uploading_ = nullptr;
    saving_.End();
    TipManager::Toast("900400002");
  });
  const Callback<std::string> stored = Bind(this, [this, sent = head](const std::string& url) {
    // The user may have picked another one since.
    if (headTexture_ == sent) headTexture_ = uploading_ = nullptr;
    UploadJpgResult(url);
  });
  Jobs::Run([head] { return head->EncodeJpeg(75); },
            [stored, failed](std::string bytes) {
              if (stored)
                RuntimeTool::UploadFileToOSS(std::move(bytes), UploadFileType::User_Head, stored,
                                             failed);
            });
}

void PhotoPickTools::UploadJpgResult(const std::string& url) {
  HOTFIX(url);
  wire::ResetUserInfo_C2S request;
  request.set_head_url(url);
  const auto tell = [](bool isSaved) { TipManager::Toast(isSaved ? "150500110" : "900400002"); };
  sending_.Drop();  // an older one must not come later
  // The page may be gone by now.
  sending_ = Request<wire::ResetUserInfo_S2C>(
      &Stage::Lasting(), request,
      [tell](const wire::ResetUserInfo_S2C& reply) { tell(reply.is_success()); },
      UntilAnswered([tell] { tell(false); }));
  saving_.GoOnWith(sending_);
}

void PhotoPickTools::CancelModifyHead() {
  HOTFIX();
  sending_.Drop();
  Host().Destroy();
}
