#pragma once
#include <memory>
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"

namespace wire {
class CommonResult_S2C;
class GalleryImage;
}  // namespace wire

enum class PictureUploaderType { PersionalData = 0, DailyTopic = 1, DailyAnswer = 2 };

// A picture slot that uploads at once. In the personal gallery the photo is then added to the
// gallery on the server, also when the panel has closed meanwhile; in the daily topic's form the
// slot keeps the address for the form.
class PictureUploaderNew : public Component {
  COMPONENT(PictureUploaderNew, Component)
 public:
  PictureUploaderNew();
  ~PictureUploaderNew() override;

  Ref<SceneObject> BtnAddPic, BtnDelPic;
  Ref<Image> PicContent;
  Optional<SceneObject> VerifyObj;  // "under review"
  // The stored picture that is shown; none while the server doesn't know it.
  std::unique_ptr<wire::GalleryImage> gallery;
  int Id = 0;
  bool isHaveTexture = false;
  PictureUploaderType pictureUploaderType = PictureUploaderType::PersionalData;
  // The picture's address, for the form.
  std::string thisUrl;
  // It has a picture, but no address yet.
  bool IsUploading() const { return isHaveTexture && thisUrl.empty(); }
  // A picture of the form was uploaded (true) or taken out (false).
  Event<PictureUploaderNew&, bool> pictureChanged;
  // Nobody has said whether the gallery now has this picture, or has lost it.
  Action unanswered;

  void OnStart() override;
  void Init(bool isLoading);
  void AddPicClick();
  void DelPicClick();
  void DeletePhoto();
  void ProcessNewAvatarLocalPath(const std::string& path);
  void Clear();
  void SetData(const wire::GalleryImage& img, SpriteRef spr);
  void SetData(const wire::GalleryImage& img);
  // Nothing but the picture, which may come long after its photo.
  void SetPicture(const SpriteRef& spr);

 private:
  void Show(const Picture& photo);
  void SetShown(bool isShown);
  void UploadPhoto2Server(const Picture& photo);
  void UploadJPGSuccess(const std::string& url);
  void OnUploadFailed();
  void NotChanged(const wire::CommonResult_S2C* refusal);

  // Set when the user takes back what is still being uploaded.
  std::shared_ptr<bool> isTakenBack_;
};
