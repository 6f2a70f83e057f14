/*
 * Plays the free colouring game in its relaxing form: painting, zooming, the ground behind the
 * pieces and the menu. Show starts a drawing by its number, and TapNext follows the game's own
 * advice for one tap, the first of which chooses a colour. Tests that need something painted
 * therefore tap twice, or paint on the board directly. The board's colours and its undo steps tell
 * whether a touch has had any effect.
 */
#include "game/top/GameMenuNode.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "games/game39/Game39Node.h"
#include "tests/games/GameTest.h"
#include "ui/TipItem.h"
#include "ui/TipManager.h"

namespace game39 {
namespace {

class Game39RestTest : public GameTest {
 protected:
  static Game39Node& Show(int drawing) {
    // Has to be set before LoadGame, since the start message doesn't carry the drawing's number.
    SingleGameManager::Instance().GameDateId = drawing;
    wire::RequestStartGame_S2C start = Games::Started(39, 1, wire::CHALLENGE);
    start.set_game_type(wire::GAME_TYPE_RELAX_GAME);
    EXPECT_TRUE(SingleGameRootNode::LoadGame(start, GameConfig::ForRest(39)));
    Pass(0.2);
    return static_cast<Game39Node&>(*SingleGameManager::Instance().currentGame);
  }
  // at() throws when the game has no advice to give, so the test fails there instead of reading
  // past the end.
  static void TapNext(Game39Node& game) { Tap(game.Answer(true).fingers.at(0).places.at(0).Now()); }
};

TEST_F(Game39RestTest, EveryPieceOfEveryDrawingCanBePainted) {
  for (int drawing = 1; drawing <= 6; ++drawing) {
    SCOPED_TRACE(drawing);
    Game39Node& game = Show(drawing);
    const int count = game.board->Count();
    EXPECT_GE(count, 30);
    EXPECT_LE(count, 50);
    // One tap more than there are pieces: a drawing of 30 takes 31.
    for (int i = 0; i <= count; ++i) TapNext(game);  // a colour, then each piece
    EXPECT_TRUE(game.board->IsFinished());
    Pass(0.3);
    TapNext(game);
    EXPECT_TRUE(game.btnClose->IsActive());
  }
}

TEST_F(Game39RestTest, AFinishedPictureStaysWhole) {
  Game39Node& game = Show(1);
  // Finger 1 goes left and finger 2 right, from 100 to 300 off the middle. That asks for three
  // times the size, but the tests only want more than 1.2, as the view has limits of its own.
  const auto pinched = [&game] {
    const Vec2 middle = game.board->Host().WorldPosition();
    for (const float way : {-1.f, 1.f}) Down(middle + Vec2{100 * way, 0}, way > 0 ? 2 : 1);
    for (const float way : {-1.f, 1.f}) Move(middle + Vec2{300 * way, 0}, way > 0 ? 2 : 1);
    for (const float way : {-1.f, 1.f}) Up(middle + Vec2{300 * way, 0}, way > 0 ? 2 : 1);
    return game.board->view->content->Scale().x;
  };
  EXPECT_GT(pinched(), 1.2f);
  for (int i = 0; i < game.board->Count(); ++i) game.board->Paint(i, {0, 0, 1, 1});
  game.OnFinishClick();
  // The picture was still zoomed in from the first pinch, so 1 shows two things: finishing brought
  // it back, and the new pinch did nothing.
  EXPECT_EQ(pinched(), 1);
  game.LoadRoundScene();
  EXPECT_GT(pinched(), 1.2f) << "a new one";
}

TEST_F(Game39RestTest, ADrawingNeedsNoColoursOfItsOwn) {
  const auto packaged = GameConfig::tables;
  // Wraps the table source: the drawings come through with an empty list of colours, the other
  // tables as they are.
  GameConfig::tables = [packaged](const std::string& name, int game) {
    const JsonData table = packaged(name, game);
    if (name != "Game39DataConfig") return table;
    JsonData plain = JsonData::NewArray();
    for (JsonData row : table) plain.Add(row.Set("ItemColors", JsonData::NewArray()));
    return plain;
  };
  EXPECT_GT(Show(1).board->Count(), 0);
  // The source is shared by all tests in the program, so it must be put back.
  GameConfig::tables = packaged;
}

TEST_F(Game39RestTest, TheGroundIsPaintedOnlyWhenThatIsSwitchedOn) {
  Game39Node& game = Show(1);
  // Chooses a colour first; without one, a tap that paints nothing would prove nothing.
  TapNext(game);
  // In the middle of the board's width and 30 below its upper edge, where the ground shows.
  const Vec2 sky = game.board->Host().ToWorld({0, game.board->Host().LocalRect().Top() - 30});
  const auto before = game.board->Colors();
  Tap(sky);
  EXPECT_FALSE(game.board->CanUndo());
  game.SetBgBtnStute();
  Tap(sky);
  EXPECT_NE(game.board->Colors(), before);
  EXPECT_FALSE(game.board->IsFinished());
  game.board->Undo();
  // Painting the ground is a step like any other, and one undo takes it back.
  EXPECT_EQ(game.board->Colors(), before);
}

TEST_F(Game39RestTest, TheWordOnTheGroundLiesOnNoShadeAndIsSoonGone) {
  Game39Node& game = Show(1);
  TapNext(game);  // a colour, whose shade rises
  Pass(0.3);
  game.SetBgBtnStute();
  // Long enough for the shade to have risen and short enough for the word to be there still: it
  // has to be gone 0.2 seconds later.
  Pass(1.4);
  const TipItem* tip = TipManager::GetCurrentShowTip();
  ASSERT_TRUE(tip);
  for (int i = 0; i < game.shades->Count(); ++i)
    EXPECT_FALSE(tip->background->WorldRect().Overlaps(game.shades->At(i).Host().WorldRect()));
  Pass(0.2);
  EXPECT_FALSE(tip->IsShown());
}

TEST_F(Game39RestTest, TheMenuAsksBeforeAPictureIsLost) {
  Game39Node& game = Show(1);
  // Takes the menu's row as a pointer to member, so that one helper serves all three. It opens the
  // menu, taps the row and tells whether a question came up.
  const auto asks = [](Ref<SceneObject> GameMenuNode::* row) {
    Tap(Root().gameTop->baseOption->btnMenu->Host());
    Pass(0.5);
    Tap(*(NodeManager::GetNode<GameMenuNode>()->*row));
    Pass(0.5);
    return TipManager::GetCurrentShowTip() != nullptr;
  };
  const Ref<SceneObject> first = &game.Round();
  EXPECT_FALSE(asks(&GameMenuNode::btnReset));
  // The reference is empty once its round is gone. With nothing painted, the reset went through
  // without asking.
  EXPECT_FALSE(first);
  TapNext(game);
  // The first tap chose the colour, this one paints a piece, and from now on there is something to
  // lose.
  TapNext(game);
  const auto painted = game.board->Colors();
  for (const auto row : {&GameMenuNode::btnHelp, &GameMenuNode::btnExit, &GameMenuNode::btnReset}) {
    ASSERT_TRUE(asks(row));
    Tap(*TipManager::GetCurrentShowTip()->btnCancel);
    Pass(0.5);
    EXPECT_EQ(game.board->Colors(), painted);
  }
  ASSERT_TRUE(asks(&GameMenuNode::btnReset));
  Tap(*TipManager::GetCurrentShowTip()->btnSure);
  // A new round has no steps, so nothing to undo means that the painted one is gone.
  EXPECT_FALSE(game.board->CanUndo());
}

}  // namespace
}  // namespace game39
