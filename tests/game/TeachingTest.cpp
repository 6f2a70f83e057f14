// A tutorial holds whatever fingers do, and leaves nothing behind wherever it ends.
#include "engine/services/Log.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/CellBoard.h"
#include "game/teaching/BaseTeaching.h"
#include "game/teaching/BaseTeachingStep.h"
#include "game/teaching/ForceTeaching.h"
#include "game/teaching/GameTeachStep.h"
#include "game/teaching/GameTeachWrongTips.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/game/SmallGameTest.h"
#include "ui/TipManager.h"

namespace {

// Plays whole tutorials with made-up games and checks what fingers can and can't do to them.
// NumberGame asks for the one 7 on a board, and three small scripts for games 990, 993 and 994
// each use other tools of TeachingOf. A test opens a tutorial, lets time pass, taps, and reads the
// words, the finger, the veil and the list of questions the game has loaded. The order of waiting
// and tapping matters, because a sentence has to stand for a while before a tap closes it. Each
// logged error makes a test fail in TearDown.
class NumberPiece : public GamePiece {
  COMPONENT(NumberPiece, GamePiece)
 public:
  int number = 0;
  void Show(int model) { number = model; }
};
EXPOSE(NumberPiece, number)

// Find the 7: it lies elsewhere in every question.
class NumberGame : public SingleGameBase {
  COMPONENT(NumberGame, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // The cell of the 7 in each question loaded, so its size tells how often a question was put and
  // equal entries mean the same question.
  std::vector<int> questions;
  bool isPuzzle = false;  // a touch answers nothing yet

  void LoadRoundScene() override {
    std::vector<int> numbers(9);
    // The board has nine cells, and the place must be one of 0 to 8; the other eight stay 0.
    numbers[static_cast<size_t>(Chance().Range(0, 9))] = 7;
    board->Fill(numbers, &NumberGame::Tap);
    questions.push_back(board->IndexOf(Seven()));
  }
  void Tap(NumberPiece& piece) {
    if (isPuzzle) return;
    piece.number == 7 ? Right(piece) : Wrong(piece);
    // Both right and wrong lead on to another question; whether it is a new one is up to the
    // tutorial.
    NextQuestion();
  }
  NumberPiece& Seven() const {
    for (NumberPiece& piece : board->All<NumberPiece>())
      if (piece.number == 7) return piece;
    // There is no piece to return a reference to, so a board without a 7 has to be an error.
    throw std::runtime_error("there is no 7");
  }
  // Tells the tutorial what a right or a wrong answer looks like, which it needs to point the
  // finger and light the piece.
  Gesture Answer(bool right) override { return {right ? Seven() : board->Other(Seven()), 0.5f}; }
};
EXPOSE(NumberGame, board)

class Game990Teaching : public TeachingOf<NumberGame> {
  COMPONENT(Game990Teaching, BaseTeaching)
 public:
  Routine Teach() override {
    Practice(1);
    co_await Say("game.score", &game->Seven());
    co_await ShowHow();
    // From here on the player answers alone. The text given to Try is the hint that follows a
    // mistake.
    Practice(2);
    co_await Try("game.target");
  }
};
EXPOSE(Game990Teaching)

// A tool first, then a board that can be full without being right.
class Game993Teaching : public TeachingOf<NumberGame> {
  COMPONENT(Game993Teaching, BaseTeaching)
 public:
  Routine Teach() override {
    // Names its own task text, which is shown in place of the one the game's template has.
    Practice(1, "game.score");
    // The tap that closes this sentence also reaches the game if it hits the 7 that is offered.
    co_await Offer("game.target", &game->Seven());
    co_await Try("game.run");
  }
};
EXPOSE(Game993Teaching)

class Game994Teaching : public TeachingOf<NumberGame> {
  COMPONENT(Game994Teaching, BaseTeaching)
 public:
  Routine Teach() override {
    // Set before the first question, so the touches shown next don't answer it and the step can
    // ask for two of them.
    game->isPuzzle = true;
    Practice(1);
    co_await ShowHow({}, 2);
    co_await Say("game.run");
  }
};
EXPOSE(Game994Teaching)

class TeachingTest : public SmallGameTest {
 protected:
  std::string errors;

