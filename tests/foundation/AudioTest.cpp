/*
 * Checks sounds, music and the player for long tracks against short silent WAV files, with time
 * moved on by Run. The first tests go through AudioManager, which finds clips in bundles by name;
 * the later ones go through NativeMusicTools, which plays files by path and has a stop timer. Both
 * are single instances, so within a test a step builds on the state that the one before left.
 */
#include "engine/services/Preferences.h"
#include "foundation/AudioManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/device/NativeMusicTools.h"
#include "tests/engine/services/Wav.h"
#include "tests/foundation/FoundationTest.h"

class AudioTest : public FoundationTest {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    for (const char* name : {"sound/click", "sound/sea", "music/calm", "music/wild"}) Add(name, 1);
  }
  // The last part of the name is the file in the bundle: sound/click becomes audio/sound/click
  // with click.wav in it.
  void Add(const std::string& name, int seconds, const std::string& folder = "commonresources") {
    const std::string file = name.substr(name.find('/') + 1);
    Pack(packaged + folder + "/audio/" + name, {{file + ".wav", Wav(seconds)}});
  }
  // Silence, as a WAV file of 8000 samples a second.
  static AudioManager& Audio() { return AudioManager::Instance(); }
};

TEST_F(AudioTest, KeepsWhatTheUserWantsOverARestart) {
  EXPECT_TRUE(Audio().GetMusicMute());
  EXPECT_FALSE(Audio().GetSoundMute());
  EXPECT_EQ(Audio().GetSoundVolume(), 1);
  Audio().SetMusicMute(false);
  Audio().SetSoundMute(true);
  Audio().SetMusicVolume(0.25f);
  // A restart in small: without the reload the values could come from memory instead of the store.
  Stage::Close();
  Preferences::Reload();
  Stage::Open({1080, 1920});
  EXPECT_FALSE(Audio().GetMusicMute());
  EXPECT_TRUE(Audio().GetSoundMute());
  EXPECT_EQ(Audio().GetMusicVolume(), 0.25f);
}

TEST_F(AudioTest, AStopTimeEndsItsOwnPlayOnly) {
  AudioSource* sea = Audio().PlayTempSound("sea", {}, true, 1, 2);
  Run(1.9);
  EXPECT_TRUE(sea->IsPlaying());
  Run(0.2);
  EXPECT_FALSE(sea->IsPlaying());

  // This play would end after 2 seconds. The next one, begun after 1, has no stop time and must
  // not inherit that one.
  Audio().PlayTempSound("sea", {}, true, 1, 2);
  Run(1);
  EXPECT_EQ(Audio().PlayTempSound("sea", {}, true), sea) << "one source a name";
  Run(5);
  EXPECT_TRUE(sea->IsPlaying());
  Audio().StopTargetTempSound("sea");
  EXPECT_FALSE(sea->IsPlaying());

  sea->SetLoop(false);
  sea->Play();
  EXPECT_TRUE(sea->IsPlaying()) << "its owner can play it again";
  Run(1.1);
  EXPECT_FALSE(sea->IsPlaying());
}

TEST_F(AudioTest, ClipsAreKeptByNameUntilTheirSourceGoes) {
  // The same name in two directories, told apart by length: 1 second in the common one, 3 in
  // game9.
  Add("sound/click", 3, "game9");
  AudioSource* click = Audio().PlayTempSound("click");
  Audio().PlaySound("sea", "game9");
  EXPECT_TRUE(Audio().IsPlayingSound());
  const AudioClipRef first = click->clip;
  Audio().PlayTempSound("click", "game9");
  EXPECT_EQ(click->clip, first) << "the first directory decides";

  // Forgets the source with its clip, so that the name is looked up anew, now in the page's
  // directory first.
  Audio().ClearAllTempAudio();
  AudioManager::currentDirectory = [] { return "game9"; };
  click = Audio().PlayTempSound("click");
  Run(2);
  EXPECT_TRUE(click->IsPlaying()) << "the page's own one is longer";
  AudioManager::currentDirectory = nullptr;

  Audio().PlaySound("nothing");
  EXPECT_NE(LogUtils::AllLog().find("要播放的音效文件不存在：nothing"), std::string::npos);
  EXPECT_FALSE(Audio().PlayTempSound("nothing")->IsPlaying());
  EXPECT_FALSE(Audio().PlayTempSound(""));
  Audio().StopTargetTempSound("");
}

