#pragma once
#include <memory>
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "ui/Pending.h"

// The user's new head picture on its way: picked, shown in the profile editor, and uploaded once
// the user saves. It goes on when the editor has closed meanwhile.
class PhotoPickTools : public Component {
  COMPONENT(PhotoPickTools, Component)
 public:
  MANAGER(PhotoPickTools)

  // A picture was picked: the profile editor shows it and has something to save.
  static Event<const SpriteRef&> headPicked;

  void CameraBtnClick();
  void GalleryBtnClick();
  void ProcessNewAvatarLocalPath(std::string path);
  // When the user saves. Nothing without a picture that waits; after a failure it still does. Who
  // is signed out by a lost line has it uploaded when they are back.
  void UploadAndModifyAvatar() { SendMessageUpdateHeadUrl(); }
  void SendMessageUpdateHeadUrl();
  // One is on its way; the user hears when it is there.
  bool IsSaving() const { return !saving_.IsOver(); }
  // When the user turns back: nothing more is sent.
  void CancelModifyHead();

  void OnWake() override;

 private:
  Routine Upload(std::shared_ptr<const Picture> head);
  void UploadJpgResult(const std::string& url);

  std::shared_ptr<const Picture> headTexture_, uploading_;
  Pending saving_, sending_;
  std::string pickedBy_;  // the user's id
};