  void SetUp() override {
    SmallGameTest::SetUp();
    // The same places in each run; otherwise a failure could depend on where the 7 lies.
    Random::Main().Seed(3);
    // All three numbers use the same game and the same tables; only their tutorial scripts differ.
    for (const std::string game : {"990", "993", "994"}) {
      tables["Game" + game + "Config"] =
          Table("Level|SceneType|PassRound|GameTime|ErrorTimes\n1|1|1|60|-1");
      tables["Game" + game + "PassConfig"] = Table("RoundId|SceneType\n1|1\n2|1");
      // A path for the templates; it hides the fixture's member of the same name inside this loop.
      const std::string folder = "Game/SingleGame/SingleGame" + game + "/Prefab/";
      templates[folder + "SingleGame" + game] =
          R"(<NumberGame task="game.round"><CellBoard name="board" left="48" right="48" top="470"/></NumberGame>)";
      templates[folder + "NumberPiece"] =
          R"(<NumberPiece size="200 200"><Image name="face" size="200 200"/></NumberPiece>)";
    }
    // The listener writes into this fixture, so TearDown takes it away before anything else.
    Log::SetListener([this](Log::Level level, std::string_view text) {
      if (level == Log::Level::Error) errors += text;
    });
  }
  void TearDown() override {
    Log::SetListener({});
    EXPECT_EQ(errors, "");
    SmallGameTest::TearDown();
  }

