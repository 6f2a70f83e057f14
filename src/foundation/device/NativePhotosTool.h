#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "foundation/device/Device.h"

using PathAction = Callback<std::string>;

// Pictures from the user's album or camera, and into it. Where the user has still to allow it, they
// are asked, and the next try goes on. A receiver gets the path of a file; it hears nothing when
// the user turns back.
class NativePhotosTool : public Component {
  COMPONENT(NativePhotosTool, Component)
 public:
  MANAGER(NativePhotosTool)

  // Of two requests the later one's receiver gets the picture.
  PathAction SetHeadAct;

  // The part that makes a head picture.
  void PickSystemPhoto(PathAction act) { Pick(false, std::move(act)); }
  // The whole picture.
  void PickSystemHolePhoto(PathAction act) { Pick(true, std::move(act)); }
  void OpenSystemCamera(PathAction act);
  bool IsHaveCamera() const { return Device::Current().HasCamera(); }
  void GetTakeImagePath(const std::string& imagePath);
  // Into the user's pictures; a toast tells how it went.
  void SavePicture(Picture texture);

 private:
  void Pick(bool isWhole, PathAction act);
  void SaveTexture();

  Picture tmpTexture_;
};
