// What holds a play together: one end, one settlement, and nothing lost where something fails.
#include "account/UserInfoModel.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/services/Services.h"
#include "foundation/AudioManager.h"
#include "foundation/MultilingualManager.h"
#include "game/GameEvents.h"
#include "game/play/GameSettling.h"
#include "game/play/UnsentPlays.h"
#include "game/settle/GameSettleNode.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/wrappers.pb.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "tests/game/SmallGameTest.h"
#include "ui/LoadingPnl.h"
#include "ui/TipItem.h"
#include "ui/TipManager.h"

// Its statistics are complete when its board has gone.
class CountingGame : public TestGame {
  // Replaces the plain test game where a test looks at statistics. Its model writes the number of
  // steps the game has gone through into them, so a later version of the same file can be told
  // from an earlier one by its number.
  COMPONENT(CountingGame, TestGame)
 public:
  std::vector<std::string> before;  // what was kept when the statistics were last made
  struct Model : GameCheckPointDataModel {
    // Runs while the statistics are being made, so the folder listing taken here shows what was
    // already on disk at that moment. The cast holds because MakeModel of this same class is what
    // creates the model.
    bool FillDepthData(wire::GameDepthData&, float& charted) override {
      auto& game = static_cast<CountingGame&>(*currentGame);
      game.before = Files::List(Files::DataFolder() + "/plays/0");
      charted = static_cast<float>(game.steps.size());
      return true;
    }
  };

 protected:
  std::unique_ptr<GameCheckPointDataModel> MakeModel() override {
    return std::make_unique<Model>();
  }
};
EXPOSE(CountingGame)

namespace {

// Fixture for plays of game 990 against a server that the tests act themselves. Requests go out
// through the real managers, answers come in through Receive, and the files below the plays folder
// show what is still unsettled. The folder "0" stands for nobody signed in; SignIn changes it to
// that of a user.
class SessionTest : public SmallGameTest {
 protected:
  // The message handlers have to be bound before a test calls Receive, or an answer would find
  // nobody to take it.
  void SetUp() override {
    SmallGameTest::SetUp();
    MessageProcessor::CommonMessageEventBind();
    // Level 1 has one round, 20 seconds and a target of 10 points, so a single right answer
    // reaches it. Level 2 plays round 1 twice. Level 3 names round 9, which the second table
    // doesn't have, so it can't start.
    tables["Game990Config"] = Table(
        "Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes\n1|1|1|20|10|-1\n2|1|1,1|20|10|"
        "-"
        "1\n3|1|9|20|10|-1");
    tables["Game990PassConfig"] = Table("RoundId|SceneType|ClickRightScore\n1|1|10");
  }
  // Wraps a record as the server would and sends it through the usual decoding, so a test covers
  // the way from the message to its handler too.
  template <class Record>
  static void Receive(const Record& record) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(record));
  }
  static void AskForPlay(int game, int level = 1) {
    (void)SingleGameManager::Instance().RequestStartGame(wire::CHALLENGE, wire::GAME_TYPE_NORMAL,
                                                         game, level);
  }
  // Whether a game runs then.
  static bool ReceiveStart(int game, int level = 1) {
    // The record differs from the 7 under which the first play of a test is kept. Game and level
    // are the caller's, so that a test can answer something other than what was asked for.
    wire::RequestStartGame_S2C start;
    start.set_record_id(8);
    start.set_game_id(game);
    start.set_game_level(level);
    start.set_game_mode(wire::CHALLENGE);
    Receive(start);
    return SingleGameManager::Instance().IsPlaying();
  }
  // The answer to an untouched play.
  static wire::Settle_S2C Untouched() {
    // Fits a play of level 1 whose 20 seconds ran out without an answer: no points, no time left.
    // Tests change single fields of it to get an answer that belongs to something else.
    wire::Settle_S2C settle;
    settle.set_game_id(990);
    settle.set_current_lv(1);
    settle.set_score(0);
    settle.set_remaining_time(0);
    return settle;
  }
  static GameSettling* Settling() { return Root().Host().GetBelow<GameSettling>(); }
  std::vector<std::string> Kept() const { return Files::List(folder.path + "/plays/0"); }
  // A missing file is parsed as an empty message and gives 0, which differs from the 2 and 3 the
  // tests expect, so absence shows up as a failure.
  float KeptStatistics() const {
    wire::ReportGameDepthData_C2S kept;
    kept.ParseFromString(Files::Read(folder.path + "/plays/0/7.statistics").value_or(""));
    return kept.current_chat_data();
  }
  // As an earlier run has left it: without a point, and the user knows of the trouble.
  void KeepPlay(wire::GameMode mode, int level, int timeLeft, int record = 7) const {
    // Writes the file directly instead of playing, so that mode, level and time left can be chosen
    // freely. A second call with the same record replaces the first file.
    wire::KeptPlay kept;
    kept.set_level(level);
    kept.set_is_told(true);
    wire::ReportGameSettle_C2S& play = *kept.mutable_settlement();
    play.set_game_id(990);
    play.set_game_mode(mode);
    play.set_record_id(record);
    play.set_score(0);
    play.set_pass_id(0);
    play.set_level_up_score(0);
    play.set_remain_time(timeLeft);
    Files::Write(folder.path + "/plays/0/" + std::to_string(record) + ".play",
                 kept.SerializeAsString());
  }
  // The old user is forgotten before the new id is set, and sending comes last because plays are
  // looked up by the user who is signed in then.
  static void SignIn(const char* user) {
    RuntimeTool::forgetUser(true);
    UserInfoModel::Instance().userId = user;
    UnsentPlays::Send();
  }
  // The refusal names the request it answers. The code decides what follows: in these tests
  // ERROR_SERVER leaves the play on disk for another try, while ERROR_PARAM is final and removes
  // it.
  static void Refuse(wire::ErrorCode code) {
    wire::CommonResult_S2C refusal;
    refusal.set_proto_id(wire::REPORT_GAME_SETTLE_C2S);
    refusal.set_result(false);
    refusal.set_code(code);
    Receive(refusal);
  }
};

