
/*
 * Plays a small film made in memory and checks which frames appear, when they do and how playing
 * ends. The player reports through its events, which the fixture gathers in seen, ends and
 * failures; the tests let time pass and then read these. The decoder is also tried alone, for the
 * grey of single frames.
 */
#include "engine/services/Services.h"
#include "engine/video/VideoPlayer.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

// 50 frames of 32 × 16, 25 a second, each lighter than the one before.
std::string Film(int frames = 50) {
  std::string film = "YUV4MPEG2 W32 H16 F25:1 Ip A1:1 C420jpeg\n";
  // A frame is 512 bytes of brightness and 256 of neutral colour. The brightness of the 50th is 20
  // + 4 * 49 = 216; beyond 59 frames it would no longer fit into a byte.
  for (int i = 0; i < frames; ++i)
    film += "FRAME\n" + std::string(32 * 16, static_cast<char>(20 + 4 * i)) +
            std::string(2 * 16 * 8, static_cast<char>(128));
  return film;
}

class VideoPlayerTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    Stage::Outside().jobs = Services::Frame;
    player = SceneObject::Create("film", &Stage::Pages())->Add<VideoPlayer>();
    player->onFrame.Add(player, [this](int64_t frame) { seen.push_back(frame); });
    player->onEnd.Add(player, [this] { ++ends; });
    player->onFailed.Add(player, [this] { ++failures; });
  }
  void TearDown() override {
    StageTest::TearDown();
    Services::Shutdown();
  }
  void Open(std::string film) {
    // The bytes travel with a shared owner, so that they can outlive this call.
    const auto owner = std::make_shared<std::string>(std::move(film));
    player->SetSource({*owner, owner}, "film");
  }

  VideoPlayer* player = nullptr;
  std::vector<int64_t> seen;
  int ends = 0, failures = 0;
};

TEST_F(VideoPlayerTest, ShowsEachFrameInItsTime) {
  Open(Film());
  Pass(0.2);
  EXPECT_EQ(seen, std::vector<int64_t>{0}) << "it stands at the beginning";
  EXPECT_EQ(player->FrameCount(), 50);
  EXPECT_NEAR(player->Length(), 2, 0.001);
  player->Play();
  Pass(1.02);
  // 1.02 s at 25 frames a second make 25.5 frames, so 0 to 25 have been shown.
  EXPECT_EQ(seen.size(), 26u);
  EXPECT_EQ(player->Frame(), 25);
  player->Pause();
  Pass(1);
  EXPECT_EQ(player->Frame(), 25);

  // While it stands still, a seek shows the frame there.
  player->Seek(10);
  Pass(0.1);
  EXPECT_EQ(player->Frame(), 10);
  player->Seek(40);
  // No time passes between the two seeks, so frame 40 must not appear.
  player->Seek(45);
  player->Play();
  Pass(0.1);
  EXPECT_GE(player->Frame(), 45);
  EXPECT_EQ(std::count(seen.begin(), seen.end(), 40), 0);
  EXPECT_EQ(ends, 0);
  Pass(0.5);
  EXPECT_EQ(player->Frame(), 49);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(player->IsPlaying());
  player->Play();
  Pass(0.2);
  EXPECT_LT(player->Frame(), 6) << "it begins anew";
  // Beyond the last frame: it lands on 49 and counts as a second end.
  player->Seek(99);
  Pass(0.5);
  EXPECT_EQ(player->Frame(), 49);
  EXPECT_EQ(ends, 2);
}

TEST_F(VideoPlayerTest, ShowsTheRightPicture) {
  const std::string bytes = Film();
  auto decoder = VideoDecoder::Open(MediaInput::Of({bytes, nullptr}));
  ASSERT_TRUE(decoder);
  for (const int frame : {0, 7, 49}) {
    decoder->Seek(frame);
    VideoFrame shown = decoder->Next();
    EXPECT_EQ(shown.index, frame);
    ASSERT_EQ(shown.picture.Width(), 32);
    // Films count their grey from 16 to 235.
    const float grey = static_cast<float>(4 + 4 * frame) * 255 / 219;
    // Frame 7 has brightness 48, and (48 - 16) * 255 / 219 is about 37.
    for (int c = 0; c < 3; ++c) EXPECT_NEAR(shown.picture.At(5, 5)[c], grey, 2);
  }
  EXPECT_FALSE(decoder->Next().picture);
}

TEST_F(VideoPlayerTest, WhatIsNoFilmFailsAtOnce) {
  for (const std::string& film :
       {std::string("no film at all"), std::string("#EXTM3U\n/etc/passwd\n"), std::string()}) {
    failures = 0;
    Open(film);
    player->Play();
    Pass(0.2);
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(player->HasSource());
  }
  // Cut in the middle: what is there is shown.
  Open(Film().substr(0, 9000));
  player->Play();
  Pass(1);
  // The header takes 41 bytes and a frame 774 with its mark: 8959 / 774 gives 11 whole frames.
  EXPECT_EQ(seen.size(), 11u);
  // Closed while a frame is being unpacked.
  Open(Film());
  player->Play();
  Stage::Frame(0.02);
  player->Host().Destroy();
  Pass(0.1);
}

}  // namespace
}  // namespace engine