  static void Open(bool isOverPlayGame = false, int game = 990) {
    GameTeachingNode::OpenGameTeaching(game, wire::CHALLENGE, wire::GAME_TYPE_NORMAL,
                                       isOverPlayGame);
    Frames(3);
  }
  static bool IsThere() { return GameTeachingNode::gameTeachingNode != nullptr; }
  // Needs an open tutorial; a test asks IsThere first where it may have closed.
  static TeachingFrame& Frame() {
    return *GameTeachingNode::gameTeachingNode->Host().GetBelow<TeachingFrame>();
  }
  static NumberGame& Game() {
    return static_cast<NumberGame&>(*SingleGameManager::Instance().currentGame);
  }
  static std::string Words() { return Frame().talk->talkContent->GetText(); }
  static std::string Text(const char* id) { return MultilingualManager::GetTextDescribeFromId(id); }
  // Two seconds are enough for the first sentence to accept a tap, and the tap anywhere closes it;
  // half a second later the finger is showing.
  static void ToTheFinger() {
    Pass(2);
    Tap({540, 200});
    Pass(0.5);
  }
  // Touching the 7 ends the demonstration and brings the second question, which the player answers
  // alone.
  static void ToTheTry() {
    ToTheFinger();
    Tap(Game().Seven().Host());
    Pass(1.5);
  }
};

TEST_F(TeachingTest, OnlyTheLitPieceIsTouchedWhileTheFingerShowsIt) {
  Open();
  ToTheFinger();
  EXPECT_TRUE(Frame().finger->IsActive());
  // Long enough for the finger to show the step, yet no new question comes, so the demonstration
  // doesn't touch the game.
  Pass(5);  // it only looks like a finger
  EXPECT_EQ(Game().questions.size(), 1u);
  const Vec2 beside = Game().board->Other(Game().Seven()).Host().WorldRect().Center();
  // The real finger makes the shown one disappear at once, but on a dark piece it doesn't count as
  // a wrong answer.
  Down(beside);
  EXPECT_FALSE(Frame().finger->IsActive());
  Pass(1);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 0);
  // A second finger has to get through while the first still rests on a dark piece.
  Tap(Game().Seven().Host().WorldRect().Center(), 1);  // with the first one still down
  Up(beside);
  Pass(1.5);
  EXPECT_EQ(Game().questions.size(), 2u);
  EXPECT_FALSE(Frame().veil->IsShown());
}

// Also one that comes just as the finger begins to show the step again.
TEST_F(TeachingTest, EachTouchOfAStepCounts) {
  Open(false, 994);
  Pass(0.5);
  int again = 0;  // frames
  // Counts the frames until the finger has faded out completely and begins to appear again, which
  // is when the step repeats.
  for (bool wasGone = false; !wasGone || Frame().finger->Host().Opacity() == 0; ++again) {
    ASSERT_LT(again, 200);
    Frames();
    wasGone = wasGone || Frame().finger->Host().Opacity() == 0;
  }
  // Opens the tutorial afresh for each of six frames around that moment, from four before it to
  // one after.
  for (int frame = again - 4; frame < again + 2; ++frame) {
    GameTeachingNode::CloseGameTeaching(true);
    Frames(3);
    Open(false, 994);
    Pass(0.5);
    Frames(frame);
    // The step asks for two touches. If one were lost, the next sentence wouldn't come.
    for (int touch = 0; touch < 2; ++touch) {
      Tap(Game().Seven().Host());
      Pass(0.1);
    }
    EXPECT_EQ(Words(), Text("game.run")) << "after frame " << frame;
  }
}

TEST_F(TeachingTest, TheTitleCanBeReadWhileTheDarkComesAndGoes) {
  Open();
  const auto watch = [](double seconds) {
    // Looks at each single frame, since a wrong colour for just one of them would be seen as a
    // flicker.
    for (; seconds > 0; seconds -= 0.02) {
      Stage::Frame(0.02);
      const float dark = Frame().veil->IsActive() ? Frame().veil->Host().Opacity() : 0;
      const bool isWhite = Frame().txt_Tittle->GetColor() == engine::Color();
      // On the light ground below 0.2 the title must not be white, on the dark above 0.7 it must
      // be. Between the two either colour passes.
      if (dark < 0.2f || dark > 0.7f) EXPECT_EQ(isWhite, dark > 0.7f) << dark;
    }
  };
  watch(2);
  Tap({540, 200});
  watch(0.5);
  Tap(Game().Seven().Host());
  watch(1);
}

TEST_F(TeachingTest, AMistakeBringsTheHintAndTheSameQuestion) {
  Open();
  ToTheTry();
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(Words(), Text("game.round"));
    Tap(Game().board->Other(Game().Seven()).Host());
    Pass(2.4);  // it can be read, beside what was wrong
    EXPECT_EQ(Words(), Text("game.target"));
    // The question is not put again while the hint is read: two loads before the first mistake,
    // and one more after each.
    EXPECT_EQ(Game().questions.size(), 2u + static_cast<size_t>(i));
    Pass(1);
  }
  ASSERT_EQ(Game().questions.size(), 5u);
  // The first entry belongs to the demonstration and is left out. The other four are the question
  // and its three repeats, all with the 7 in the same cell.
  EXPECT_EQ(std::count(Game().questions.begin() + 1, Game().questions.end(), Game().questions[1]),
            4);
  EXPECT_FALSE(Frame().ending->IsActive());
  Tap(Game().Seven().Host());
  Pass(1);
  EXPECT_TRUE(Frame().ending->IsActive());
  Tap(*Frame().AgainBtn);
  Frames(3);
  EXPECT_FALSE(Frame().ending->IsActive());
  // The game has begun anew, so its list holds just the first question.
  EXPECT_EQ(Game().questions.size(), 1u);
}