// Counts for as long as it runs.
struct Counter {
  // Counts before it first waits, so it stands at 1 as soon as it is started and goes up by one
  // with each frame after that.
  static Routine Count(int* counted) {
    while (true) {
      ++*counted;
      co_await NextFrame();
    }
  }
};

TEST_F(SessionTest, NothingOfARoundGoesOnAfterItsEnd) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  int counted = 0, heard = 0;
  Event<> event;
  (void)Game().Start(Counter::Count(&counted));
  // The listener is bound to the round, as the routine above is to the game. Both have to fall
  // silent with the end, though nobody removes them here.
  event.Add(&Game().Round(), [&] { ++heard; });
  Frames(5);
  event();
  // One count at the start and five for the frames.
  EXPECT_EQ(counted, 6);
  Game().RightAction();
  SingleGameManager::Instance().TimeUpGameOver();
  Frames(3);
  // Taken after three frames, so that what the end itself still does is over. From here on neither
  // answers, nor a second end, nor the event may change a thing.
  const int before = counted;
  Game().RightAction();
  Game().WrongAction();
  SingleGameManager::Instance().TimeUpGameOver();
  event();
  Pass(1);
  EXPECT_EQ(counted, before);
  EXPECT_EQ(heard, 1);
  // The one right answer brought 10 points of the 10 needed. The answers after the end must not
  // count, hence one right and no wrong below, and "over" stands in the steps once.
  EXPECT_EQ(Root().Outcome(), true);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 0);
  EXPECT_EQ(Game().steps, (Heard{"load", "start", "over"}));
}

TEST_F(SessionTest, TheClockSaysZeroOnlyWhenTheTimeIsUp) {
  for (const bool isBeaten : {true, false}) {
    SCOPED_TRACE(isBeaten);
    ASSERT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    // Of 20 seconds, 5 are played when the rival ends it, so 15 stay on the clock; in the other
    // run 21 pass and it ends by itself.
    Pass(isBeaten ? 5 : 21);
    if (isBeaten) SingleGameManager::Instance().TimeUpGameOver();  // by a rival in the game
    Frames(3);
    // Nobody has scored in either run. What matters here is that the play has ended, not how.
    EXPECT_TRUE(Root().Outcome());
    EXPECT_EQ(Root().gameTop->baseOption->gameTimer->GetText(), isBeaten ? "0:15" : "0:00");
    SingleGameManager::Instance().GameExit(true);
    Frames(3);
  }
}

TEST_F(SessionTest, TheLastNoteFallsOnTheEndOfTheTimeAfterAnyRest) {
  Stage::Outside().jobs = Services::Frame;  // reads the sound
  for (const bool isAway : {true, false}) {
    SCOPED_TRACE(isAway);
    ASSERT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    // Four seconds are left, and the countdown is under way when the rest begins.
    Pass(16);
    if (isAway) Stage::TellFocus(false);
    // The two runs rest in different ways: in the first the app loses the focus while the clock
    // stays on, in the second the focus stays and the clock is stopped. Either rest lasts 20
    // frames of 0.1 seconds, and the sound has to wait as long as the time does.
    Root().SetClock(isAway);
    Frames(20, 0.1);
    if (isAway) Stage::TellFocus(true);
    Root().SetClock(true);
    Frames();
    const SceneObject& sounds = *AudioManager::Instance().tempAudioParent;
    const auto* countdown = sounds.Find("GameOverCountDown")->Get<AudioSource>();
    // The sound must still be heard 0.9 seconds after the time is up and be silent at 1.3. Had it
    // run on during the two seconds of rest, it would have ended before the first check.
    Pass(Root().RemainTime() + 0.9f);
    EXPECT_TRUE(countdown->IsPlaying());
    Pass(0.4f);
    EXPECT_FALSE(countdown->IsPlaying());
    SingleGameManager::Instance().GameExit(true);
    Frames(3);
  }
}

