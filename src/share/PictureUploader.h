#pragma once
#include "engine/Engine.h"
#include "engine/draw/Picture.h"

// A picture slot of the feedback form: shows the photo that the user picks and keeps it for the
// form, which uploads the pictures itself when it is sent.
class PictureUploader : public Component {
  COMPONENT(PictureUploader, Component)
 public:
  Ref<SceneObject> BtnAddPic, BtnDelPic;
  Ref<Image> PicContent;
  Picture LoadTexture;
  // A photo was picked since the last `Clear`.
  bool isChangeTexture = false;
  // The first photo was picked into the slot; the user has deleted it.
  Event<> uploadPicture, deletePicture;

  void OnStart() override;
  void AddPicClick();
  void DelPicClick();
  void ProcessNewAvatarLocalPath(const std::string& path);
  void Clear();
  // A frozen slot keeps its photo and takes no other.
  void Freeze(bool isFreeze);

 private:
  void Show(const Picture& photo);
  void SetShown(bool isShown);
};
