/*
 * Brings pictures in from album or camera and saves them out, each after a check of the
 * permissions. Both ways in store the receiver in `SetHeadAct` and end in `GetTakeImagePath`,
 * which passes the path on. Saving parks the picture in `tmpTexture_` until the permission is
 * there, then writes it in a job.
 */
#include "foundation/device/NativePhotosTool.h"

#include "engine/services/Jobs.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Notice.h"
#include "foundation/device/NativePermissionTool.h"

EXPOSE(NativePhotosTool, Instance, SetHeadAct, PickSystemPhoto, PickSystemHolePhoto,
       OpenSystemCamera, IsHaveCamera, GetTakeImagePath, SavePicture)

void NativePhotosTool::Pick(bool isWhole, PathAction act) {
  if (!NativePermissionTool::Instance().RequestPermission(PermissionCode::WRITE_EXTERNAL_STORAGE))
    return;
  // Set only once the permission is there, so a refused try leaves the earlier receiver in place.
  SetHeadAct = std::move(act);
  if (!Device::Current().PickPhoto(isWhole, Bind(this, &NativePhotosTool::GetTakeImagePath)))
    Notice::Tip("900100102");
}

void NativePhotosTool::OpenSystemCamera(PathAction act) {
  if (!IsHaveCamera()) return Notice::Tip("设备没有配置摄像头，无法拍摄照片");
  if (!NativePermissionTool::Instance().RequestPermission(
          {PermissionCode::CAMERA, PermissionCode::WRITE_EXTERNAL_STORAGE}))
    return;
  SetHeadAct = std::move(act);
  Device::Current().TakePhoto(Bind(this, &NativePhotosTool::GetTakeImagePath));
}

void NativePhotosTool::GetTakeImagePath(const std::string& imagePath) {
  LogUtils::Log("Photo GetTakeImagePath,imagePath is " + imagePath, true);
  // An empty path means that no picture was chosen.
  if (!imagePath.empty()) SetHeadAct(imagePath);
}

void NativePhotosTool::SavePicture(Picture texture) {
  // Kept in a member because the permission may be given long after this call.
  tmpTexture_ = std::move(texture);
  if (NativePermissionTool::Instance().RequestPermission(
          PermissionCode::WRITE_EXTERNAL_STORAGE, Bind(this, &NativePhotosTool::SaveTexture)))
    SaveTexture();
}

void NativePhotosTool::SaveTexture() {
  const std::string folder = Device::Current().PictureFolder();
  if (!tmpTexture_ || folder.empty()) return Notice::Tip("150500310");
  Jobs::Run([picture = std::move(tmpTexture_), path = folder + "/" + MiscUtils::NewFileName() +
                                                      ".jpg"] { return picture.Save(path); },
            [](bool isSaved) { Notice::Tip(isSaved ? "150500300" : "150500310"); });
  // A moved-from picture need not be empty; this makes sure a second call finds nothing to save.
  tmpTexture_ = {};
}
