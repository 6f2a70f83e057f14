#include "share/PictureUploader.h"

#include "foundation/MiscUtils.h"
#include "foundation/device/NativePhotosTool.h"
#include "share/PhotoFile.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(PictureUploader, BtnAddPic, BtnDelPic, PicContent, isChangeTexture, AddPicClick, DelPicClick,
       ProcessNewAvatarLocalPath, Clear, Freeze, LoadTexture, uploadPicture, deletePicture, Show)

void PictureUploader::OnStart() {
  HOTFIX();
  PointerListener::Get(BtnAddPic)->onClick.Add(this, &PictureUploader::AddPicClick);
  PointerListener::Get(BtnDelPic)->onClick.Add(this, &PictureUploader::DelPicClick);
}

void PictureUploader::SetShown(bool isShown) {
  PicContent->SetActive(isShown);
  BtnDelPic->SetActive(isShown);
}

void PictureUploader::AddPicClick() {
  HOTFIX();
  NativePhotosTool::Instance().PickSystemHolePhoto(
      Bind(this, &PictureUploader::ProcessNewAvatarLocalPath));
}

void PictureUploader::ProcessNewAvatarLocalPath(const std::string& path) {
  HOTFIX(path);
  LoadPhoto(path, Bind(this, &PictureUploader::Show));
}

void PictureUploader::Show(const Picture& photo) {
  HOTFIX(photo);
  if (!photo) return TipManager::Toast("900700113");
  LoadTexture = photo;
  UIUtils::ShowCropped(*PicContent, MiscUtils::TextureToSprite(photo));
  SetShown(true);
  if (!std::exchange(isChangeTexture, true)) uploadPicture();
}

void PictureUploader::DelPicClick() {
  HOTFIX();
  SetShown(false);
  deletePicture();
}

void PictureUploader::Clear() {
  HOTFIX();
  SetShown(false);
  LoadTexture = {};
  isChangeTexture = false;
}

void PictureUploader::Freeze(bool isFreeze) {
  HOTFIX(isFreeze);
  BtnDelPic->SetActive(!isFreeze);
  BtnAddPic->SetTakesTouches(!isFreeze);
}