TEST_F(SessionTest, APlayIsSettledOnceAndKeptUntilThen) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  // The play is still running, so a result that would fit it at its end must not end it now.
  Receive(Untouched());  // a late one, of an earlier play
  EXPECT_FALSE(Root().Outcome());
  Pass(20.1);
  ASSERT_TRUE(Settling());
  EXPECT_EQ(Kept(), Heard{"7.play"});

  // Those of other plays are no results of this one, whatever else comes.
  const auto foreign = [](auto change) {
    wire::Settle_S2C settle = Untouched();
    change(settle);
    Receive(settle);
  };
  foreign([](auto& settle) { settle.set_game_id(2); });
  foreign([](auto& settle) { settle.set_current_lv(2); });
  foreign([](auto& settle) { settle.set_score(10); });
  foreign([](auto& settle) { settle.set_remaining_time(3); });
  // A training's result for a challenge: the kind of message counts as well.
  Receive(wire::TrainSettle_S2C());
  EXPECT_FALSE(Settling()->reply);
  EXPECT_EQ(Kept(), Heard{"7.play"});

  // The file goes as soon as the fitting answer is in, without waiting for the board to close.
  Receive(Untouched());
  EXPECT_TRUE(Kept().empty());
  EXPECT_TRUE(SingleGameManager::Instance().IsPlaying());  // the board is seen for another second
  Pass(1.2);
  EXPECT_FALSE(SingleGameManager::Instance().IsPlaying());
  EXPECT_TRUE(NodeManager::GetNode<GameSettleNode>());

  // The next level can't be read: whoever has heard that leaves the game, and its result.
  EXPECT_FALSE(Start(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 99, 8));
  Pass(1);
  Tap(*TipManager::GetCurrentShowTip()->btnSure);
  Pass(1);
  EXPECT_FALSE(SingleGameManager::Instance().currentGame);
  EXPECT_FALSE(NodeManager::GetNode<GameSettleNode>());
}

TEST_F(SessionTest, StatisticsAreKeptFromTheEndOfThePlayOn) {
  // The board is stuck in this test, so the statistics can't be complete when the play ends. A
  // first version has to be kept then, and the full one has to replace it later.
  templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] = "<CountingGame/>";
  const auto end = [] {
    EXPECT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    Game().isStuck = true;
    Pass(20.1);
  };
  end();
  // The app may be killed between the two.
  EXPECT_EQ(static_cast<CountingGame&>(Game()).before, Heard{"7.play"});
  EXPECT_EQ(Kept(), (Heard{"7.play", "7.statistics"}));
  // Two steps so far, "load" and "start". The third, "over", comes once the game has completed,
  // which is why the number is 3 further down.
  EXPECT_EQ(KeptStatistics(), 2);
  Receive(Untouched());
  // The line comes back before the game has completed and sent them.
  EternalGameObject::Instance().onApplicationFocusListener(true);
  Pass(10);
  EXPECT_EQ(Kept(), Heard{"7.statistics"});
  EXPECT_EQ(KeptStatistics(), 3);

  // Those of a play that doesn't count go with it.
  Files::Delete(folder.path + "/plays");
  end();
  Refuse(wire::ERROR_PARAM);
  EXPECT_TRUE(Kept().empty());
  // The game completes only now and must not write statistics for a play that was refused in the
  // meantime.
  Pass(10);
  EXPECT_TRUE(Kept().empty());
}

// Also while the user still reads that the top is reached.
TEST_F(SessionTest, AMatchThatReachesTheTopIsKeptAtOnce) {
  // One right answer gives the 10 points that are the top here. Nearly all of the 20 seconds are
  // left, so it is not the time that ends the play.
  tables["Game990Config"] =
      Table("Level|SceneType|PassRound|GameTime|LevelUpScore|ErrorTimes\n1|3|3|20|10|-1");
  tables["Game990PassConfig"] =
      Table("RoundId|SceneType|ClickRightScore|EndTime|UpScore\n3|3|10|20|10");
  tables["UnLimitMathConfig"] =
      Table("GameId|Mode|SelectionPassIds|Error|Time|ComboBack\n990|2|3|-1|0|-1");
  ASSERT_TRUE(Start(wire::BRAIN_ACTIVE));
  AwaitRound();
  Game().RightAction();
  Frames(3);
  EXPECT_EQ(Root().Outcome(), true);
  EXPECT_EQ(Kept(), Heard{"7.play"});
}

TEST_F(SessionTest, OneWordOnAPlayThatAServerInTroubleRefuses) {
  // Closes what it has seen, so that each call reports a word that is new since the one before.
  const auto told = [] {
    const bool isTold = TipManager::GetCurrentShowTip();
    TipManager::CloseAllTip();
    return isTold;
  };
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  Pass(20.1);
  SingleGameManager::Instance().GameExit(true);
  // Nobody is told while they play.
  bool isBusy = true;
  MessageProcessor::isUserBusy = [&] { return isBusy; };
  // Four refusals in a row. The first finds the user busy and says nothing; the second, when they
  // are free, brings the word; the third and fourth stay silent because it has been said. The play
  // is kept throughout.
  for (const bool isNews : {false, true, false, false}) {
    UnsentPlays::Send();
    Refuse(wire::ERROR_SERVER);
    EXPECT_EQ(told(), isNews);
    EXPECT_EQ(Kept().size(), 1u);
    isBusy = false;
  }
  // The function refers to a local variable and would outlive it.
  MessageProcessor::isUserBusy = nullptr;
  // The promise that it will count can't be kept.
  UnsentPlays::Send();
  Refuse(wire::ERROR_PARAM);
  EXPECT_TRUE(told());
  EXPECT_TRUE(Kept().empty());
}

