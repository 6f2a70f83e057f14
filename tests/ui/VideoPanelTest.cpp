/*
 * Tests the film panel with a small film that SetUp writes and TearDown removes. The tests open it
 * through VideoPlayNode, let time go by with Pass, touch the stage and read the state of
 * FilmControls. Frames are seconds times five, which gives most of the numbers expected here. One
 * test gets the film from a web server, and another puts a handheld device in place, which
 * TearDown takes away again.
 */
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/services/Files.h"
#include "engine/services/Services.h"
#include "foundation/device/Device.h"
#include "tests/engine/services/TestServer.h"
#include "tests/ui/UiTest.h"
#include "ui/VideoPlayNode.h"

namespace {

class HandheldDevice : public Device {
 public:
  bool IsHandheld() override { return true; }
};

// 10 seconds, 5 frames a second.
class VideoPanelTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    Stage::Outside().jobs = Services::Frame;
    path = std::filesystem::temp_directory_path() / ("film" + std::to_string(::getpid()) + ".y4m");
    std::ofstream film(path, std::ios::binary);
    film << "YUV4MPEG2 W32 H16 F5:1 Ip A1:1 C420jpeg\n";
    // A 4:2:0 picture of 32 by 16 has 512 bytes of brightness and two colour planes of 128, here
    // neutral grey. Brightness ends at 20 + 4 * 49 = 216, so it fits a byte.
    for (int i = 0; i < 50; ++i)
      film << "FRAME\n"
           << std::string(32 * 16, static_cast<char>(20 + 4 * i)) << std::string(256, '\x80');
  }
  void TearDown() override {
    std::filesystem::remove(path);
    Device::Use(nullptr);
    UiTest::TearDown();
    Services::Shutdown();
  }
  std::filesystem::path path;
};

TEST_F(VideoPanelTest, TheControlsFollowTheFilm) {
  VideoPlayNode* node = VideoPlayNode::PlayMovieByUrl(path);
  ASSERT_TRUE(node);
  const Ref<FilmControls> controls = node->controls;
  const SceneObject& top = controls->topAnimation->Host();
  const auto isBarSeen = [&] { return top.WorldRect().y < Stage::CanvasSize().y - 1; };
  // Joins the names of the buttons that show, so two at once would fail a comparison.
  const auto button = [&] {
    return std::string(controls->btnPlay->ActiveSelf() ? "play" : "") +
           (controls->btnPause->ActiveSelf() ? "pause" : "") +
           (controls->btnReplay->ActiveSelf() ? "replay" : "");
  };
  Pass(2);
  EXPECT_EQ(controls->allTimeTxt->GetText(), "00:10");
  EXPECT_EQ(controls->currentTimeTxt->GetText(), "00:01");
  EXPECT_EQ(controls->playSlider->High(), 50);
  EXPECT_NEAR(controls->playSlider->Value(), 9.5, 1);
  EXPECT_TRUE(isBarSeen());
  EXPECT_EQ(button(), "pause");
  Pass(1.5);
  EXPECT_FALSE(isBarSeen());
  EXPECT_EQ(button(), "");

  const Vec2 beside{200, 500};
  Tap(beside);
  Pass(0.3);
  EXPECT_TRUE(isBarSeen());
  Tap(*controls->btnPause);
  Pass(5);
  EXPECT_TRUE(isBarSeen()) << "they stay while it stands";
  Tap(beside);
  EXPECT_EQ(button(), "play");
  // About 3.8 seconds of film have run, which is frame 19. Had the pause not held, the 5 seconds
  // since would have brought it to frame 44.
  const float stands = controls->playSlider->Value();

  // The slider follows the finger, then the film follows the slider.
  Tap(*controls->btnPlay);
  const Rect track = controls->playSlider->Host().WorldRect();
  // The middle of the track is frame 25 of 50. A film that ran on under the finger would be 5
  // frames further after this second.
  Pointers::Down(0, track.Center());
  Pass(1);
  EXPECT_NEAR(controls->playSlider->Value(), 25, 1);
  EXPECT_LT(stands, 22);
  Pointers::Up(0, track.Center());
  Pass(0.5);
  EXPECT_GE(controls->playSlider->Value(), 25);
  Pass(6);
  EXPECT_EQ(button(), "replay");
  EXPECT_TRUE(isBarSeen());
  Tap(*controls->btnReplay);
  Pass(0.5);
  EXPECT_EQ(button(), "pause");
  EXPECT_LT(controls->playSlider->Value(), 5);

  // The bars that a tap has shown shortly before the end stay, too.
  Tap({track.Right() - 30, track.Center().y});
  Pass(5);
  EXPECT_EQ(button(), "replay");
  EXPECT_TRUE(isBarSeen());
}