TEST_F(AudioTest, MusicChangesFadesAndWaitsWhileNobodyCanHearIt) {
  EXPECT_TRUE(Audio().PlayMusic("calm"));
  Run(3);
  EXPECT_TRUE(Audio().IsPlayingMusic()) << "muted, yet on";
  Audio().SetMusicMute(false);
  Run(1);
  EXPECT_TRUE(Audio().IsPlayingMusic());
  EXPECT_TRUE(Audio().PlayPageMusic("wild", ""));
  Run(0.2);
  // A page without music of its own is normal, so this fails without a line in the log, unlike a
  // sound that is missing.
  EXPECT_FALSE(Audio().PlayPageMusic("PageWithoutAny", ""));
  EXPECT_EQ(LogUtils::AllLog().find("要播放的音乐文件不存在"), std::string::npos);
  EXPECT_FALSE(Audio().PlayMusic("nothing"));
  EXPECT_TRUE(Audio().IsPlayingMusic()) << "what is missing replaces nothing";
  Audio().PauseMusic();
  EXPECT_FALSE(Audio().IsPlayingMusic());
  Stage::TellFocus(false);
  Stage::TellFocus(true);
  EXPECT_FALSE(Audio().IsPlayingMusic()) << "paused by hand, it stays so";
  Audio().ResumeMusic();
  EXPECT_TRUE(Audio().IsPlayingMusic());
  Audio().StopMusic();
  EXPECT_FALSE(Audio().IsPlayingMusic());

  Audio().PlayMusicList({"calm", "wild"}, "");
  const AudioClipRef calm = Audio().musicSource->clip;
  // The tracks last 1 second: after 1.5 the second one plays, after 2.5 the list has come round to
  // the first.
  Run(1.5);
  EXPECT_NE(Audio().musicSource->clip, calm);
  Run(1);
  EXPECT_EQ(Audio().musicSource->clip, calm);
  Audio().PlayMusic("wild");  // the stage closes while the other one fades
}

TEST_F(AudioTest, ADamagedDownloadIsNotKept) {
  const std::string downloads = GlobalVariableUtils::AudioFolderPath();
  const std::string good = downloads + "good.wav", damaged = downloads + "damaged.mp3",
                    own = folder + "/own.mp3";
  Files::MakeFolder(downloads);
  Files::Write(good, Wav(60));
  // Neither is real audio. They differ in where they lie: only the one among the downloads may be
  // deleted.
  for (const std::string& file : {damaged, own}) Files::Write(file, "ID3, and nothing else");
  for (const std::string& file : {good, damaged, own}) {
    NativeMusicTools::Instance().PlayMusic(file);
    Run(2);
  }
  EXPECT_TRUE(Files::Exists(good));
  EXPECT_FALSE(Files::Exists(damaged));
  EXPECT_TRUE(Files::Exists(own)) << "only what can be fetched again";
}

TEST_F(AudioTest, TheStopTimerQuietensWhateverPlaysAndGivesItBack) {
  const std::string track = folder + "/track.wav";
  Files::Write(track, Wav(60));
  auto& player = NativeMusicTools::Instance();
  const auto stopIn = [&](int seconds) {
    const DateTime end = DateTime::Now().AddMillis(seconds * 1000);
    player.SetStopTimer(MiscUtils::GetMillisecondsTimeStampByDateTime(end), 1, track);
  };
  player.PlayMusic(track);
  stopIn(20);
  // Nine seconds in, 11 are left and the sound is still full; seven later, with 4 left, it has
  // faded.
  Run(9);
  EXPECT_FLOAT_EQ(player.Loudness(), 1);
  Run(7);
  const float quiet = player.Loudness();
  EXPECT_LT(quiet, 0.3f);
  player.ClearStopTimer();
  Run(2);
  EXPECT_FLOAT_EQ(player.Loudness(), 1);

  stopIn(16);
  Run(12);
  player.PlayMusic(track);
  // Covers 3.9 of the 4 seconds left, so a new track must not start at full loudness.
  for (int i = 0; i < 39; ++i) {
    Run(0.1);
    EXPECT_LT(player.Loudness(), quiet) << "a track that begins in the last seconds";
  }
  Run(3);
  EXPECT_FLOAT_EQ(player.Loudness(), 1) << "the end sound";
}

TEST_F(AudioTest, LongMusicPausesAndStopsByTheClock) {
  const std::string track = folder + "/track.wav";
  Files::Write(track, Wav(60));
  auto& player = NativeMusicTools::Instance();
  const auto in = [](int seconds) {
    return MiscUtils::GetMillisecondsTimeStampByDateTime(DateTime::Now().AddMillis(seconds * 1000));
  };
  player.PlayMusic(track);
  // The length isn't there at once, so wait for it before the seek.
  ASSERT_TRUE(RunUntil([&] { return player.GetMusicLength() == 60'000; }));
  player.SeekToPosition(50'000);
  player.PauseMusic();
  player.PauseMusic();  // by the panel, and again by the page that closes
  // From 50 of 60 seconds 10 are left. The 20 in pause don't count, so it still plays after 9 more
  // and has ended after 11.
  Run(20);
  player.ContinuePlay();
  Run(9);
  EXPECT_TRUE(player.IsPlaying());
  Run(2);
  EXPECT_FALSE(player.IsPlaying());

  player.ContinuePlay();
  player.SetStopTimer(in(5), 0);
  player.SetStopTimer(in(10), 1, track);
  Run(9);
  EXPECT_TRUE(player.IsPlaying()) << "the later timer counts";
  player.SetMusicLooping(true);
  Run(30);
  EXPECT_TRUE(player.IsPlaying()) << "the end sound";
  // The timer was set to 10 seconds and the end sound lasts 60, so it is over at about 70. This is
  // second 84, although looping is on.
  Run(45);
  EXPECT_FALSE(player.IsPlaying()) << "which does not repeat";
  player.PlayMusic("http://example.com/track.ogg");
  EXPECT_FALSE(player.IsPlaying());
  player.ReleaseMusicPlayer();
  EXPECT_FALSE(NativeMusicTools::Instance().IsPlaying());
}