TEST_F(SessionTest, PlaysThatAnEarlierRunKeptStillCount) {
  // The file says that the user was told, so the refusal below brings no word even though this run
  // hasn't shown one.
  KeepPlay(wire::CHALLENGE, 2, 0);
  UnsentPlays::Send();
  Refuse(wire::ERROR_SERVER);
  EXPECT_FALSE(TipManager::GetCurrentShowTip());
  UnsentPlays::Send();
  wire::Settle_S2C settle = Untouched();  // of level 1
  Receive(settle);
  EXPECT_EQ(Kept(), Heard{"7.play"});
  settle.set_current_lv(2);
  Receive(settle);
  EXPECT_TRUE(Kept().empty());
}

// Each row is a kept play of level 1 with 12 seconds left and an answer to it. For a training, no
// time left in the answer is accepted as well as the true 12, but 5 is not. A challenge has to
// match in time and in level. The two endless modes accept level 3 for level 1.
TEST_F(SessionTest, AnAnswerNamesNoMoreThanItsServerKnows) {
  const struct {
    wire::GameMode mode;
    int timeLeft, level;  // in the answer to a play of level 1 that had 12 seconds left
    bool isMeant;
  } answers[] = {{wire::TRAINING, 0, 0, true},     {wire::TRAINING, 12, 0, true},
                 {wire::TRAINING, 5, 0, false},    {wire::CHALLENGE, 0, 1, false},
                 {wire::CHALLENGE, 12, 3, false},  {wire::UN_LIMIT, 12, 3, true},
                 {wire::BRAIN_ACTIVE, 12, 3, true}};
  for (const auto& answer : answers) {
    SCOPED_TRACE(&answer - answers);
    // A row whose answer doesn't fit leaves its file behind; the next one writes over it, so the
    // rows don't affect each other.
    KeepPlay(answer.mode, 1, 12);
    UnsentPlays::Send();
    if (answer.mode == wire::TRAINING) {
      wire::TrainSettle_S2C settle;
      settle.set_score(0);
      settle.set_remaining_time(answer.timeLeft);
      Receive(settle);
    } else {
      wire::Settle_S2C settle = Untouched();
      settle.set_remaining_time(answer.timeLeft);
      settle.set_current_lv(answer.level);
      Receive(settle);
    }
    EXPECT_EQ(Kept().empty(), answer.isMeant);
  }

  // The server never answers to the one that is asked first.
  Files::Delete(folder.path + "/plays/0/7.play");
  // The answer below says zero seconds. That is exact for record 7 and, by the first row of the
  // table, acceptable for record 8 with its 12 seconds. The exact one has to win.
  KeepPlay(wire::TRAINING, 1, 12, 8);
  KeepPlay(wire::TRAINING, 1, 0);
  UnsentPlays::Send();
  Pass(9);
  wire::TrainSettle_S2C settle;
  settle.set_score(0);
  settle.set_remaining_time(0);
  Receive(settle);
  EXPECT_EQ(Kept(), Heard{"8.play"}) << "of two that fit, it is the one without time left";
}

TEST_F(SessionTest, ALateAnswerBelongsToThePlayThatWasLeft) {
  int late = 0;
  // Told when a play is settled that is no longer on the screen. The second answer goes to the
  // play that is still shown.
  GameEvents::settledLate.Add(&Stage::Lasting(), [&] { ++late; });
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  Pass(20.1);
  SingleGameManager::Instance().GameExit(true);
  // The next one ends in the same way.
  ASSERT_TRUE(Start(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 1, 8));
  AwaitRound();
  Pass(20.1);
  EXPECT_EQ(Kept(), (Heard{"7.play", "8.play"}));
  // Both plays fit this answer equally well. It goes to the older one, so the play on the screen
  // gets no reply from it, and its own file stays until the second answer comes.
  Receive(Untouched());
  EXPECT_FALSE(Settling()->reply);
  EXPECT_EQ(Kept(), Heard{"8.play"});
  EXPECT_EQ(late, 1);
  Receive(Untouched());
  EXPECT_TRUE(Settling()->reply);
  EXPECT_TRUE(Kept().empty());
}

TEST_F(SessionTest, TimeAwayDoesNotTryThePatience) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  // Holds the result back as during a login, so the play waits for its answer without one being
  // possible.
  LoginSession::logining = true;
  Pass(21);
  Stage::TellFocus(false);
  // A minute away. Counted as waiting, it would bring the question at once on return; as it isn't,
  // two seconds have been waited after the next Pass and ten after the one that follows it.
  Frames(600, 0.1);
  Stage::TellFocus(true);
  Pass(1);
  EXPECT_FALSE(TipManager::GetCurrentShowTip());
  EXPECT_TRUE(Stage::Overlays().GetBelow<LoadingPnl>()->IsActive());
  Pass(8);
  EXPECT_TRUE(TipManager::GetCurrentShowTip());
  // The flag is static and would hold up the plays of later tests.
  LoginSession::logining = false;
}

// Else the time would end on an empty board.
TEST_F(SessionTest, NoQuestionComesForTheLastMoment) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  // With this setting the right answers don't end the round, so the questions go on until the time
  // is up.
  Game().roundEnds = RoundEnd::Clock;
  AwaitRound();
  Pass(Root().RemainTime() - 0.25);
  // A quarter of a second is left. The question is held back though the time hasn't run out yet,
  // and it isn't lost: as soon as the clock is stopped, it is loaded.
  Game().NextQuestion();
  Pass(0.2);
  EXPECT_EQ(Game().steps, (Heard{"load", "start"}));
  Root().SetClock(false);
  Frames(2);
  EXPECT_EQ(Game().steps, (Heard{"load", "start", "load"}));
}

