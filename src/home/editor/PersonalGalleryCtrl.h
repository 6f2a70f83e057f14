#pragma once
#include <map>

#include "net/protocol/accounts.pb.h"
#include "share/PictureUploaderNew.h"

// The user's photos, at most six, with an empty slot for the next one. A deleted or added photo is
// there until the server has agreed, and back when it refuses.
class PersonalGalleryCtrl : public Component {
  COMPONENT(PersonalGalleryCtrl, Component)
 public:
  static constexpr size_t MaxPhotoCount = 6;

  Ref<SceneObject> GalleryParent;
  // The pattern of all slots.
  Ref<PictureUploaderNew> PrefPictureLoader;

  void OnStart() override;

 private:
  template <class F>
  void AskForGallery(F then);
  void Compare();
  void LoadAllPhotos(const wire::RequestGallery_S2C& reply);
  PictureUploaderNew& MakeSlot();
  void Load(const wire::GalleryImage& image, PictureUploaderNew& slot);
  void IfRestNewLoader();
  void UploadImageResult(const wire::AddGalleryImage_S2C& reply);
  void DeleteImageResult(const wire::DeleteGalleryImage_S2C& reply);

  std::map<int, Ref<PictureUploaderNew>> photos_;  // by their numbers
  Ref<PictureUploaderNew> next_;                   // the empty one, or what is being added
};