// Whoever still taps from the step before would close it unread.
TEST_F(TeachingTest, ASentenceIsReadBeforeATapClosesIt) {
  Open();
  Pass(0.5);
  ASSERT_EQ(Words(), Text("game.score"));
  // Nine taps in about half a second, on the very piece that the step would accept.
  for (int i = 0; i < 9; ++i) {
    Tap(Game().Seven().Host());
    Pass(0.06);
  }
  EXPECT_EQ(Words(), Text("game.score"));
  EXPECT_FALSE(Frame().finger->IsActive());
  Pass(1);
  // The words that invite a tap are fully visible now, and from here a tap does close the
  // sentence.
  EXPECT_EQ(Frame().talk->tapTxt->Opacity(), 1);
  Tap({540, 200});
  Pass(0.5);
  EXPECT_TRUE(Frame().finger->IsActive());
}

TEST_F(TeachingTest, WhatASentenceOffersDoesWhatItDoes) {
  Open(false, 993);
  Pass(2);
  // Another piece than the one offered: the sentence closes and the task appears, but no mistake
  // is counted.
  Tap(Game().board->Other(Game().Seven()).Host());  // dark: it only goes on
  Pass(0.5);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 0);
  EXPECT_EQ(Words(), Text("game.score"));
  Tap(*Frame().btn_Skip);
  Frames(3);
  Open(false, 993);
  Pass(2);
  // The offered piece itself: one tap both closes the sentence and gives the right answer.
  Tap(Game().Seven().Host());
  Pass(2);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
}

// In a puzzle nothing counts as wrong.
TEST_F(TeachingTest, WhoIsStuckGetsTheHint) {
  const std::string task = Text("game.score"), hint = Text("game.run");
  for (const bool isFull : {false, true}) {
    SCOPED_TRACE(isFull ? "a full board that doesn't fit" : "nothing is touched");
    Open(false, 993);
    Pass(2);
    Tap({540, 200});
    Pass(1);
    EXPECT_EQ(Words(), task);
    if (isFull) {
      // A full board asks for the hint itself, so it comes without the long wait.
      Game().GiveHint();
    } else {
      // With the second before it, 19 seconds have gone by without a touch, and the hint isn't
      // there yet. Two seconds later it is.
      Pass(18);
      EXPECT_EQ(Words(), task);
    }
    Pass(2);
    EXPECT_EQ(Words(), hint);
    Pass(10);  // until they play on
    EXPECT_EQ(Words(), hint);
    // This tutorial has one practice, so a single right answer brings its ending.
    Tap(Game().Seven().Host());
    Pass(2);
    EXPECT_TRUE(Frame().ending->IsActive());
    GameTeachingNode::CloseGameTeaching(true);
    Frames(3);
  }
}

// The run of right answers belongs to the plays.
TEST_F(TeachingTest, EndsAtAnyMomentAndLeavesThePlayerAsTheyWere) {
  // A run from earlier plays. The tutorial's own answers must not add to it or break it, wherever
  // it is left.
  SingleGamePlayerManager::GetSelfPlayer().currentContinueRightCount = 4;
  // Moments from the very start to well into the practice, so the back key meets a different step
  // each time.
  for (const double seconds : {0.02, 0.5, 1.3, 1.9, 2.4, 3.2, 4.0}) {
    SCOPED_TRACE(seconds);
    Open();
    for (double passed = 0; passed < seconds; passed += 0.1) {
      // Presses the right piece when the board is open and an empty spot otherwise, so the
      // tutorial keeps going forward until it is left.
      if (Game().IsOpen())
        Down(Game().Seven().Host().WorldRect().Center());
      else
        Down({540, 200});
      Pass(0.06);
      Up({540, 200});
    }
    PressBack();
    Pass(1);
    EXPECT_FALSE(IsThere());
    EXPECT_FALSE(SingleGameManager::Instance().currentGame);
    EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentContinueRightCount, 4);
  }
  // No script and no template exist for this number, so nothing may open.
  Open(false, 991);  // has none
  EXPECT_FALSE(IsThere());
}