// Whatever a game does wrong.
TEST_F(SessionTest, ABoardThatNeverGoesHoldsUpNoResult) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  Game().isStuck = true;
  std::string errors;
  Log::SetListener([&](Log::Level level, std::string_view text) {
    if (level == Log::Level::Error) errors += text;
  });
  Pass(20.1);
  // The answer is there at once, so from here on it is the board alone that keeps the result from
  // being shown. It is given more than 9.5 seconds and less than 11; then the result comes without
  // it, and the log names the game.
  Receive(Untouched());
  Pass(9.5);
  EXPECT_FALSE(NodeManager::GetNode<GameSettleNode>());
  Pass(1.5);
  EXPECT_TRUE(NodeManager::GetNode<GameSettleNode>());
  EXPECT_NE(errors.find("Game 990 hangs"), std::string::npos) << errors;
  // The listener writes into a local string, so it has to go before the test returns.
  Log::SetListener({});
}

TEST_F(SessionTest, AResultWithoutAnAnswerGoesOutAfterTheNextLogin) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  LoginSession::logining = true;
  Pass(20.1);
  const std::string alert = "Please sign in again";
  // Another message is open when the waiting has lasted too long. The question about the play must
  // not replace it, and comes after it has been confirmed.
  TipManager::OpenTip(TipType::AlertTip, alert);
  Pass(9.2);
  EXPECT_EQ(TipManager::GetCurrentShowTip()->describeTxt->GetText(), alert);
  Tap(*TipManager::GetCurrentShowTip()->btnSure);
  Frames(5);
  ASSERT_TRUE(TipManager::GetCurrentShowTip());
  // Declining to wait longer leaves the game, but the result stays on disk.
  Tap(*TipManager::GetCurrentShowTip()->btnCancel);
  Frames(5);
  LoginSession::logining = false;
  EXPECT_FALSE(SingleGameManager::Instance().currentGame);
  EXPECT_EQ(Kept(), Heard{"7.play"});

  // The remains of a write that was broken off. They must neither stop the sending nor be listed
  // among the kept files afterwards.
  Files::Write(folder.path + "/plays/0/7.statistics.part", "cut off");
  UnsentPlays::Send();
  Pass(11);  // nobody answers: it waits for another time
  EXPECT_EQ(Kept(), Heard{"7.play"});
  UnsentPlays::Send();
  wire::SystemError_S2C failure;  // of whatever request: it doesn't say
  failure.set_code(wire::ERROR_SERVER);
  // Since the error may belong to any request, it is no reason to drop the play or to trouble the
  // user.
  Receive(failure);
  EXPECT_FALSE(TipManager::GetCurrentShowTip());  // who has left the play is left alone
  EXPECT_EQ(Kept(), Heard{"7.play"});
  // The line is back.
  EternalGameObject::Instance().onApplicationFocusListener(true);
  Receive(Untouched());
  EXPECT_TRUE(Kept().empty());
}

TEST_F(SessionTest, APlayWaitsForWhoeverHasPlayedIt) {
  // The first user's files lie in their own folder; Kept looks into that of nobody.
  const auto keptOfFirst = [this] { return Files::List(folder.path + "/plays/1"); };
  int settled = 0;
  GameEvents::settledLate.Add(&Stage::Lasting(), [&] { ++settled; });
  SignIn("1");
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  Pass(20.1);
  SingleGameManager::Instance().GameExit(true);
  RuntimeTool::forgetUser(true);
  // The answer would fit, but with nobody signed in, and later with the second user, it must not
  // settle the first one's play.
  Receive(Untouched());  // before it is known who signs in
  SignIn("2");
  Receive(Untouched());
  EXPECT_EQ(settled, 0);
  EXPECT_EQ(keptOfFirst(), Heard{"7.play"});
  // Deleting one account takes that user's plays and leaves those of others alone, so the first
  // user's play can still be settled below.
  LoginSession::accountDeleted();  // the second one's
  SignIn("1");
  Receive(Untouched());
  EXPECT_EQ(settled, 1);
  EXPECT_TRUE(keptOfFirst().empty());
  // Later tests read the folder of nobody, so no user may stay signed in.
  UserInfoModel::Forget();
}

