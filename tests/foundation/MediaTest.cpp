#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "tests/engine/services/TestServer.h"
#include "tests/foundation/FoundationTest.h"

namespace {

class Viewer : public Component {
  COMPONENT(Viewer, Component)
 public:
  int calls = 0;
  SpriteRef sprite;
  void Show(SpriteRef picture) {
    ++calls;
    sprite = std::move(picture);
  }
  void Ask(const std::string& url, const std::string& path = {}) {
    (void)Start(MiscUtils::DownloadImage(url, Bind(this, &Viewer::Show), path));
  }
};
EXPOSE(Viewer)

class MediaTest : public FoundationTest {};

TEST_F(MediaTest, HandsOverPicturesOrNone) {
  Picture picture(3, 2);
  TestServer server([&](const TestServer::Request& request) {
    if (request.head.starts_with("GET /picture"))
      request.Reply("200 OK", picture.EncodePng());
    else
      request.Reply("404 Not Found", picture.EncodePng());
  });
  Viewer* viewer = SceneObject::Create("viewer", &Stage::Pages())->Add<Viewer>();
  viewer->Ask(server.Url("/picture"), "heads/me.png");
  Run(1);
  ASSERT_TRUE(viewer->sprite);
  EXPECT_EQ(viewer->sprite->Size(), Vec2(3, 2));
  EXPECT_EQ(Picture::Load(GlobalVariableUtils::SpriteFolderPath() + "heads/me.png").Width(), 3);

  for (const std::string& url :
       {server.Url("/none"), std::string(), std::string("http://example.com/picture")}) {
    viewer->calls = 0;
    viewer->Ask(url);
    Run(1);
    EXPECT_EQ(viewer->calls, 1) << url;
    EXPECT_FALSE(viewer->sprite) << url;
  }
  viewer->Ask(server.Url("/picture"), "../outside.png");
  Run(1);
  EXPECT_FALSE(Files::Exists(folder + "/outside.png"));

  // The row is gone before its picture comes.
  viewer->Ask(server.Url("/picture"));
  viewer->Host().Destroy();
  Run(1);
}

TEST_F(MediaTest, FetchesAPictureAgainAfterTrouble) {
  Picture picture(3, 2);
  std::atomic<int> asked = 0;
  TestServer server([&](const TestServer::Request& request) {
    const int time = ++asked;
    request.Reply(time == 1 ? "503 Service Unavailable" : "200 OK",
                  time == 2 ? "<html>Log in</html>" : picture.EncodePng());
  });
  Viewer* viewer = SceneObject::Create("viewer", &Stage::Pages())->Add<Viewer>();
  viewer->Ask(server.Url("/picture"));
  Run(7);
  EXPECT_TRUE(viewer->sprite);
  EXPECT_EQ(viewer->calls, 1);
}

TEST_F(MediaTest, KeepsTracksOnceTheyAreWholeAndSound) {
  std::string reply = "<html>Log in</html>";
  std::atomic<int> asked = 0;
  TestServer server([&](const TestServer::Request& request) {
    ++asked;
    request.Reply("200 OK", reply);
  });
  const std::string url = server.Url("/rain.ogg"),
                    file = GlobalVariableUtils::AudioFolderPath() + "rain.ogg";
  int arrived = 0;
  const auto check = [&] {
    return MiscUtils::CheckAudio(url, "rain.ogg",
                                 Bind(&EternalGameObject::Instance(), [&] { ++arrived; }));
  };
  EXPECT_EQ(check(), url);
  EXPECT_EQ(check(), url);
  Run(3);
  EXPECT_EQ(asked, 2) << "one download with two attempts";
  EXPECT_FALSE(Files::Exists(file));

  reply = "OggS and some music";
  EXPECT_EQ(check(), url) << "a failed track can be fetched again";
  Run(3);
  EXPECT_EQ(arrived, 1);
  EXPECT_EQ(check(), file);
  EXPECT_EQ(MiscUtils::CheckAudio(url, "../rain.ogg"), url);
  Run(1);
  EXPECT_EQ(asked, 3);

  // A file lies where the folder should be.
  Files::Write(GlobalVariableUtils::AudioFolderPath() + "sea", "");
  EXPECT_EQ(MiscUtils::CheckAudio(url, "sea/waves.ogg"), url);
  Run(3);
  EXPECT_EQ(Tips(), "alert 缓存失败，请重试！ ");
}

TEST_F(MediaTest, TurnsAndSizesPictures) {
  Picture picture(3, 2);
  for (int i = 0; i < 6; ++i) picture.At(i % 3, i / 3)[0] = static_cast<uint8_t>(i * 10);
  const Picture same = MiscUtils::RotateTexture(picture, 0);
  for (int i = 0; i < 6; ++i) EXPECT_EQ(same.At(i % 3, i / 3)[0], i * 10);
  EXPECT_EQ(MiscUtils::SizeTextureBilinear(picture, {10.2f, 10}).Width(), 11);
  EXPECT_EQ(MiscUtils::ScaleTextureBilinear(picture, 1.5f).Height(), 3);
  EXPECT_FALSE(MiscUtils::TextureToSprite({}));
}

}  // namespace
