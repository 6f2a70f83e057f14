/*
 * Runs the breathing game in its relaxing form and watches the three things a player can change:
 * the rhythm, the wheels that set it and the music. Breathe starts a piece by its number, Watch
 * writes down second by second what the title asks for. Mute is kept by the audio manager and not
 * by the game, so it carries over from one start to the next within a test.
 */
#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/AudioManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/device/NativeMusicTools.h"
#include "games/game38/Game38Node.h"
#include "tests/engine/services/Wav.h"
#include "tests/games/GameTest.h"

namespace game38 {
namespace {

class Game38RestTest : public GameTest {
 protected:
  void SetUp() override {
    Preferences::Reload();
    GameTest::SetUp();
  }
  static Game38Node& Breathe(int piece) {
    // Set before loading, as the start message itself doesn't name the piece.
    SingleGameManager::Instance().GameDateId = piece;
    wire::RequestStartGame_S2C start = Games::Started(38, 1, wire::CHALLENGE);
    start.set_game_type(wire::GAME_TYPE_RELAX_GAME);
    EXPECT_TRUE(SingleGameRootNode::LoadGame(start, GameConfig::ForRest(38)));
    // The game belongs to the manager: after another Breathe a new reference has to be taken.
    return static_cast<Game38Node&>(*SingleGameManager::Instance().currentGame);
  }
  // What is to be done in each of the next seconds: in, hold, out.
  static std::string Watch(const Game38Node& game, int seconds) {
    const std::map<std::string, char> signs = {{"吸气", 'i'}, {"屏息", 'h'}, {"呼气", 'o'}};
    std::string seen;
    for (int i = 0; i < seconds; ++i) {
      // The title is read in the middle of each second, well away from the moments when it
      // changes.
      Pass(0.5);
      const auto sign = signs.find(game.caManeger->title->GetText());
      // An unknown word becomes a '?', which matches no expected rhythm and so fails the
      // comparison.
      seen += sign == signs.end() ? '?' : sign->second;
      Pass(0.5);
    }
    return seen;
  }
};

TEST_F(Game38RestTest, KeepsTheRhythmThatWasChosen) {
  const struct {
    int piece;
    const char* seen;
  } cases[] = {{1, "iiiihhhhoooohhhhii"},
               {2, "iiiiioooooiiiii"},
               {3, "iiiihhhhhhhooooooooii"},
               {77, "iiiihhhhoooohhhhii"}};  // there is no such row
  // The length of the string is the number of seconds watched. Each one runs on into the next
  // breath, to show that the rhythm begins again.
  for (const auto& [piece, seen] : cases)
    EXPECT_EQ(Watch(Breathe(piece), static_cast<int>(std::strlen(seen))), seen) << piece;

  // A wheel that is turned meanwhile holds from the next time on.
  Game38Node& game = Breathe(2);
  EXPECT_EQ(Watch(game, 2), "ii");
  game.operation->Switch();
  game.operation->items[0]->ShowNum(3);
  game.operation->items[1]->ShowNum(1);
  // The breath under way keeps its old 5 seconds, 2 seen before and 3 here. The hold, not yet
  // begun, already lasts its new 1 second, and the next breath in takes 3.
  EXPECT_EQ(Watch(game, 14), "iiihoooooiiiho");
}

TEST_F(Game38RestTest, AWheelThatRollsWhileItIsFoldedAwayCounts) {
  Game38Node& game = Breathe(1);
  Pass(0.5);
  const auto flick = [&] {
    // Worked out at each flick, as the wheel may lie elsewhere once it is folded away.
    const Vec2 wheel = game.operation->items[3]->Host().WorldRect().Center();
    Drag(wheel, wheel - Vec2{0, 130}, 6);
    Up(wheel - Vec2{0, 130});
  };
  game.operation->Switch();
  Pass(0.5);
  flick();
  game.operation->Switch();
  // The wheel was let go while moving and is folded away before it rests; this gives it time to
  // settle.
  Pass(2);
  const int chosen = game.caManeger->stopTime2;
  EXPECT_NE(chosen, 4);
  flick();
  Pass(2);
  EXPECT_EQ(game.caManeger->stopTime2, chosen) << "nobody sees what they turn";
}

TEST_F(Game38RestTest, ItsMusicObeysTheSwitchAndEndsWithIt) {
  // The game finds its music already in the folder, as sixty seconds of sound made by the test.
  Files::Write(GlobalVariableUtils::AudioFolderPath() + "game38Bg.mp3", Wav(60));
  const NativeMusicTools& music = NativeMusicTools::Instance();
  Breathe(1);
  Pass(1);
  // Playing may begin some frames after the start, so it is waited for.
  EXPECT_TRUE(Await([&] { return music.IsPlaying(); }));
  EXPECT_FALSE(AudioManager::Instance().GetMusicMute());
  SingleGameManager::Instance().GameExit(true);
  EXPECT_TRUE(AudioManager::Instance().GetMusicMute()) << "elsewhere the user hasn't asked for it";

  Breathe(1);
  AudioManager::Instance().SetMusicMute(true);
  Pass(0.5);
  EXPECT_FALSE(music.IsPlaying());
  Breathe(1);
  Pass(1);
  EXPECT_FALSE(music.IsPlaying()) << "who has muted music hears none";
  AudioManager::Instance().SetMusicMute(false);
  EXPECT_TRUE(Await([&] { return music.IsPlaying(); }));
  SingleGameManager::Instance().GameExit(true);
  Pass(0.5);
  EXPECT_FALSE(music.IsPlaying());
}

}  // namespace
}  // namespace game38