TEST_F(TeachingTest, ItsEndStartsThePlayOnceAndWaitsForIt) {
  Open(true);
  Tap(*Frame().btn_Skip);
  // The skip button has asked the server for the play, and the tutorial stays on the screen until
  // the answer comes.
  EXPECT_FALSE(GameTeachingNode::gameTeachingNode->Starting().IsOver());
  Pass(10.1);  // nobody answers: the button is free again
  ASSERT_TRUE(IsThere());
  EXPECT_TRUE(GameTeachingNode::gameTeachingNode->Starting().IsOver());
  // Asks again after the first request ran out; this time the answer below starts the play and
  // closes the tutorial.
  Tap(*Frame().btn_Skip);
  wire::RequestStartGame_S2C start;
  start.set_record_id(7);
  start.set_game_id(990);
  start.set_game_level(1);
  start.set_game_mode(wire::CHALLENGE);
  start.set_game_type(wire::GAME_TYPE_NORMAL);
  MessageProcessor::AnalysisMessage(wire::WrapReply(start));
  Frames(3);
  EXPECT_FALSE(IsThere());
  EXPECT_TRUE(SingleGameManager::Instance().IsPlaying());
}

// Or who has read that it can't be played would come back to it.
TEST_F(TeachingTest, ABrokenGameClosesItsTutorial) {
  Open(true);
  // Without rounds the play can't be loaded, so Start fails and the player is told.
  tables["Game990PassConfig"] = JsonData();
  EXPECT_FALSE(Start(wire::CHALLENGE));
  Frames(3);
  EXPECT_FALSE(IsThere());
  EXPECT_TRUE(TipManager::IsUserAsked());
  // The error was expected here, and TearDown would count it as a failure.
  errors.clear();
}

// Tutorials that come as templates: two ways to name the next page, one behaviour.
TEST_F(TeachingTest, PagesAreClickedThroughOnceTheirTaskIsDone) {
  // This kind names its group in gameSteps and numbers its pages by Index; the other finds its
  // pages in a group called StepNode.
  templates["Prefab/GameTeaching/Game991Teaching"] = R"(
    <BaseTeaching gameSteps="pages"><Group name="pages">
      <BaseTeachingStep name="a" teaching="^"><Image name="trigger"/></BaseTeachingStep>
      <BaseTeachingStep name="b" Index="1" teaching="^" active="false"/>
    </Group></BaseTeaching>)";
  templates["Prefab/GameTeaching/Game992Teaching"] = R"(
    <BaseGameTeaching><Group name="StepNode">
      <GameTeachStep name="a" isDone="false"><Image name="trigger"/></GameTeachStep>
      <GameTeachStep name="b" active="false"><Image name="trigger"/></GameTeachStep>
    </Group></BaseGameTeaching>)";
  for (const int game : {991, 992}) {
    SCOPED_TRACE(game);
    Open(false, game);
    SceneObject& root = GameTeachingNode::gameTeachingNode->Host();
    const auto isShown = [&](const char* page) { return root.FindBelow(page)->IsActive(); };
    // Only the pages of 991 need this; the lookup gives null for those of 992.
    if (auto* page = root.FindBelow("a")->Get<BaseTeachingStep>()) page->Init(false, nullptr, true);
    // The task isn't done, so a tap must not turn the page.
    Tap({540, 960});
    EXPECT_TRUE(isShown("a"));
    if (auto* page = root.FindBelow("a")->Get<BaseTeachingStep>())
      page->isCan = true;
    else
      root.FindBelow("a")->Get<GameTeachStep>()->isDone = true;
    Tap({540, 960});
    EXPECT_FALSE(isShown("a"));
    EXPECT_TRUE(isShown("b"));
    // A tap on the last page closes 992, while 991 stays open.
    Tap({540, 960});
    EXPECT_EQ(IsThere(), game == 991);  // its last page stays, with its buttons
    GameTeachingNode::CloseGameTeaching(true);
    Frames(1);  // no finger opens the next one
  }
}

