// Plays every game that there is: whoever adds a game finds it here, and has nothing to add.
#include <sanitizer/allocator_interface.h>

#include <random>

#include "engine/text/FontLibrary.h"
#include "foundation/LogUtils.h"
#include "game/GameEvents.h"
#include "game/play/GameSettling.h"
#include "game/settle/GameSettleNode.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"
#include "ui/NodeManager.h"

namespace {

// Two fingers that know no rules: they tap, hold, drag and let go anywhere below the top bar.
class Fumbler {
 public:
  void Play() {
    for (int finger = 0; finger < 2; ++finger) {
      const Vec2 at{Below(1080), Below(1640)};
      const int wish = static_cast<int>(Below(8));
      if (!isDown_[finger]) {
        if (wish < 3) Pointers::Down(finger, at);
        isDown_[finger] = wish < 3;
      } else if (wish < 4) {
        Pointers::Move(finger, at);
      } else {
        Pointers::Up(finger, at);
        isDown_[finger] = false;
      }
    }
  }
  void LetGo() {
    for (int finger = 0; finger < 2; ++finger)
      if (std::exchange(isDown_[finger], false)) Pointers::Up(finger, {540, 800});
  }

 private:
  float Below(int limit) {
    return static_cast<float>(chance_() % static_cast<unsigned>(limit * 16)) / 16;
  }
  std::minstd_rand chance_{7};
  bool isDown_[2] = {};
};

// The server's part is done by the test: it answers at once.
class PlayTest : public GameTest, public testing::WithParamInterface<int> {
 protected:
  static constexpr double kFrame = 0.04;
  const int game = GetParam();
  int evaluations = 0, settlements = 0;

  void SetUp() override {
    GameTest::SetUp();
    GameEvents::evaluationGameOver.Add(&Stage::Lasting(), [this] { ++evaluations; });
  }

  static SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }

  template <class Record>
  static void Receive(const Record& record) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(record));
  }
  void Start(wire::GameMode mode, int level) {
    Manager().RequestStartGame(mode, wire::GAME_TYPE_NORMAL, game, level);
    Receive(Games::Started(game, level, mode));
    ASSERT_TRUE(Manager().currentGame) << "the game could not be loaded";
  }
  // One frame, in which the server settles what has been asked for.
  void Step() {
    Stage::Frame(kFrame);
    auto* settling =
        Manager().singleGameRootNode ? Root().Host().GetBelow<GameSettling>() : nullptr;
    if (!settling || settling->reply) return;
    ++settlements;
    if (Root().Common().gameMode == wire::TRAINING) {
      wire::TrainSettle_S2C settle;
      settle.set_score(Player().currentScore);
      settle.set_remaining_time(static_cast<int>(Root().RemainTime()));
      settle.set_next_game_id(-1);
      settle.set_all_game_num(5);
      settle.set_train_type(wire::DAILY);
      Receive(settle);
    } else {
      wire::Settle_S2C settle;
      settle.set_game_id(game);
      settle.set_score(Player().currentScore);
      settle.set_remaining_time(static_cast<int>(Root().RemainTime()));
      settle.set_match_result(*Root().Outcome() ? wire::WIN : wire::FAIL);
      settle.set_next_enable(true);
      Receive(settle);
    }
  }
  template <class Condition>
  bool StepUntil(double seconds, Condition condition) {
    for (; seconds > 0 && !condition(); seconds -= kFrame) Step();
    return condition();
  }
  // What the player sees in the end, however the play has ended.
  void ExpectResult() {
    constexpr double kLongest = 6;
    const bool isThere =
        StepUntil(kLongest, [] { return NodeManager::GetNode<GameSettleNode>() != nullptr; });
    EXPECT_TRUE(isThere) << "there is no result";
    EXPECT_EQ(settlements, 1);
  }
  // The play must come to an end by itself.
  void Play(const Person::Kind& kind, double seconds = 600) {
    Person person(kind);
    EXPECT_TRUE(StepUntil(seconds, [&] {
      if (!Root().Outcome()) person.Play();
      return Root().Outcome().has_value();
    })) << "the play doesn't end";
  }
};

TEST_P(PlayTest, EveryModeIsPlayedToItsEnd) {
  for (const wire::GameMode mode : {wire::CHALLENGE, wire::TRAINING, wire::UN_LIMIT,
                                    wire::BRAIN_ACTIVE, wire::DEPTH_EVALUATION}) {
    if (!Games::HasLevel(game, mode, 1)) continue;
    SCOPED_TRACE(wire::GameMode_Name(mode));
    settlements = evaluations = 0;
    Start(mode, 1);
    Play(Person::kSteady);
    if (ModeRow(mode).settler == GameModeRow::Settler::Server)
      ExpectResult();
    else
      EXPECT_TRUE(StepUntil(6, [&] { return evaluations == 1; }));
    if (mode != wire::CHALLENGE || !Games::HasLevel(game, mode, 2)) continue;
    // Again, further, and out.
    Start(mode, 1);
    Manager().GameReset();
    Receive(Games::Started(game, 1, mode));
    Root().NextPoint();
    Receive(Games::Started(game, 2, mode));
    EXPECT_EQ(Root().Common().gameLevel, 2);
    EXPECT_TRUE(StepUntil(20, [] { return Manager().currentGame->IsOpen(); }));
    Manager().GameExit(true);
    Frames(20);
    EXPECT_FALSE(Manager().currentGame);
  }
}

