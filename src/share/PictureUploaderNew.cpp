#include "share/PictureUploaderNew.h"

#include "engine/services/Jobs.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/NativePhotosTool.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/protocol/accounts.pb.h"
#include "share/PhotoFile.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(PictureUploaderNew, BtnAddPic, BtnDelPic, PicContent, VerifyObj, Id, isHaveTexture,
       pictureUploaderType, thisUrl, Init, AddPicClick, DelPicClick, DeletePhoto,
       ProcessNewAvatarLocalPath, Clear, pictureChanged, Show, UploadPhoto2Server, UploadJPGSuccess,
       OnUploadFailed, NotChanged, SetPicture, (SetData, const wire::GalleryImage&),
       (SetData, const wire::GalleryImage&, SpriteRef))

PictureUploaderNew::PictureUploaderNew() = default;
PictureUploaderNew::~PictureUploaderNew() = default;

void PictureUploaderNew::OnStart() {
  HOTFIX();
  PointerListener::Get(BtnAddPic)->onClick.Add(this, &PictureUploaderNew::AddPicClick);
  PointerListener::Get(BtnDelPic)->onClick.Add(this, &PictureUploaderNew::DelPicClick);
}

void PictureUploaderNew::Init(bool isLoading) {
  HOTFIX(isLoading);
  PicContent->SetActive(isLoading);
}

void PictureUploaderNew::SetShown(bool isShown) {
  PicContent->SetActive(isShown);
  BtnDelPic->SetActive(isShown);
  const bool isInReview = gallery && gallery->review_status() == wire::IMAGE_REVIEW_WAITING;
  if (VerifyObj) VerifyObj->SetActive(isShown && isInReview);
}

void PictureUploaderNew::AddPicClick() {
  HOTFIX();
  if (!isHaveTexture)
    NativePhotosTool::Instance().PickSystemHolePhoto(
        Bind(this, &PictureUploaderNew::ProcessNewAvatarLocalPath));
}

void PictureUploaderNew::ProcessNewAvatarLocalPath(const std::string& path) {
  HOTFIX(path);
  LoadPhoto(path, Bind(this, &PictureUploaderNew::Show));
}

void PictureUploaderNew::Show(const Picture& photo) {
  HOTFIX(photo);
  if (!photo) return TipManager::Toast("900700113");
  if (isHaveTexture) return;  // two picks at once
  SetPicture(MiscUtils::TextureToSprite(photo));
  SetShown(true);
  isHaveTexture = true;
  UploadPhoto2Server(photo);
}

void PictureUploaderNew::UploadPhoto2Server(const Picture& photo) {
  HOTFIX(photo);
  isTakenBack_ = std::make_shared<bool>(false);
  const Callback<const std::string&> stored =
      Bind(this, [this, isTakenBack = isTakenBack_](const std::string& url) {
        if (!*isTakenBack) UploadJPGSuccess(url);
      });
  const Action failed = Bind(this, [this, isTakenBack = isTakenBack_] {
    if (!*isTakenBack) OnUploadFailed();
  });
  // The slot may be gone by then, and the photo belongs in the gallery all the same.
  SceneObject* lasting = &Stage::Lasting();
  const Callback<const wire::CommonResult_S2C*> notAdded =
      Bind(this, &PictureUploaderNew::NotChanged);
  const auto done = [stored, lasting, notAdded, isTakenBack = isTakenBack_,
                     isForGallery = pictureUploaderType ==
                                    PictureUploaderType::PersionalData](const std::string& url) {
    if (isForGallery && !*isTakenBack) {
      wire::AddGalleryImage_C2S request;
      request.add_img_urls(url);
      LoadingPnl::WaitFor(Request<wire::AddGalleryImage_S2C>(
          lasting, request, [] {},
          [notAdded](const wire::CommonResult_S2C* refusal) { notAdded(refusal); }));
    }
    stored(url);
  };
  Jobs::Run([photo] { return photo.EncodeJpeg(); },
            [=](std::string bytes) {
              RuntimeTool::UploadFileToOSS(std::move(bytes), UploadFileType::User_Photo,
                                           Bind(lasting, done), failed);
            });
}

void PictureUploaderNew::UploadJPGSuccess(const std::string& url) {
  HOTFIX(url);
  if (pictureUploaderType == PictureUploaderType::PersionalData) return;
  thisUrl = url;
  pictureChanged(*this, true);
}

void PictureUploaderNew::OnUploadFailed() {
  HOTFIX();
  Clear();
  TipManager::Toast("900400002");
}

void PictureUploaderNew::DelPicClick() {
  HOTFIX();
  SetShown(false);
  DeletePhoto();
}

void PictureUploaderNew::DeletePhoto() {
  HOTFIX();
  if (pictureUploaderType != PictureUploaderType::PersionalData || !gallery) return Clear();
  wire::DeleteGalleryImage_C2S request;
  request.set_image_id(gallery->image_id());
  LoadingPnl::WaitFor(
      Request<wire::DeleteGalleryImage_S2C>(this, request, [] {}, &PictureUploaderNew::NotChanged));
}

// The gallery itself hears what was done.
void PictureUploaderNew::NotChanged(const wire::CommonResult_S2C* refusal) {
  HOTFIX(refusal);
  ServerErrors::Tell(refusal);
  if (gallery)
    SetShown(true);
  else if (refusal)
    Clear();
  if (!refusal) unanswered();
}

void PictureUploaderNew::Clear() {
  HOTFIX();
  if (isTakenBack_) *isTakenBack_ = true;
  thisUrl.clear();
  gallery = nullptr;
  isHaveTexture = false;
  SetShown(false);
  if (pictureUploaderType != PictureUploaderType::PersionalData) pictureChanged(*this, false);
}

void PictureUploaderNew::SetData(const wire::GalleryImage& img, SpriteRef spr) {
  HOTFIX(img, spr);
  SetPicture(spr);
  SetData(img);
}

void PictureUploaderNew::SetPicture(const SpriteRef& spr) {
  HOTFIX(spr);
  UIUtils::ShowCropped(*PicContent, spr);
}

void PictureUploaderNew::SetData(const wire::GalleryImage& img) {
  HOTFIX(img);
  gallery = std::make_unique<wire::GalleryImage>(img);
  SetShown(true);
  isHaveTexture = true;
}
