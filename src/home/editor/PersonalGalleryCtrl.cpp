/*
 * Keeps the row of photo slots in step with the server's list. photos_ maps image ids to slots,
 * and next_ is the slot that isn't a photo yet. Each reply, to a request for the list, an upload
 * or a deletion, changes these two and then lets IfRestNewLoader decide whether an empty slot is
 * due.
 */
#include "home/editor/PersonalGalleryCtrl.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "foundation/ConstantUtils.h"
#include "foundation/MiscUtils.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "ui/TipManager.h"

EXPOSE(PersonalGalleryCtrl, GalleryParent, PrefPictureLoader, Compare, LoadAllPhotos,
       UploadImageResult, DeleteImageResult)

void PersonalGalleryCtrl::OnStart() {
  PrefPictureLoader->SetActive(false);
  Listen<wire::RequestGallery_S2C>(this, &PersonalGalleryCtrl::LoadAllPhotos);
  Listen<wire::AddGalleryImage_S2C>(this, &PersonalGalleryCtrl::UploadImageResult);
  Listen<wire::DeleteGalleryImage_S2C>(this, &PersonalGalleryCtrl::DeleteImageResult);
  // Nothing is left to do afterwards, as LoadAllPhotos gets the reply as a listener.
  AskForGallery([] {});
}

// Its listener hears the answer first.
template <class F>
void PersonalGalleryCtrl::AskForGallery(F then) {
  wire::RequestGallery_C2S request;
  request.set_user_id(UserInfoModel::Instance().userId);
  Request<wire::RequestGallery_S2C>(this, request, then, UntilAnswered());
}

// A photo that was added all the same has got a slot of its own by then.
void PersonalGalleryCtrl::Compare() {
  HOTFIX();
  AskForGallery([this] {
    // By now LoadAllPhotos has run, so next_ can be emptied whether or not the upload got through.
    if (next_) next_->Clear();
  });
}

PictureUploaderNew& PersonalGalleryCtrl::MakeSlot() {
  SceneObject* object = PrefPictureLoader->Host().Clone(GalleryParent.Get());
  // OnStart has switched the pattern off, but a slot must be seen.
  object->SetActive(true);
  auto& slot = *object->Get<PictureUploaderNew>();
  slot.unanswered = Bind(this, &PersonalGalleryCtrl::Compare);
  return slot;
}

void PersonalGalleryCtrl::LoadAllPhotos(const wire::RequestGallery_S2C& reply) {
  HOTFIX(reply);
  // The profile page asks for other users' galleries with the same message.
  if (reply.user_id() != UserInfoModel::Instance().userId) return;
  // Slots that are still valid keep their pictures. With 3, 5 and 8 on show and a reply of 5, 8
  // and 9, slot 3 is destroyed, 9 gets a new one, and the others aren't touched.
  std::erase_if(photos_, [&](const auto& photo) {
    const auto& images = reply.images();
    const bool isThere = std::ranges::count(images, photo.first, &wire::GalleryImage::image_id);
    if (!isThere) photo.second->Host().Destroy();
    return !isThere;
  });
  for (const wire::GalleryImage& image : reply.images()) {
    if (photos_.contains(image.image_id())) continue;
    PictureUploaderNew& slot = MakeSlot();
    photos_[image.image_id()] = &slot;
    slot.SetData(image);
    Load(image, slot);
  }
  IfRestNewLoader();
}

void PersonalGalleryCtrl::Load(const wire::GalleryImage& image, PictureUploaderNew& slot) {
  const auto show = [&slot](const SpriteRef& picture) {
    if (picture) slot.SetPicture(picture);
  };
  (void)slot.Start(MiscUtils::DownloadImage(image.url() + ConstantUtils::AliyunImagePreviewPattern,
                                            Bind(&slot, show)));
}

void PersonalGalleryCtrl::IfRestNewLoader() {
  // Photos may just have been added behind the empty slot, so it is moved to the end again.
  if (next_) return next_->Host().SetLast();
  // With five photos a sixth, empty slot is made; with six there is none until one is deleted.
  if (photos_.size() >= MaxPhotoCount) return;
  next_ = &MakeSlot();
  next_->Init(false);
}

void PersonalGalleryCtrl::UploadImageResult(const wire::AddGalleryImage_S2C& reply) {
  HOTFIX(reply);
  if (!reply.result()) {
    ServerErrors::Show(reply.code());
    if (next_) next_->Clear();
    return;
  }
  TipManager::Toast("350100160");
  if (next_ && !reply.images().empty()) {
    next_->SetData(reply.images(0));
    photos_[reply.images(0).image_id()] = next_;
    // The slot now belongs to photos_. Unless next_ is let go, IfRestNewLoader would move the new
    // photo to the end and make no empty slot.
    next_ = nullptr;
  }
  IfRestNewLoader();
}

void PersonalGalleryCtrl::DeleteImageResult(const wire::DeleteGalleryImage_S2C& reply) {
  HOTFIX(reply);
  const auto found = photos_.find(reply.image_id());
  if (found == photos_.end()) return;
  PictureUploaderNew& slot = *found->second;
  if (!reply.result()) {
    ServerErrors::Show(reply.code());
    // Refused, so the slot shows its photo again. It is given a copy, so that the argument doesn't
    // refer to the slot's own gallery while SetData runs.
    return slot.SetData(wire::GalleryImage(*slot.gallery));
  }
  // Destroyed before the erase, which takes away the map's reference to it.
  slot.Host().Destroy();
  photos_.erase(found);
  IfRestNewLoader();
}