TEST_F(TeachingTest, TheHandStaysOnTheScreenWhereverItPoints) {
  SceneObject& page = PageManager::Instance().Host();
  auto* finger = Template::Create("Prefab/Game/Finger", &page)->Get<FingerTeaching>();
  SceneObject* place = SceneObject::Create("place", &page);
  finger->SetActive(true);
  // Points near the edges and in the middle, since near an edge the hand has to turn or it would
  // leave the screen.
  for (const float x : {30, 300, 540, 800, 1050})
    for (const float y : {130, 400, 960, 1850}) {
      SCOPED_TRACE(testing::Message() << x << " " << y);
      place->SetWorldPosition({x, y});
      const Routine showing = finger->Start(finger->Show(Gesture::Tap(*place).fingers[0], nullptr));
      Pass(0.5);
      // However the hand is turned, its origin must stay on the place it points to.
      EXPECT_LT(Distance(finger->hand->WorldPosition(), {x, y}), 0.1f);
      // Points on the outline of the hand in its own coordinates; if these three are inside the
      // screen, the hand can be seen.
      for (const Vec2 corner : {Vec2{104, -371}, Vec2{269, -324}, Vec2{-49, -168}}) {
        const Vec2 at = finger->hand->ToWorld(corner);
        EXPECT_TRUE((Rect{0, 0, 1080, 1920}.Contains(at))) << at.x << " " << at.y;
      }
    }
}

// The finger, the dark and the bubbles as scripts use them.
TEST_F(TeachingTest, ToolsCallBackOnce) {
  SceneObject& page = PageManager::Instance().Host();
  auto* finger = Template::Create("Prefab/Game/Finger", &page)->Get<FingerTeaching>();
  // No clicks to show: it calls back at once and stays hidden.
  finger->PlayClick(0, Say("none"));
  EXPECT_FALSE(finger->IsActive());
  finger->PlayClick({200, 300, 0}, 3, Say("clicked"));
  // Three clicks aren't finished after 0.8 seconds but are after 1.2.
  Pass(0.8);
  EXPECT_EQ(heard, Heard{"none"});
  Pass(0.4);
  finger->PlayDrag({0, 0, 0}, {500, 400, 0}, 1, Say("dragged"));
  Pass(1);
  EXPECT_EQ(heard, (Heard{"none", "clicked", "dragged"}));
  EXPECT_EQ(finger->Host().WorldPosition(), (Vec2{500, 400}));
  finger->PlayClick(-1, Say("never"));
  Pass(5);
  finger->Hide();

  heard.clear();
  auto* force = Template::Create("Prefab/Game/Force", &page)->Get<ForceTeaching>();
  // The size comes first, then the distance from the middle of the screen: 540 + 100 and 960 + 300
  // give the point 640, 1260 that is tapped below.
  force->ShowOption({200, 100, 0}, {100, 300, 0}, Say("there"));
  // Outside the opening, so it is swallowed and the force stays.
  Tap({100, 100});
  EXPECT_TRUE(force->IsActive());
  Tap({640, 1260});
  // The second tap finds nothing left to close; the callback must have come just once.
  Tap({640, 1260});
  auto* talk = Template::Create("Prefab/Game/Talk", &page)->Get<TalkTeaching>();
  talk->ShowTalk("game.score", true, Say("read"));
  Tap({100, 100});
  Tap({100, 100});
  auto* hint = Template::Create("Prefab/Game/Hint", &page)->Get<GameTeachWrongTips>();
  hint->Show("game.score", Say("gone"));
  Pass(0.1);
  // Too early: the bubble ignores taps until it has its full size, so "gone" is still missing a
  // second later.
  Tap({540, 960});  // still growing
  Pass(1);
  EXPECT_EQ(heard, (Heard{"there", "read"}));
  Tap({540, 960});
  Pass(0.5);
  EXPECT_EQ(heard, (Heard{"there", "read", "gone"}));
}

}  // namespace