// Where a folder should be lies a file: nothing can be written, as on a full disk.
TEST_F(SessionTest, APlayThatFindsNoRoomIsNotLostNorCalledSaved) {
  const std::string plays = folder.path + "/plays";
  // Reads the open tip without asking whether there is one, hence the ASSERT before each call.
  const auto told = [] {
    const std::string text = TipManager::GetCurrentShowTip()->describeTxt->GetText();
    TipManager::CloseAllTip();
    return text;
  };
  const std::string noRoom = MultilingualManager::GetTextDescribeFromId("game.unkept");
  templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] = "<CountingGame/>";
  SignIn("1");
  Files::Write(plays, "");
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  LoginSession::logining = true;
  // The time ends after 20 seconds and nobody answers during the login, so a word is due. It has
  // to say that there was no room, not that the result is kept.
  Pass(29.5);
  LoginSession::logining = false;
  ASSERT_TRUE(TipManager::GetCurrentShowTip());
  EXPECT_EQ(told(), noRoom);
  SingleGameManager::Instance().GameExit(true);
  UnsentPlays::Send();
  // The server's trouble would usually bring the promise that the play counts later. While it is
  // held in memory alone, that can't be promised, and the word about the missing room comes again.
  Refuse(wire::ERROR_SERVER);
  ASSERT_TRUE(TipManager::GetCurrentShowTip());
  EXPECT_EQ(told(), noRoom);

  int settled = 0;
  GameEvents::settledLate.Add(&Stage::Lasting(), [&] { ++settled; });
  // There is room again while somebody else is signed in, who has nothing to do with it.
  SignIn("2");
  Files::Delete(plays);
  EternalGameObject::Instance().onApplicationFocusListener(true);
  // The files go to the folder of the user who played, not of the one who is signed in, and the
  // second user gets no folder of their own.
  EXPECT_EQ(Files::List(plays), Heard{"1"});
  EXPECT_EQ(Files::List(plays + "/1"), (Heard{"7.play", "7.statistics"}));
  Receive(Untouched());
  EXPECT_EQ(settled, 0);

  // Without room it is sent all the same, and what still waits is written when the app ends.
  Files::Delete(plays);
  Files::Write(plays, "");
  // Two plays that fit the same answer. One answer comes, so one of them is settled and the other
  // has to be written at the end.
  for (const int record : {8, 9}) {
    ASSERT_TRUE(Start(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 1, record));
    AwaitRound();
    Pass(20.1);
    SingleGameManager::Instance().GameExit(true);
  }
  UnsentPlays::Send();
  Receive(Untouched());
  EXPECT_EQ(settled, 1);
  // Makes room just before the end; destroying the host then stands for the app being closed.
  Files::Delete(plays);
  UnsentPlays::Instance().Host().Destroy();
  // The answer has settled play 9, so its result is gone while that of 8 is written. The
  // statistics of both are still unsent and are kept.
  EXPECT_EQ(Files::List(plays + "/2"), (Heard{"8.play", "8.statistics", "9.statistics"}));
  UserInfoModel::Forget();
}

TEST_F(SessionTest, AStartThatFailsLeavesTheOldPlayAsItIs) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  // Used for comparing and, while it is still the current game, for asking whether it is open.
  TestGame* const old = &Game();
  const Pending again = SingleGameManager::Instance().GameReset();
  EXPECT_FALSE(again.IsOver());
  // Nobody answers the request for a new start. The wait ends within these ten seconds, while the
  // old play still has about half of its 20.
  Pass(10.1);
  EXPECT_TRUE(again.IsOver());  // the button is free again
  EXPECT_FALSE(SingleGameRootNode::LoadGame({}, nullptr));
  EXPECT_FALSE(Start(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 3));  // its round is missing
  EXPECT_EQ(SingleGameManager::Instance().currentGame, old);
  EXPECT_TRUE(old->IsOpen());
  EXPECT_TRUE(Root().IsClockRunning());

  // This reference becomes empty when the game is destroyed, so the next start can be seen to have
  // removed the old game, where the failed ones left it.
  const Ref<SingleGameBase> gone = old;
  ASSERT_TRUE(Start(wire::CHALLENGE));
  EXPECT_FALSE(gone);
  EXPECT_EQ(Game().steps, Heard{"load"});
}

// Whether a round can't be shown, or only its next question, or what it shows later: a word, then
// back.
TEST_F(SessionTest, WhatCanNotBeShownEndsThePlayWithAWord) {
  for (const char* what : {"round", "question", "later"}) {
    SCOPED_TRACE(what);
    const bool isQuestion = what[0] == 'q', isLater = what[0] == 'l';
    // Level 2 has two rounds. With RoundEnd::Right a right answer ends the first, so the fault
    // strikes when the second is to be shown, or after it was.
    ASSERT_TRUE(Start(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 2));
    Game().roundEnds = RoundEnd::Right;
    AwaitRound();
    Game().isFaulty = !isLater;
    Game().isFaultyLater = isLater;
    isQuestion ? Game().NextQuestion() : Game().RightAction();
    // Longer than the 20 seconds of the level. If the clock went on under the message, the play
    // would end and be sent as a result.
    Pass(30);  // nor does the time run out meanwhile
    ASSERT_TRUE(TipManager::GetCurrentShowTip());
    EXPECT_FALSE(Settling());
    Tap(*TipManager::GetCurrentShowTip()->btnSure);
    Pass(1);
    EXPECT_FALSE(SingleGameManager::Instance().currentGame);
  }
}

