// A meditation from the device: where it stands, and what follows.
#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/device/NativeMusicTools.h"
#include "rest/meditation/MeditationPlayer.h"
#include "rest/meditation/MeditationSetPanl.h"
#include "rest/player/RestClock.h"
#include "rest/player/RestRootNode.h"
#include "tests/engine/services/TempData.h"
#include "tests/engine/services/Wav.h"
#include "tests/ui/UiTest.h"

namespace {

// Each test opens a player page over generated sound files and then moves time forward by hand.
// Open starts a track and waits for it, Listen lets seconds go by, and Shown reads the time on the
// page, so a test is a sequence of presses and seconds with the clock text as its result.
class MeditationTest : public UiTest {
 protected:
  using PlayType = MeditationPlayer::PlayType;
  // Seconds in each generated file, so that Listen(kLength + 1) runs just past the end of a track.
  static constexpr int kLength = 300;
  TempFolder folder;

  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
    Stage::Outside().jobs = Services::Frame;
    // Three tracks in two voices. The last digit tells the voice: the settings turn 1120 into
    // 1121.
    for (const int track : {1110, 1120, 1130, 1111, 1121, 1131})
      Files::Write(GlobalVariableUtils::AudioFolderPath() + std::to_string(track) + ".mp3",
                   Wav(kLength));
  }
  // Returns after the track has a length, so that the seconds a test counts begin with a track
  // that is there.
  MeditationPlayer& Open(int track) {
    RestRootNode::OpenRest(wire::MEDITATION, 1, track);
    Loaded();
    return Player();
  }
  static RestRootNode* Host() { return NodeManager::GetNode<RestRootNode>(); }
  // The cast is unchecked: it holds while the open rest is a meditation. The test that opens MUSIC
  // therefore stays away from Player and Shown.
  static MeditationPlayer& Player() { return static_cast<MeditationPlayer&>(*Host()->currentRest); }
  // The beginning of a track is read beside the frames.
  static void Loaded() {
    // A length above zero is the sign that the beginning of the track has been read.
    ASSERT_TRUE(Await([] { return NativeMusicTools::Instance().GetMusicLength() > 0; }));
  }
  // Four frames of a quarter of a second make one second, so Listen(20) runs 80 frames.
  static void Listen(int seconds) { Frames(seconds * 4, 0.25); }
  // The text has leading zeros, as in "00:37", so comparing two of them as strings also compares
  // the times.
  static std::string Shown() { return Player().nowTimeTxt->GetText(); }
};

// LIST goes from 1110 to 1120 but stops at 1130, the last one. SINGLE stops after its track, and
// LOOP begins the same one again.
TEST_F(MeditationTest, WhatFollowsATrackIsAsChosen) {
  const struct {
    PlayType type;
    int track, next;
    bool plays;
  } cases[] = {{PlayType::LIST, 1110, 1120, true},
               {PlayType::LIST, 1130, 1130, false},
               {PlayType::SINGLE, 1110, 1110, false},
               {PlayType::LOOP, 1120, 1120, true}};
  for (const auto& each : cases) {
    // OnPattern changes the play type by one step, so it is pressed until the wanted type comes
    // round.
    MeditationPlayer& player = Open(each.track);
    while (player.playType != each.type) player.OnPattern();
    Listen(kLength + 1);
    // In the other cases the track stays the same, and there is no new one to wait for.
    if (each.next != each.track) Loaded();
    Listen(5);
    SCOPED_TRACE(std::to_string(each.track) + " " + Shown());
    EXPECT_EQ(player.restChildId, each.next);
    EXPECT_EQ(player.playIcon->ActiveSelf(), each.plays);
    // Five seconds, give or take the time to load: the bells are part of it.
    EXPECT_GE(Shown(), each.plays ? "00:03" : "00:00");
    // For a track that has stopped, both bounds are "00:00", so the text must be exactly that.
    EXPECT_LE(Shown(), each.plays ? "00:08" : "00:00");
    // Only what would be lost is asked about.
    EXPECT_EQ(player.LeaveQuestion() != nullptr, each.plays);
    if (!each.plays) {  // the same one again
      player.OnSwich();
      Loaded();
      Listen(3);
      EXPECT_NE(Shown(), "00:00");
    }
  }
}

