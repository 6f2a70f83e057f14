#include "backend/Backend.h"
#include "foundation/device/ScriptedDevice.h"
#include "net/NetWorkConfigUtils.h"
#include "net/PictureUploader.h"
#include "net/PictureUploaderNew.h"
#include "tests/net/NetTest.h"

namespace {

// Against the local back end, on one clock with it.
class ServicesTest : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    backend = std::make_unique<backend::Backend>(backend::Backend::Options{.dataFolder = folder});
    const std::string web = "http://127.0.0.1:" + std::to_string(backend->WebPort());
    for (const char* name : {"server", "statusServer"}) Settings::Set(name, web);
    Settings::Set("storage", web + "/storage");
  }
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

  std::unique_ptr<backend::Backend> backend;
};

TEST_F(ServicesTest, NoTimePassesWhileAMessageIsOnItsWay) {
  std::vector<double> times;
  MessageEventPoolManager::AddMessageListener(
      wire::SYSTEM_ERROR_S2C,
      Bind(&Stage::Lasting(), [&](const wire::Msg_S2C&) { times.push_back(Clock::RealTime()); }));
  ASSERT_TRUE(Connect(backend->SocketPort()));
  for (size_t i = 1; i <= 200; ++i) {
    Ask(1);  // refused, since nobody is signed in
    Stage::Frame(0.001);
    ASSERT_EQ(times.size(), i);
  }
  backend->Misbehave({.what = backend::Trouble::Late, .at = "RANK_LIST_C2S", .seconds = 3});
  const double asked = Clock::RealTime();
  Ask(1);
  Run(4);
  ASSERT_EQ(times.size(), 201u);
  EXPECT_NEAR(times.back() - asked, 3, 0.11);
}

TEST_F(ServicesTest, ServerStatus) {
  const auto ask = [] {
    std::string told;
    NetWorkConfigUtils::CheckServerStatus(
        Bind(&Stage::Lasting(), [&](bool maintained) { told += maintained ? "closed" : "open"; }),
        Bind(&Stage::Lasting(), [&] { told += "failed"; }));
    Run(1);
    return told;
  };
  EXPECT_EQ(ask(), "open");
  backend->SetMaintenance("Soon");
  EXPECT_EQ(ask(), "closed");
  backend->Misbehave({.what = backend::Trouble::Damaged, .at = "server/status"});
  EXPECT_EQ(ask(), "failed");
  Settings::Set("packagedFolder", folder + "/other");
  Settings::Set("channel", "TestOnline");
  EXPECT_EQ(ask(), "open");
  Web::SetNetwork(false);
  EXPECT_EQ(ask(), "failed");
}

TEST_F(ServicesTest, AFeedbackSlotTellsOfItsFirstPhoto) {
  auto& slot = MakeSlot<PictureUploader>();
  std::string told;
  slot.uploadPicture.Add(&slot, [&] { told += "photo "; });
  slot.deletePicture.Add(&slot, [&] { told += "deleted "; });
  const std::string path = Photo();
  for (const std::string& each : {std::string(), path, path}) {
    ScriptedDevice::Use().photo = each;
    slot.AddPicClick();
    Run(0.2);
  }
  EXPECT_EQ(slot.LoadTexture.Width(), 40);
  EXPECT_TRUE(slot.PicContent->IsActive());
  slot.DelPicClick();
  EXPECT_EQ(told, "photo deleted ");
}

TEST_F(ServicesTest, AGalleryPhotoOutlivesItsPanel) {
  int added = 0;
  const auto asked = [&] {
    return backend->TimesAsked(std::to_string(wire::ADD_GALLERY_IMAGE_C2S));
  };
  ASSERT_TRUE(Connect(backend->SocketPort()));
  auto& slot = MakeSlot<PictureUploaderNew>();
  slot.ProcessNewAvatarLocalPath(Photo());
  Run(0.1);
  EXPECT_TRUE(slot.isHaveTexture);
  slot.Host().Destroy();
  Run(2);
  EXPECT_EQ(asked(), ++added);

  // Taken back while it is being uploaded.
  auto& undone = MakeSlot<PictureUploaderNew>();
  undone.ProcessNewAvatarLocalPath(Photo());
  Run(0.1);
  undone.DelPicClick();
  Run(2);
  EXPECT_EQ(asked(), added);
  EXPECT_FALSE(undone.isHaveTexture);

  CloseTip();
  backend->Misbehave({.what = backend::Trouble::Error, .at = "storage", .times = 0, .code = 500});
  undone.ProcessNewAvatarLocalPath(Photo());
  Run(60);
  EXPECT_FALSE(undone.isHaveTexture);
  EXPECT_FALSE(undone.PicContent->IsActive());
  EXPECT_EQ(CloseTip(), "900400002");
  EXPECT_EQ(asked(), added);
}

}  // namespace