// Who writes the tables finds the row at once.
TEST_F(SessionTest, AFaultOfATableSaysWhereItStands) {
  std::string errors;
  Log::SetListener([&](Log::Level, std::string_view text) { errors.append(text).append("\n"); });
  // Reads the tables without starting a game; IsWhole tells whether all could be read.
  const auto begin = [] {
    return GameConfig(990, 1, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, wire::DAILY).IsWhole();
  };
  tables["Game990PassConfig"] = Table("RoundId|SceneType|ClickRightScore\n1|1|ten");
  EXPECT_FALSE(begin());
  EXPECT_NE(errors.find("Game990PassConfig, round 1: column ClickRightScore"), errors.npos)
      << errors;
  // The log isn't emptied in between, so this looks for a text that the first fault can't have
  // left: another table, a level instead of a round, another column.
  tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime\n1|1|1|long");
  EXPECT_FALSE(begin());
  EXPECT_NE(errors.find("Game990Config, level 1: column GameTime"), errors.npos) << errors;
  Log::SetListener({});
}

TEST_F(SessionTest, AScriptCanReadTheTablesOfAModeItself) {
  // The scripts take the place of the built-in reading. Each result mixes a value of the table
  // with the number passed in, which shows that both arrive: 5 rounds + 1001 = 1006, and 1 row +
  // 990 = 991.
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    TumoHotFix.TrainingGameLevelConfigHotFix = { ctor = function(self, table, scheme)
      self.instance.RoundCount = table:At(0):TryGetInt("Rounds", 0) + scheme
    end }
    TumoHotFix.GameUnlimitConfigHotFix = { ctor = function(self, table, game)
      self.instance.Time = table:Size() + game
    end }
  )"));
  const JsonData table = Table("Rounds\n5");
  EXPECT_EQ(TrainingGameLevelConfig(table, 1001).RoundCount, 1006);
  EXPECT_EQ(GameUnlimitConfig(table, 990).Time, 991);
  // Otherwise the replaced constructors would stay in force for the tests that follow.
  Hotfix::Unload();
}

// Two answers within a frame: a right one and a wrong one.
TEST_F(SessionTest, TheShownScoreIsTheOneThatWasReached) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  Game().roundEnds = RoundEnd::Clock;
  AwaitRound();
  const Text& score = *Root().Host().FindBelow("gameScoreTxt")->Get<Text>();
  Game().RightAction();
  Pass(0.1);
  // The display has begun to move towards 10 when the score falls back to 0. If the first movement
  // went on beside the second, 10 could be what remains.
  SingleGamePlayerManager::GetSelfPlayer().currentScore = 0;
  Root().GameTopRefresh();
  Pass(0.5);
  EXPECT_EQ(score.GetText(), "0");
}

// The server takes a play without a point for a lost one.
TEST_F(SessionTest, TestersPassWithoutAPoint) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  // The score is lifted from 0 to 1 and the target lowered from 10 to 1, so the play counts as won
  // with the least possible score.
  Root().GamePass();
  Pass(0.1);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentScore, 1);
  EXPECT_EQ(Root().Common().levelUpScore, 1);
}

TEST_F(SessionTest, ANewPlayBeginsANewRun) {
  SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // The run goes on across plays, so 97 right answers from earlier ones are still on the counter.
  // The new play raises it to 98, but its own run is counted from where it began: 98 - 97 = 1.
  player.currentContinueRightCount = player.maxContinueRightCount = 97;
  ASSERT_TRUE(Start(wire::CHALLENGE));
  Game().roundEnds = RoundEnd::Clock;
  AwaitRound();
  Game().RightAction();
  EXPECT_EQ(player.currentContinueRightCount, 98);
  EXPECT_EQ(player.Run(), 1);
  EXPECT_EQ(player.longestRun, 1);
}

// In endless plays whose rounds can be taken back; then the next target waits until it was seen.
TEST_F(SessionTest, TheTargetIsReachedOnceItsRoundIsWon) {
  tables["Game990TopSetting"] = Table("GameType|OpenGameTime|OpenTargetScore\n4|1|1");
  tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime\n1|3|3|1");
  tables["Game990PassConfig"] =
      Table("RoundId|SceneType|ClickRightScore|EndTime|UpScore\n3|3|10|40|10\n4|3|10|40|30");
  tables["UnLimitMathConfig"] =
      Table("GameId|Mode|SelectionPassIds|Error|Time|ComboBack\n990|1|3,4|-1|0|-1");
  ASSERT_TRUE(Start(wire::UN_LIMIT));
  Game().roundEnds = RoundEnd::Right;
  // Two right answers make a round here, so the score can reach the target while the round is
  // still open.
  Root().Model().gameConfig->roundConfig.targetCount = 2;
  AwaitRound();
  const SceneObject& sign = *Root().Host().FindBelow("reached");
  Game().RightAction();
  Pass(0.5);
  EXPECT_FALSE(sign.IsActive());  // 10 of 10 points, all at stake
  Game().RightAction();
  Pass(0.5);
  EXPECT_TRUE(sign.IsActive());
  // Two answers gave 20 points, which are now kept, and the next round asks for 30 more.
  EXPECT_EQ(Root().Common().levelUpScore, 50);
  Pass(1);
  EXPECT_FALSE(sign.IsActive());
}

TEST_F(SessionTest, WhoLeavesTheTutorialIsNotCalledBackByASlowStart) {
  templates["Prefab/GameTeaching/Game990Teaching"] = "<Group/>";
  GameTeachingNode::OpenGameTeaching(990, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, true);
  Pass(0.5);
  // Skipping sends the request for the play; closing the page right after it means the user has
  // left. The start that arrives then is too late.
  GameTeachingNode::CloseGameTeaching(true);  // skipped: the play is asked for
  GameTeachingNode::gameTeachingNode->Close();
  EXPECT_FALSE(ReceiveStart(990));
}

