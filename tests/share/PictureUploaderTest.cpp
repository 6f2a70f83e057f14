/*
 * Checks the photo slots of the feedback page and of the gallery, which show a picked photo,
 * delete it and report it. The slots are put together by hand from bare scene objects. A feedback
 * slot tells its page through events, while a gallery slot uploads the photo itself and then asks
 * the server to add it, so its tests count those requests. Timing matters there: Run(0.1) stops
 * while the upload is under way, and Pass lets it finish.
 */
#include "net/protocol/accounts.pb.h"
#include "share/PictureUploader.h"
#include "share/PictureUploaderNew.h"
#include "tests/share/ShareTest.h"

namespace {

class PictureUploaderTest : public ShareTest {
 protected:
  // Gives a slot the children its code reaches for. PicContent begins hidden, so finding it active
  // later means that the slot has shown a photo. VerifyObj is left to the test that needs it.
  template <class Slot>
  static Slot& MakeSlot() {
    auto* slot = SceneObject::Create("Slot", &Stage::Pages())->template Add<Slot>();
    slot->BtnAddPic = SceneObject::Create("BtnAddPic", &slot->Host());
    slot->BtnDelPic = SceneObject::Create("BtnDelPic", &slot->Host());
    slot->PicContent = SceneObject::Create("PicContent", &slot->Host())->template Add<Image>();
    slot->PicContent->SetActive(false);
    return *slot;
  }
  std::string Photo() {
    const std::string path = folder + "/photo.png";
    EXPECT_TRUE(Picture(40, 30).Save(path));
    return path;
  }
};

TEST_F(PictureUploaderTest, AFeedbackSlotTellsOfItsFirstPhoto) {
  auto& slot = MakeSlot<PictureUploader>();
  std::string told;
  slot.uploadPicture.Add(&slot, [&] { told += "photo "; });
  slot.deletePicture.Add(&slot, [&] { told += "deleted "; });
  const std::string path = Photo();
  // First the user turns back, then picks the same photo twice. Only the first photo is told of,
  // so "photo" stands once in the result.
  for (const std::string& each : {std::string(), path, path}) {
    device->photo = each;
    slot.AddPicClick();
    Pass(0.2);
  }
  EXPECT_EQ(slot.LoadTexture.Width(), 40);
  EXPECT_TRUE(slot.PicContent->IsActive());
  slot.DelPicClick();
  EXPECT_EQ(told, "photo deleted ");
}

// The slot is emptied at once, before the server has agreed. When no answer has come after ten
// seconds, the photo counts as still there and its review mark returns.
TEST_F(PictureUploaderTest, ADeletedPhotoLeavesNothingToBeSeenUntilItIsKnownToStay) {
  auto& slot = MakeSlot<PictureUploaderNew>();
  slot.VerifyObj = SceneObject::Create("VerifyObj", &slot.Host());
  wire::GalleryImage photo;
  photo.set_review_status(wire::IMAGE_REVIEW_WAITING);
  slot.SetData(photo);
  EXPECT_TRUE(slot.VerifyObj->IsActive());
  slot.DelPicClick();
  EXPECT_FALSE(slot.VerifyObj->IsActive());
  Pass(10.5);
  EXPECT_TRUE(slot.VerifyObj->IsActive());
}

TEST_F(PictureUploaderTest, AGalleryPhotoOutlivesItsPanel) {
  int added = 0;
  const auto asked = [&] { return Asked(wire::ADD_GALLERY_IMAGE_C2S); };
  auto& slot = MakeSlot<PictureUploaderNew>();
  slot.ProcessNewAvatarLocalPath(Photo());
  Run(0.1);  // a single frame
  EXPECT_TRUE(slot.isHaveTexture);
  slot.Host().Destroy();
  Pass(2);
  // The upload goes on without the slot that started it and still ends in a request. From here on
  // added is 1, and the checks below expect no further one.
  EXPECT_EQ(asked(), ++added);

  // Taken back while it is being uploaded.
  auto& undone = MakeSlot<PictureUploaderNew>();
  undone.ProcessNewAvatarLocalPath(Photo());
  Run(0.1);
  // The deletion comes before the upload ends, so the photo must not be added afterwards.
  undone.DelPicClick();
  Pass(2);
  EXPECT_EQ(asked(), added);
  EXPECT_FALSE(undone.isHaveTexture);

  // The slot from which a photo was just taken back is used again. A failed upload must empty it,
  // tell the user and send no request.
  StorageFails();
  undone.ProcessNewAvatarLocalPath(Photo());
  Pass(1);
  EXPECT_FALSE(undone.isHaveTexture);
  EXPECT_FALSE(undone.PicContent->IsActive());
  EXPECT_EQ(Tip({"900400002"}), "900400002");
  EXPECT_EQ(asked(), added);
}

}  // namespace