TEST_F(VideoPanelTest, AFilmRestsBeneathAnotherPanel) {
  templates["UIResources/Node/Above"] = "<Node/>";
  for (const double before : {0., 2.}) {  // also before its first picture
    const Ref<FilmControls> controls = VideoPlayNode::PlayMovieByUrl(path)->controls;
    Pass(before);
    const Ref<Node> above = NodeManager::OpenFloatNode("Above");
    Pass(3);
    EXPECT_NEAR(controls->movieRectTransform->Time(), before, 0.3);
    above->Close(false);
    // Closing what lies above doesn't start the film again; that takes the tap on play.
    Pass(1);
    EXPECT_NEAR(controls->movieRectTransform->Time(), before, 0.3);
    EXPECT_FALSE(controls->waiting->ActiveSelf());
    Tap(*controls->btnPlay);
    Pass(1);
    EXPECT_NEAR(controls->movieRectTransform->Time(), before + 1, 0.3);
    NodeManager::CloseNode<VideoPlayNode>(false);
  }
}

TEST_F(VideoPanelTest, SaysWhetherAFilmWillCome) {
  const std::string film = *Files::Read(path);
  bool isMended = false;
  // A request fails only if it has `lost` in its head and `isMended` is still false.
  TestServer web([&](const TestServer::Request& request) {
    isMended || request.head.find("lost") == std::string::npos ? request.Reply("200 OK", film)
                                                               : request.Reply("404 Not Found", "");
  });
  // The time of an answer isn't fixed, so this looks again after each 0.02 seconds, up to 500
  // times, and once more at the end.
  const auto wait = [](auto condition) {
    for (int i = 0; i < 500 && !condition(); ++i) Pass(0.02);
    return condition();
  };
  for (const char* name : {"/lost", "/there"}) {
    const Ref<FilmControls> controls = VideoPlayNode::PlayMovieByUrl(web.Url(name))->controls;
    EXPECT_TRUE(controls->waiting->ActiveSelf());
    EXPECT_TRUE(wait([&] { return !controls->waiting->ActiveSelf(); }));
    EXPECT_EQ(controls->failed->ActiveSelf(), name == std::string("/lost"));
    EXPECT_EQ(controls->btnPause->ActiveSelf(), name == std::string("/there"));
    if (controls->failed->ActiveSelf()) {
      isMended = true;
      Tap(*controls->ground);
      EXPECT_TRUE(wait([&] { return controls->btnPause->ActiveSelf(); })) << "a tap tries again";
      EXPECT_FALSE(controls->failed->ActiveSelf());
      isMended = false;
    }
    NodeManager::GetNode<VideoPlayNode>()->Close(false);
  }
  EXPECT_TRUE(
      VideoPlayNode::PlayMovieByUrl("http://films.example/a.mp4")->controls->failed->ActiveSelf())
      << "anybody on the way could change it";
}

TEST_F(VideoPanelTest, TellsTheFrameWhereItWasLeft) {
  Device::Use(std::make_unique<HandheldDevice>());
  int64_t left = -1;
  // It starts at frame 20, and 2.1 seconds add 10 whole frames, hence the 30 below.
  VideoPlayNode::FullScreenPlayVideo(path, 20,
                                     Bind(&Stage::Lasting(), [&](int64_t f) { left = f; }));
  auto* node = NodeManager::GetNode<VideoPlayNode>();
  ASSERT_TRUE(node);
  EXPECT_FALSE(node->btnClose->ActiveSelf());
  Pass(2.1);
  EXPECT_EQ(node->controls->movieRectTransform->Host().Size(), (Vec2{1920, 1080}));
  // The size stays 1920 by 1080, but on the stage it is 1920 high: the picture is turned by a
  // quarter.
  EXPECT_EQ(node->controls->movieRectTransform->Host().WorldRect().height, 1920) << "lengthwise";
  Tap(*node->btnReduce);
  EXPECT_EQ(left, 30);
  EXPECT_FALSE(NodeManager::GetNode<VideoPlayNode>());
  EXPECT_EQ(VideoPlayNode::PlayMovieByUrl(""), nullptr);

  // 3725 is 3600 + 2 * 60 + 5. Hours are written only when there are some.
  for (const auto& [seconds, text] : {std::pair{75, "01:15"}, {3725, "01:02:05"}, {0, "00:00"}})
    EXPECT_EQ(FilmControls::GetTimeStr(seconds), text);
}

}  // namespace
