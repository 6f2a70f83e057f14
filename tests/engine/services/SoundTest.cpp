/*
 * Tests decoding, seeking, loop joins and playback with sounds that SoX makes on the spot. Their
 * pitch changes from 400 to 800 Hz after one second, so counting zero crossings tells which part
 * of a sound is heard. Most playback is checked on the stepped clock, where positions are exact;
 * one test plays in real time in a child process and examines the recorded output.
 */
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <span>
#include <thread>

#include "engine/Clock.h"
#include "engine/services/AudioDecoder.h"
#include "engine/services/LoopSeam.h"
#include "engine/services/MappedFile.h"
#include "engine/services/Sound.h"
#include "tests/engine/services/TempData.h"
#include "tests/engine/services/TestServer.h"

using namespace engine;

namespace {
// The pitch of one channel between two moments, from how often it crosses zero.
int Hertz(const SoundClip& clip, double from, double to, size_t channel = 0) {
  const auto channels = static_cast<size_t>(clip.channels);
  // Samples of the channels alternate, so a time becomes a frame number first and is then
  // multiplied by the channels.
  const auto at = [&](double time) { return static_cast<size_t>(time * clip.rate) * channels; };
  int crossings = 0;
  // The loop compares a sample with the next one of the same channel, so it has to stop one frame
  // before the end.
  for (size_t i = at(from) + channel; i + channels < std::min(at(to), clip.samples.size());
       i += channels)
    crossings += (clip.samples[i] < 0) != (clip.samples[i + channels] < 0);
  // A wave crosses zero twice in each period: 400 Hz gives about 640 crossings in 0.8 s, and 640 /
  // 2 / 0.8 is 400 again.
  return static_cast<int>(std::lround(crossings / 2. / (to - from)));
}

class SoundTest : public TempData {
 protected:
  // One second of 400 Hz, then one of 800 Hz; a second channel has 600 Hz.
  std::string Make(const std::string& name, int channels = 1) {
    const std::string file = folder + "/" + name;
    // The parts stay in the folder as well; AJumpLosesNoSample builds its long file from one.wav.
    std::string command = "cd " + folder + " && sox -n -r 32000 a.wav synth 1 sine 400 && " +
                          "sox -n -r 32000 b.wav synth 1 sine 800 && sox a.wav b.wav one.wav && ";
    command += channels == 1 ? "sox one.wav " + name
                             : "sox -n -r 32000 two.wav synth 2 sine 600 && "
                               "sox -M one.wav two.wav " +
                                   name;
    EXPECT_EQ(std::system(command.c_str()), 0) << "SoX is needed for this test";
    return file;
  }
  // Moves the stepped clock first, so that the posted jobs already see the new time.
  static void Frame(double seconds) {
    Clock::Advance(seconds);
    Jobs::RunPosted();
  }
};

TEST_F(SoundTest, DecodesWhatPeopleUse) {
  for (const char* name : {"x.wav", "x.ogg", "x.flac", "float.wav"}) {
    SCOPED_TRACE(name);
    for (const int channels : {1, 2}) {
      const std::string path = Make(name, channels);
      const auto clip = SoundClip::Decode(*Files::Read(path), name);
      ASSERT_TRUE(clip);
      EXPECT_EQ(clip->channels, channels);
      EXPECT_NEAR(clip->Length(), 2, 0.005);
      EXPECT_NEAR(Hertz(*clip, 0.1, 0.9), 400, 2);
      EXPECT_NEAR(Hertz(*clip, 1.1, 1.9), 800, 2);
      if (channels == 2) EXPECT_NEAR(Hertz(*clip, 0.1, 1.9, 1), 600, 2);
    }
  }
  const std::string ogg = *Files::Read(folder + "/x.ogg"), wav = *Files::Read(folder + "/x.wav");
  EXPECT_EQ(Logged(), "");
  // Empty, cut off and foreign data must all fail. The last one is a playlist that names a good
  // file, which must not be followed.
  for (const std::string& bad :
       {std::string(), std::string("RIFF"), std::string("no sound"), wav.substr(0, 30),
        ogg.substr(0, 60), "#EXTM3U\n#EXTINF:1,\n" + folder + "/x.ogg\n"})
    EXPECT_FALSE(SoundClip::Decode(bad, "click")) << bad.size();
  EXPECT_NE(Logged().find("Broken sound click"), std::string::npos);
}

TEST_F(SoundTest, JumpsToTheExactPlace) {
  const auto file = MappedFile::Open(Make("x.ogg"));
  const auto decoder = AudioDecoder::Open(MediaInput::Of({file->Bytes(), file}));
  ASSERT_TRUE(decoder);
  EXPECT_NEAR(decoder->Length(), 2, 0.01);
  // The places go backwards, so a decoder that has reached the end must be able to return.
  for (const double from : {1.5, 0.75, 0.}) {
    ASSERT_TRUE(decoder->Seek(from));
    SoundClip rest{.channels = decoder->Channels(), .rate = decoder->Rate()};
    while (decoder->Decode(rest.samples)) {
    }
    EXPECT_NEAR(rest.Length(), 2 - from, 0.005);
    // The pitch changes at 1 s, which is 0.25 s into what is left after a jump to 0.75 s. The two
    // ranges keep 0.01 s away from that point.
    if (from == 0.75) {
      EXPECT_NEAR(Hertz(rest, 0, 0.24), 400, 6);
      EXPECT_NEAR(Hertz(rest, 0.26, 1.2), 800, 4);
    }
  }
}

// What is heard after a jump is what playing it through brings there, sample by sample: also in a
// file of one page, and when it has been read to its end before, as in a loop.
TEST_F(SoundTest, AJumpLosesNoSample) {
  const std::string brief = Make("x.ogg"), tall = folder + "/long.ogg";
  // Nine repeats after the first pass make ten times 2 s.
  ASSERT_EQ(std::system(("cd " + folder + " && sox one.wav long.ogg repeat 9").c_str()), 0);
  for (const auto& [path, seconds] : {std::pair{brief, 2}, {tall, 20}}) {
    SCOPED_TRACE(path);
    const auto file = MappedFile::Open(path);
    const auto decoder = AudioDecoder::Open(MediaInput::Of({file->Bytes(), file}));
    ASSERT_TRUE(decoder);
    std::vector<int16_t> whole;
    // Decode adds to the samples that are there and returns false at the end, so the loop gathers
    // the whole sound.
    while (decoder->Decode(whole)) {
    }
    ASSERT_EQ(whole.size(), 32000u * static_cast<size_t>(seconds));
    // The first jump to 0 comes right after reading to the end, as in a loop. For the long file
    // 0.37 means 7.4 s, so the rest must equal the whole from sample 236800 on.
    for (const double part : {0., 0.9, 0.004, 0.37, 0.}) {
      const double from = part * seconds;
      ASSERT_TRUE(decoder->Seek(from));
      std::vector<int16_t> rest;
      while (decoder->Decode(rest)) {
      }
      EXPECT_TRUE(std::ranges::equal(
          rest, std::span(whole).subspan(static_cast<size_t>(std::lround(from * 32000)))))
          << from;
    }
  }
}

// The end of a packed loop misses its beginning by a step, which people would hear as a tick.
TEST_F(SoundTest, ALoopGoesOnWithoutATick) {
  constexpr size_t kFrames = 4000;
  const auto wave = [](size_t frame, double shift) {
    return static_cast<int16_t>(shift + 8000 * std::sin(static_cast<double>(frame) * 0.04));
  };
  std::vector<int16_t> end, begin;
  for (size_t i = 0; i < kFrames; ++i) {
    end.insert(end.end(), {wave(i, 0), wave(i, 0)});
    // The sine goes on where the end left it, but moved up by 900 in one channel and down by 500
    // in the other, so each channel needs a correction of its own.
    begin.insert(begin.end(), {wave(kFrames + i, 900), wave(kFrames + i, -500)});
  }
  const std::vector<int16_t> before = begin;
  LoopSeam seam;
  seam.Join(end, 2);
  seam.Join(begin, 2);
  EXPECT_EQ(begin, before) << "no seam, nothing to join";
  // The end has to be the last thing the seam has seen before Begin announces that the sound
  // starts over.
  seam.Join(end, 2);
  seam.Begin();
  seam.Join(begin, 2);
  std::vector<int16_t> heard = end;
  heard.insert(heard.end(), begin.begin(), begin.end());
  // A bend is what ticks; the wave itself has one of 13.
  int bend = 0;
  // The second difference of one channel, hence steps of 2 values. The sine alone reaches 8000 *
  // 0.04 * 0.04, about 13, while an uncorrected step of 900 would show as about 900.
  for (size_t i = 4; i < heard.size(); ++i)
    bend = std::max(bend, std::abs(heard[i] - 2 * heard[i - 2] + heard[i - 4]));
  EXPECT_LT(bend, 40);
  // The correction must have faded out after 1200 values, which are 600 frames of two channels.
  EXPECT_TRUE(std::equal(begin.begin() + 1200, begin.end(), before.begin() + 1200));
}

TEST_F(SoundTest, InASteppedRunAllGoesByTheClock) {
  Clock::UseSteps(0);
  const auto clip = SoundClip::Decode(*Files::Read(Make("x.wav")), "x");
  // At double pitch the 2 s clip lasts 1 s: it is at 1.5 after 0.75 s and over before 1.15 s.
  Sound once = Sound::Play(clip, {.pitch = 2});
  // From 1.5, another 0.75 s leads to 2.25, which is 0.25 in the next round of the loop.
  Sound loop = Sound::Play(clip, {.loop = true, .from = 1.5});
  Sound track = Sound::Stream(Make("x.ogg"));
  EXPECT_FALSE(Sound::Play(nullptr).IsPlaying());
  EXPECT_TRUE(once.IsPlaying() && loop.IsPlaying() && track.IsPlaying());
  Frame(0.75);
  EXPECT_NEAR(once.Position(), 1.5, 0.001);
  EXPECT_NEAR(loop.Position(), 0.25, 0.001);
  EXPECT_NEAR(track.Length(), 2, 0.01);
  track.SetPosition(1.5);
  loop.Pause();
  Frame(0.4);
  EXPECT_FALSE(once.IsPlaying());
  EXPECT_EQ(once.Position(), once.Length());
  EXPECT_FALSE(loop.IsPlaying());
  loop.Resume();
  // The 0.4 s that passed during the pause must not count.
  EXPECT_NEAR(loop.Position(), 0.25, 0.001);
  EXPECT_TRUE(track.IsPlaying());
  EXPECT_NEAR(track.Position(), 1.9, 0.001);
  // The track was at 1.9, so 0.2 s more takes it past its end at 2.
  Frame(0.2);
  EXPECT_FALSE(track.IsPlaying());
  loop.Stop();
  EXPECT_FALSE(loop.IsPlaying());
}

// Plays into a file that the sound library writes in place of a device, and prints what is heard:
// the pitch of every tenth of a second, in hundreds of Hertz.
void PlayIntoFile(const std::string& folder, const std::string& url) {
  const std::string heard = folder + "/heard.wav";
  Files::Write(folder + "/al.conf", "[wave]\nfile=" + heard + "\n");
  ::setenv("ALSOFT_CONF", (folder + "/al.conf").c_str(), 1);
  ::setenv("ALSOFT_DRIVERS", "wave", 1);
  // Stands in for the frames of a game: posted jobs run about every 5 ms until the real time is
  // over.
  const auto run = [](double seconds) {
    for (const double end = Clock::RealTime() + seconds; Clock::RealTime() < end;) {
      Jobs::RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  };
  Sound track = Sound::Stream(url, {.loop = true});
  run(2.9);
  std::fprintf(stderr, "length %.1f at %.1f\n", track.Length(), track.Position());
  track.Stop();
  run(0.3);
  // Pitch 1.5 turns the clip's 400 Hz into 600, the 6 in the expected output.
  Sound::Play(SoundClip::Decode(*Files::Read(folder + "/x.wav"), "x"), {.pitch = 1.5});
  run(0.5);
  // The output is read back below, so the playback that writes it has to end first.
  Sound::Shutdown();

  const auto clip = SoundClip::Decode(*Files::Read(heard), "heard");
  for (double at = 0; clip && at + 0.1 < clip->Length(); at += 0.1)
    std::fprintf(stderr, "%ld ", std::lround(Hertz(*clip, at, at + 0.1) / 100.));
  Services::Shutdown();
  Files::Delete(folder);
  // Leaves without running destructors, which is why the folder is deleted by hand above.
  std::_Exit(0);
}

// In a process of its own, since it needs the real clock.
TEST_F(SoundTest, ATrackIsHeardWhileItLoadsAndAgainWithoutAGapInRealTime) {
  Make("x.wav");
  const std::string ogg = *Files::Read(Make("x.ogg"));
  TestServer server([&](const TestServer::Request& request) {
    request.send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(ogg.size()) + "\r\n\r\n");
    request.send(std::string_view(ogg).substr(0, ogg.size() / 2));
    // The pause between the halves lets playback begin while the rest is still missing.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    request.send(std::string_view(ogg).substr(ogg.size() / 2));
  });
  // In this style the child starts the test program again and runs this test from its beginning,
  // so it has its own server and folder instead of copied threads.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  // Ten slices make one second of a pitch; a slice across a change may show a value between. After
  // the 8s the 4s must follow with no 0, since a gap at the loop would be silence.
  EXPECT_EXIT(PlayIntoFile(folder, server.Url("/x.ogg")), testing::ExitedWithCode(0),
              "length 2.0 at 0.[3-9]\n(0 )+([1-3] )?(4 ){8,10}([5-7] )?(8 ){8,10}([5-7] )?(4 )+"
              "([1-3] )?(0 )+([1-5] )?(6 )+");
}
}  // namespace