// A pause keeps the place, and a jump also ends the pause: 20 seconds, 15 forward and 2 of
// listening make "00:37". Going back 60 from there stops at the beginning, so one second later it
// shows "00:01".
TEST_F(MeditationTest, ItGoesOnWhereItStood) {
  MeditationPlayer& player = Open(1110);
  Listen(20);
  EXPECT_EQ(Shown(), "00:20");
  player.OnSwich();
  Listen(60);
  EXPECT_EQ(Shown(), "00:20");
  player.OnChangePlan(15);
  Listen(2);
  EXPECT_EQ(Shown(), "00:37");
  player.OnChangePlan(-60);
  Listen(1);
  EXPECT_EQ(Shown(), "00:01");
}

// It is dark, and the phone lies beside the bed.
TEST_F(MeditationTest, TheScreenIsDrawnOnceASecond) {
  Open(1110);
  Pass(3);
  int drawn = 0;
  // The hook counts and resets the drawing state, so that one request is not counted over again.
  Stage::Outside().draw = [&] {
    ++drawn;
    Stage::Drawing() = {.any = false};
  };
  Pass(10);
  // Shows that the player ran meanwhile; a track standing still would also be drawn seldom.
  EXPECT_GT(Shown(), "00:10");
  // Ten seconds change the text about ten times, and one more is allowed for where the interval
  // begins.
  EXPECT_LE(drawn, 11);
  // The hook holds a reference to the local counter and must be gone before the test returns.
  Stage::Outside().draw = nullptr;
}

// The minute goes on across the change of track: 30 and 25 seconds leave the page open, and 6 more
// make 61 and close it.
TEST_F(MeditationTest, TheSleepClockEndsAllAlsoAfterAnotherTrack) {
  MeditationPlayer& player = Open(1110);
  player.clock->OnSwich();
  Pass(0.5);
  player.clock->OnSetClock();  // one minute
  Listen(30);
  // ChooseMusic plays the track that restChildId names, so the number is set first.
  player.restChildId = 1130;
  player.ChooseMusic();
  Loaded();
  Listen(25);
  EXPECT_TRUE(Host());
  Listen(6);
  EXPECT_FALSE(Host());
  EXPECT_FALSE(Stage::Tips().FindBelow("SimpleTip")) << "no track has failed";
  EXPECT_FALSE(NativeMusicTools::Instance().IsPlaying());
}

// Confirming the settings replaces 1120 with 1121, the same track in the other voice. After one
// second of listening the text is "00:13", so the track began at 12 and not at 0.
TEST_F(MeditationTest, AnotherVoiceLeadsThroughTheSame) {
  Open(1120);
  MeditationSetPanl& settings = *Host()->meditationSetPanl;
  settings.Open();
  settings.corvelVoiceTog->SetOn(true);
  settings.skipBeginTog->SetOn(true);
  settings.ConfirmBtnClick();
  Loaded();
  Listen(1);
  EXPECT_EQ(Player().restChildId, 1121);
  EXPECT_EQ(Shown(), "00:13") << "behind the bells";
}

// It has no button to play it with.
TEST_F(MeditationTest, MusicThatFailedIsTriedAgain) {
  const std::string file = GlobalVariableUtils::AudioFolderPath() + "2110.mp3";
  Files::Write(file, "ID3, and nothing else");
  RestRootNode::OpenRest(wire::MUSIC, 1, 2110);
  // The toast can remain in the scene while it is inactive, so finding it is not enough.
  const auto isToldSo = [] {
    const SceneObject* toast = Stage::Tips().FindBelow("SimpleTip");
    return toast && toast->IsActive();
  };
  ASSERT_TRUE(Await(isToldSo));
  // The bad file is laid down once more so that the next attempt fails too; that failure must not
  // bring a second toast.
  Files::Write(file, "ID3, and nothing else");
  Listen(9);
  EXPECT_FALSE(isToldSo());
  Listen(2);
  EXPECT_FALSE(isToldSo()) << "once is enough";
  // Now a good file lies in the same place, and the next attempt has to find it without a press on
  // anything.
  Files::Write(file, Wav(kLength));
  Listen(10);
  Loaded();
  Listen(3);
  EXPECT_TRUE(NativeMusicTools::Instance().IsPlaying());
}

}  // namespace
