/*
 * Follows a head photo from the gallery to the user's profile. Pick goes through the menu and only
 * shows the photo; Save starts the upload to storage, after which a RESET_USER_INFO request makes
 * it the user's face. The tests break this path at its steps with a slow or failing storage, a
 * refused request, another pick or another user. PhotoPickTools and LoginSession are shared state,
 * so a picked photo and a user id last from one step to the next.
 */
#include "share/PhotoPickMenuNode.h"
#include "share/PhotoPickTools.h"
#include "tests/share/ShareTest.h"

namespace {

class PhotoPickTest : public ShareTest {
 protected:
  void SetUp() override {
    ShareTest::SetUp();
    // Notes the size of each head that is shown, so one string tells how many there were and how
    // they were cut.
    PhotoPickTools::headPicked.Add(&Stage::Lasting(), [this](const SpriteRef& head) {
      shown += MiscUtils::Format("{0}x{1} ", head->width, head->height);
    });
  }
  // Through the menu; the empty name when the user turns back.
  void Pick(const std::string& photo) {
    // The scripted gallery hands out this path, so it is set before the button is tapped.
    device->photo = photo;
    NodeManager::OpenFloatNode<PhotoPickMenuNode>();
    Pass(0.3);
    Tap("galleryBtn");
    Pass(0.5);
    EXPECT_FALSE(NodeManager::GetNode<PhotoPickMenuNode>());
  }
  // Taller than wide by 30, and named after its width: Photo(40) is 40 by 70 and must be shown as
  // 40 by 40.
  std::string Photo(int width) {
    const std::string path = folder + "/" + std::to_string(width) + ".png";
    EXPECT_TRUE(Picture(width, width + 30).Save(path));
    return path;
  }
  // A short time returns while the upload is still under way, and 0 lets no time pass at all.
  static void Save(double seconds = 2) {
    PhotoPickTools::Instance().UploadAndModifyAvatar();
    Pass(seconds);
  }
  // Counts since the beginning of the test, so the expected numbers are running totals.
  int Sent() const { return Asked(wire::RESET_USER_INFO_C2S); }

  std::string shown;
};

TEST_F(PhotoPickTest, OnlyWhatWasPickedAndSavedIsSent) {
  Pick("");
  Save();
  // Nothing shown and nothing sent read "0" together; a picture or a request would change the
  // text.
  EXPECT_EQ(shown + std::to_string(Sent()), "0");

  Files::Write(folder + "/text.png", "no picture");
  Pick(folder + "/text.png");
  EXPECT_EQ(Tip({"900700113"}), "900700113");

  Pick(Photo(40));
  Pick("");  // the first one stays
  // Two saves with no time between them must end in one request.
  Save(0);
  Save();
  EXPECT_EQ(shown, "40x40 ") << "the middle of a tall photo";
  EXPECT_EQ(Sent(), 1);
  // Nothing was picked since the last upload, so this save has nothing to send.
  Save();
  EXPECT_EQ(Sent(), 1);

  Pick(Photo(50));
  PhotoPickTools::Instance().CancelModifyHead();
  Save();
  EXPECT_EQ(Sent(), 1);
}

TEST_F(PhotoPickTest, AFailedUploadIsToldAndKept) {
  StorageFails();
  Pick(Photo(40));
  Save(1);
  EXPECT_EQ(Tip({"900400002"}), "900400002");
  EXPECT_EQ(Sent(), 0);
  server->Behave();
  // No new pick is made: the photo from the failed upload is still there and goes out now.
  Save();
  EXPECT_EQ(Sent(), 1);

  Pass(5);
  Pick(Photo(50));
  // Here the storage takes the file and the request that follows is refused, which the user is
  // told in the same words.
  server->Misbehave(
      {.what = backend::Trouble::Refuse, .at = "RESET_USER_INFO_C2S", .code = wire::ERROR_PARAM});
  Save(1);
  EXPECT_EQ(Tip({"900400002"}), "900400002") << "it is stored, but not the user's face";
}

// The first upload ends while the second photo is already picked. It must send only its own photo
// and leave the other one waiting, so the count is 1 until the next save.
TEST_F(PhotoPickTest, APictureThatIsPickedDuringAnUploadWaitsForItsOwnSave) {
  Pick(Photo(40));
  server->Misbehave({.what = backend::Trouble::Late, .at = "storage", .seconds = 3});
  Save(1);
  Pick(Photo(50));
  Pass(5);
  EXPECT_EQ(Sent(), 1);
  Save();
  EXPECT_EQ(Sent(), 2);
}

TEST_F(PhotoPickTest, AFaceBelongsToWhoHasPickedIt) {
  int sent = 0;
  // Who is there when it has been uploaded, and a moment later.
  for (const auto& [then, later, isSent] : std::vector<std::tuple<std::string, std::string, bool>>{
           {"1", "1", true}, {"2", "2", false}, {"", "2", false}, {"", "1", true}}) {
    LoginSession::userId = "1";
    Pick(Photo(40));
    server->Misbehave({.what = backend::Trouble::Late, .at = "storage", .seconds = 3});
    Save(1);
    LoginSession::userId = then;
    Pass(4);
    LoginSession::userId = later;
    Save();  // whoever it is changes something else
    // Adds 0 or 1 to the total, so the four rounds expect 1, 1, 1 and 2.
    EXPECT_EQ(Sent(), sent += isSent) << then << " " << later;
  }
  // The id is static and would otherwise sign in the next test.
  LoginSession::userId.clear();
}

// Line and storage are both down when the photo is saved. Once they are back the face still waits
// for a user id, and then goes out without another save.
TEST_F(PhotoPickTest, AFaceWaitsForWhoWasSignedOutByALostLine) {
  LoginSession::userId = "1";
  Pick(Photo(40));
  SocketClient::Instance().DestroySocket();
  StorageFails();
  Save();
  LoginSession::userId.clear();
  Pass(20);
  server->Behave();
  Connect();
  Pass(1);
  EXPECT_EQ(Sent(), 0) << "nobody knows yet who it is";
  LoginSession::userId = "1";
  Pass(2);
  EXPECT_EQ(Sent(), 1);
  LoginSession::userId.clear();
}

}  // namespace
