// A match on the real page against the back end.
#include "eval/battle/BattleGame1Page.h"
#include "eval/battle/BattleGamePlayer.h"
#include "eval/battle/BattleGameTop.h"
#include "eval/battle/BattleMatchingNode.h"
#include "net/CommonOperateResultManager.h"
#include "tests/account/AccountTest.h"

namespace {

// Signs in, starts a match and plays it with fingers on the page, while the server can be told to
// fail or the line can be cut.
class BattleTest : public AccountTest {
 protected:
  static BattleGame1Page* Page() {
    // Null while another page is open, which is why the waits test Page() before they look into
    // it.
    return dynamic_cast<BattleGame1Page*>(PageManager::Instance().currentPage.Get());
  }
  void SignIn() {
    Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
    ASSERT_TRUE(Until([] { return IsPage("QuestionsAssessedPage"); })) << Said();
    Pass(1);
  }
  void Begin() {
    SignIn();
    BattleMatchingNode::OpenBattleMatching(1);
    ASSERT_TRUE(Until([] { return Page() && Page()->canOperation; }));
  }
  void BreakLine(double seconds) {
    // The network of the client goes first and comes back last. The server is reachable again at
    // once, so it is the client's side that keeps the line down for the given seconds.
    Web::SetNetwork(false);
    server->SetReachable(false);  // ends what is open
    server->SetReachable(true);
    Pass(seconds);
    Web::SetNetwork(true);
  }
  // Asked anew whenever it is needed, because the sides change from game to game.
  static int OwnNet() { return Page()->battleGameTop->battleGamePlayer1->user.battle_index(); }
  // Pulls from dot to dot, further than to the neighbour as fingers do.
  static void Pull(const battle::Line& line) {
    const auto place = [](const battle::Dot& dot) {
      const SceneObject& item = Page()->GetTargetItem(OwnNet(), dot.row, dot.column)->Host();
      return item.ToWorld({});
    };
    const Vec2 from = place(line.from), to = place(line.to);
    // The finger stops and lifts at 0.7 of the way: with dots 100 apart, 70 from the first one.
    // That has to be enough for the line to be drawn.
    Fingers::Drag(from, from + (to - from) * 0.7f);
    Fingers::Up(from + (to - from) * 0.7f);
    Pass(0.02);
  }
};

TEST_F(BattleTest, AMatchGoesToItsEndThoughTheLineBreaksInTheMiddle) {
  Begin();
  int turns = 0, games = 1;
  // Taking the first choice each time leaves no chance in the moves of this side.
  const auto pick = [](size_t) { return size_t{0}; };
  while (Page()->gameRunning) {
    // Keeps a match that never ends from running forever.
    ASSERT_LT(++turns, 200);
    // Noted before the pull, since a won game can lead to a new one with other sides before the
    // checks below.
    const int net = OwnNet(), game = Page()->currentGameCount;
    const auto line = Page()->GetBoard().Choose(net, false, pick);
    ASSERT_TRUE(line);
    Pull(*line);
    ASSERT_TRUE(Page()->GetBoard().IsDrawn(net, *line)) << line->Text();
    EXPECT_FALSE(Page()->canOperation) << "one line a turn";
    if (Page()->GetBoard().HasWon(net)) {
      Pass(1);
      EXPECT_EQ(OwnNet(), net) << "sides change with the next game";
      if (Page()->gameRunning) BreakLine(1);
    }
    // A longer break in the middle of a game. The check at the end of the loop then shows whether
    // the line drawn before it is still on the board.
    if (turns == 3) BreakLine(8);
    // Goes on when it is this side's turn again or the match is over, whichever comes first.
    ASSERT_TRUE(Until([] { return !Page()->gameRunning || Page()->canOperation; }, 60))
        << Said() << LoginSession::logining;
    if (Page()->currentGameCount != game)
      ++games;
    else if (Page()->gameRunning)
      EXPECT_TRUE(Page()->GetBoard().IsDrawn(net, *line)) << "the server has it, too";
  }
  EXPECT_GE(games, 2);
  Tap(Page()->battleGameTop->btnLeave);
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); }));
}