TEST_F(SessionTest, OnlyTheGameThatWasChosenLastBegins) {
  AskForPlay(991);
  Pass(5);
  SingleGameManager::Instance().GameExit(true);
  AskForPlay(990);
  // By now 991 was asked for 11 seconds ago and 990 six. The end of the first wait must bring no
  // message and must not end the second.
  Pass(6);  // the first one is given up
  EXPECT_FALSE(TipManager::GetCurrentShowTip());
  EXPECT_FALSE(ReceiveStart(991));
  EXPECT_TRUE(ReceiveStart(990));
}

// An error doesn't say what it meant, and the first play's answer comes after all.
TEST_F(SessionTest, TheAnswerForAnotherGameBeginsNothing) {
  // Game 991 gets all it needs to run. Without that it couldn't start anyway, and the expectation
  // at the end would prove nothing.
  tables["Game991Config"] = tables["Game990Config"];
  tables["Game991PassConfig"] = tables["Game990PassConfig"];
  templates["Game/SingleGame/SingleGame991/Prefab/SingleGame991"] = "<TestGame/>";
  AskForPlay(991);
  wire::SystemError_S2C error;
  error.set_code(wire::ERROR_SERVER);
  // The error ends the wait for 991, but the server may still answer that request, here after 990
  // was asked for.
  Receive(error);
  AskForPlay(990);
  EXPECT_FALSE(ReceiveStart(991));
}

TEST_F(SessionTest, OnlyTheLevelThatWasChosenLastBegins) {
  // All three levels can be played and belong to one game, so the level alone can tell the late
  // answer from the right one.
  tables["Game990Config"] =
      Table("Level|SceneType|PassRound|GameTime\n1|1|1|90\n2|1|1|90\n3|1|1|90");
  for (const double seconds : {1, 11}) {  // the second time silence has ended the waiting
    SCOPED_TRACE(seconds);
    AskForPlay(990, 3);
    Pass(seconds);
    AskForPlay(990, 2);
    EXPECT_FALSE(ReceiveStart(990, 3));
    EXPECT_TRUE(ReceiveStart(990, 2));
    EXPECT_EQ(Root().Common().gameLevel, 2);
    SingleGameManager::Instance().GameExit(false);
    Pass(0.5);
  }
}

// In a plan the next game runs in the same panel.
TEST_F(SessionTest, TheTopTakesTheColourOfEachGame) {
  for (const int id : {2, 7}) {
    const std::string game = "Game" + std::to_string(id);
    // Both games borrow the tables of 990, and each is loaded over the one before without leaving
    // it, so a colour that is set just once would stay that of game 2.
    for (const char* table : {"Config", "PassConfig"})
      tables[game + table] = tables[std::string("Game990") + table];
    templates["Game/SingleGame/Single" + game + "/Prefab/Single" + game] = "<TestGame/>";
    wire::RequestStartGame_S2C start;
    start.set_game_id(id);
    start.set_game_mode(wire::CHALLENGE);
    ASSERT_TRUE(SingleGameRootNode::LoadGame(
        start, std::make_unique<GameConfig>(id, 1, wire::CHALLENGE, wire::GAME_TYPE_NORMAL)));
    Frames(2);
    const SceneObject* bar = Root().Host().FindBelow("currentScoreFillImg");
    EXPECT_EQ(bar->Get<Image>()->GetColor(), SingleGameManager::GetAbility(id).sign) << id;
  }
}

// While somebody thinks, the battery rests: the bar of the time is all that moves.
TEST_F(SessionTest, AStillBoardIsSeldomDrawn) {
  tables["Game990TopSetting"] = Table("GameType|OpenGameTime|OpenGameTimeSlider\n0|1|1");
  tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime\n1|1|1|90");
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  // The movements of the start have to be over before the drawing is counted.
  Pass(2);
  int drawn = 0;
  // Still draws, so that the scene takes its normal course, and counts the calls. Some must come,
  // as the bar moves, but fewer than one for every two of the 60 frames.
  Stage::Outside().draw = [&] { ++drawn, SceneRenderer::Update(); };
  Frames(60);
  // The function counts in a local variable, so it is taken out before the test ends.
  Stage::Outside().draw = nullptr;
  EXPECT_GT(drawn, 0);
  EXPECT_LT(drawn, 30);
}

// As when the user is logged out in the middle of a game.
TEST_F(SessionTest, APageThatGoesTakesItsGameAlong) {
  ASSERT_TRUE(Start(wire::CHALLENGE));
  AwaitRound();
  std::string errors;
  Log::SetListener([&](Log::Level level, std::string_view text) {
    if (level == Log::Level::Error) errors += text;
  });
  templates["UIResources/Page/OtherPage"] = "<Page/>";
  // Nobody calls GameExit here. Opening another page removes the one the game runs in, and the
  // game has to end with it without an error in the log.
  PageManager::Instance().OpenPage("OtherPage");
  Pass(1);
  EXPECT_FALSE(SingleGameManager::Instance().IsPlaying());
  EXPECT_EQ(errors, "");
  Log::SetListener({});
}

}  // namespace