TEST_P(PlayTest, EndsInAResultWhateverTwoFingersDo) {
  const int levels = Games::Levels(game, wire::CHALLENGE);
  for (const int level : {1, levels}) {
    SCOPED_TRACE(level);
    settlements = 0;
    Start(wire::CHALLENGE, level);
    Fumbler fumbler;
    EXPECT_TRUE(StepUntil(600, [&] {
      fumbler.Play();
      return Root().Outcome().has_value();
    })) << "the play doesn't end";
    ExpectResult();
    fumbler.LetGo();
  }
}

// Time-up, exit and restart may come at any moment, also with a finger on the screen and while the
// game itself moves or shows something.
TEST_P(PlayTest, EndsWhereItStands) {
  // What fonts know of letters stays: no play is to blame for the first word of a page of them.
  const std::shared_ptr<Font> regular = FontLibrary::Find("Regular");
  for (const auto& font : {regular, FontLibrary::Bold(regular)})
    for (char32_t letter = 0x4E00; letter < 0xA000; letter += 256) (void)font->Find(letter);
  LogUtils::Log(std::string(1 << 20, ' '), true);  // nor for the room that the log takes
  const SpriteRef icon = SingleGameManager::GetGameIcon(game);
  ASSERT_TRUE(icon) << "no picture in GameDisPlay";
  (void)icon->texture->Width();  // nor for all games' pictures
  const int levels = std::min(Games::Levels(game, wire::CHALLENGE), 3);
  size_t lowest[2] = {SIZE_MAX, SIZE_MAX};  // memory in use between two plays, earlier and later
  for (int i = 0; i < 50; ++i) {
    SCOPED_TRACE(i);
    settlements = 0;
    Start(wire::CHALLENGE, 1 + i % levels);
    Person person(i % 2 ? Person::kQuick : Person::kSlow);
    ASSERT_TRUE(StepUntil(20, [i] {
      return Manager().currentGame->IsOpen() ||
             (i % 2 && Root().curGameState == SingleGameStatu::GameAnimationPlaying);
    }));
    StepUntil(0.13 * i, [&] {
      person.Play();
      return Root().Outcome().has_value();
    });
    if (i % 3 == 0 && !Root().Outcome()) {
      Manager().TimeUpGameOver();
      Manager().TimeUpGameOver();
      const int rights = Player().currentRightCount, wrongs = Player().currentWrongCount;
      StepUntil(1, [&] {
        Manager().currentGame->RightAction();
        person.Play();
        return !Manager().IsPlaying();
      });
      ExpectResult();
      EXPECT_EQ(Player().currentRightCount, rights);
      EXPECT_EQ(Player().currentWrongCount, wrongs);
    }
    if (i % 3 == 1) {
      Manager().GameReset();
      Receive(Games::Started(game, 1 + i % levels, wire::CHALLENGE));
      EXPECT_TRUE(StepUntil(20, [] { return Manager().currentGame->IsOpen(); }));
    } else {
      Manager().GameExit(true);
      Frames(20);
      EXPECT_FALSE(Manager().singleGameRootNode);
      size_t& low = lowest[i / 25];
      low = std::min(low, __sanitizer_get_current_allocated_bytes());
    }
  }
  EXPECT_LT(lowest[1], lowest[0] + 100'000);
}

TEST_P(PlayTest, CarriesEveryoneAsFarAsItShould) {
  const int levels = Games::Levels(game, wire::CHALLENGE);
  const struct {
    Person::Kind kind;
    int level;
  } wins[] = {{Person::kSlow, 1}, {Person::kSteady, (levels + 1) / 2}, {Person::kQuick, levels}};
  for (const auto& [kind, level] : wins) {
    Start(wire::CHALLENGE, level);
    Play(kind);
    Step();
    Step();
    EXPECT_TRUE(Games::IsWon(Root()))
        << "a " << kind.name << " person has " << Player().currentScore << " of "
        << Root().Common().levelUpScore << " points in level " << level;
  }
}

// Mistakes count in the whole play; levels that were lost don't make it longer.
TEST_P(PlayTest, WhoOnlyErrsLosesAnEndlessPlaySoon) {
  if (!Games::HasLevel(game, wire::UN_LIMIT, 1)) GTEST_SKIP() << "it has none";
  Start(wire::UN_LIMIT, 1);
  if (Root().Common().maxWrongCount < 0) GTEST_SKIP() << "it knows no mistakes";
  Routine acting;
  EXPECT_TRUE(StepUntil(240,
                        [&] {
                          if (Manager().currentGame->IsOpen() && !acting.IsRunning())
                            acting = Person::Do(*Manager().currentGame, false, 1);
                          return Root().Outcome().has_value();
                        }))
      << Player().currentWrongCount << " mistakes";
  EXPECT_FALSE(Root().Outcome().value_or(true));
}

// Else it would bring them nothing, nor would the match, which begins in the same way.
TEST_P(PlayTest, WhoIsSlowPassesTheFirstStepOfAnEndlessPlay) {
  if (!Games::HasLevel(game, wire::UN_LIMIT, 1)) GTEST_SKIP() << "it has none";
  Start(wire::UN_LIMIT, 1);
  Person person(Person::kSlow);
  StepUntil(240, [&] {
    person.Play();
    return Root().Model().currentRoundIndex > 0 || Root().Outcome().has_value();
  });
  EXPECT_GT(Root().Model().currentRoundIndex, 0)
      << Player().currentScore << " of " << Root().Common().levelUpScore << " points";
}

INSTANTIATE_TEST_SUITE_P(Game, PlayTest, testing::ValuesIn(Games::All()),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