TEST_F(BattleTest, ASearchEndsWhenItIsRefusedAndSurvivesABrokenLine) {
  SignIn();
  CommonOperateResultManager::Instance().Init();
  // Whether the server refuses or reports an error, the search has to close by itself.
  for (const auto what : {backend::Trouble::Refuse, backend::Trouble::Error}) {
    server->Misbehave({.what = what, .at = "BATTLE_MATCHING_C2S", .code = wire::ERROR_PARAM});
    BattleMatchingNode::OpenBattleMatching(1);
    EXPECT_TRUE(Until([] { return !NodeManager::GetNode<BattleMatchingNode>(); }));
    Pass(1);
  }

  // Cancelled, and begun anew at once.
  BattleMatchingNode::OpenBattleMatching(1);
  Pass(0.6);
  NodeManager::GetNode<BattleMatchingNode>()->Close();
  Pass(0.6);
  BattleMatchingNode::OpenBattleMatching(1);
  ASSERT_TRUE(Until([] { return Page() && Page()->canOperation; }));
  // Giving up ends the match and leads back to the main page, from where the next search begins.
  MessageProcessor::Send(wire::BattleGameGaveUp_C2S());
  ASSERT_TRUE(Until([] { return IsPage("MainPage"); }));
  Pass(1);

  // In the midst of the search, and just when somebody is found.
  for (const double seconds : {1.0, 4.05}) {
    BattleMatchingNode::OpenBattleMatching(1);
    Pass(seconds);
    BreakLine(4);
    // After the break the search must still lead into a match that can be played.
    ASSERT_TRUE(Until([] { return Page() && Page()->canOperation; }, 30)) << seconds;
    MessageProcessor::Send(wire::BattleGameGaveUp_C2S());
    ASSERT_TRUE(Until([] { return IsPage("MainPage"); }));
    Pass(1);
  }
}

TEST_F(BattleTest, ADragEndsWithTheTurnAndALineWithoutAnEchoGoes) {
  Begin();
  const battle::Line line{{2, 2}, {3, 2}};
  server->Misbehave({.what = backend::Trouble::Refuse, .at = "BATTLE_ACTION_C2S"});
  Pull(line);
  // The line appears at once, before the server has answered; when the turn is over without its
  // echo, it is taken back.
  EXPECT_TRUE(Page()->GetBoard().IsDrawn(OwnNet(), line));
  ASSERT_TRUE(Until([] { return !Page()->isSelfRound; }));
  EXPECT_FALSE(Page()->GetBoard().IsDrawn(OwnNet(), line)) << "the other one never saw it";

  ASSERT_TRUE(Until([] { return Page()->canOperation; }));
  // Chosen from the board, because the other player has moved in the meantime.
  const auto free = Page()->GetBoard().Choose(OwnNet(), true, [](size_t) { return size_t{0}; });
  const SceneObject& dot =
      Page()->GetTargetItem(OwnNet(), free->from.row, free->from.column)->Host();
  const Vec2 from = dot.ToWorld({}), to = from + Vec2{30, 30};
  Fingers::Drag(from, to);
  EXPECT_TRUE(Page()->previewLine->IsActive());
  // The finger stays down until the turn runs out. The preview must vanish then, and neither
  // moving on nor lifting the finger may bring it back.
  ASSERT_TRUE(Until([] { return !Page()->isSelfRound; }));
  EXPECT_FALSE(Page()->previewLine->IsActive());
  Fingers::Move(from + Vec2{0, -150});
  Fingers::Up(from + Vec2{0, -150});
  EXPECT_FALSE(Page()->previewLine->IsActive());

  // The back key asks; whoever gives up is back where battles begin.
  Fingers::PressBack();
  Pass(0.5);
  EXPECT_EQ(Said(), TextOf("150500090"));
  AppTest::Tap("btnSure");
  EXPECT_TRUE(Until([] { return IsPage("MainPage"); }));
}

}  // namespace
