// Plays every game to rest with: whoever adds one finds it here.
#include "foundation/MultilingualManager.h"
#include "game/top/GameMenuNode.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/games/GameTest.h"

namespace {

class RelaxPlayTest : public GameTest, public testing::WithParamInterface<int> {
 protected:
  const int game = GetParam();
  // Taps the menu button in the top bar and lets half a second pass, so that the menu node can be
  // looked up and its buttons tapped.
  static GameMenuNode& OpenMenu() {
    Tap(Root().gameTop->baseOption->btnMenu->Host());
    Pass(0.5);
    return *NodeManager::GetNode<GameMenuNode>();
  }
};

TEST_P(RelaxPlayTest, BeginsAnewAndEndsWithoutAResult) {
  Manager().RequestStartGame(wire::CHALLENGE, wire::GAME_TYPE_RELAX_GAME, game, 1);
  wire::RequestStartGame_S2C start = Games::Started(game, 1, wire::CHALLENGE);
  // `Started` isn't told the type of game, so the reply gets it here, before it is wrapped, to
  // match the request.
  start.set_game_type(wire::GAME_TYPE_RELAX_GAME);
  MessageProcessor::AnalysisMessage(wire::WrapReply(start));
  // No frame runs between the reply and this check: such a game must be open at once.
  ASSERT_TRUE(Manager().currentGame && Manager().currentGame->IsOpen());
  Pass(3);
  EXPECT_FALSE(Root().gameTop->baseOption->timePill->IsActive());
  SceneObject* round = &Manager().currentGame->Round();
  // The `Ref` turns false when its object is destroyed, which a plain pointer couldn't show.
  const Ref<SceneObject> first = round;
  // No reply is handed in after this tap, so the new round must begin without the server.
  Tap(*OpenMenu().btnReset);
  EXPECT_FALSE(first) << "what it began runs on";
  EXPECT_TRUE(Manager().currentGame->IsOpen());
  Pass(3);
  Tap(*OpenMenu().btnExit);
  Pass(1);
  EXPECT_FALSE(Manager().currentGame);
  EXPECT_FALSE(NodeManager::GetNode<SingleGameRootNode>());
}

// Each piece that its page offers is there, and has a name.
TEST_P(RelaxPlayTest, HasWhatItOffers) {
  const std::string name = "Game" + std::to_string(game);
  const JsonData pieces = GameConfig::tables(name + "DataConfig", game);
  int kinds = 0;
  for (const JsonData& kind : GameConfig::tables(name + "TypeConfig", game)) {
    ++kinds;
    EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(kind["GameTypeName"].Text()));
    std::istringstream ids(kind["DateIds"].Text());
    // The ids are separated by commas: "3,7" looks up 3, then 7.
    for (std::string id; std::getline(ids, id, ',');) {
      const JsonData& piece = pieces.FindRow("MapId", id);
      ASSERT_TRUE(piece) << id;
      EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(piece["MapName"].Text())) << id;
    }
  }
  // With an empty table the loop checks nothing, and the test would pass.
  EXPECT_GT(kinds, 0);
}

INSTANTIATE_TEST_SUITE_P(Game, RelaxPlayTest, testing::ValuesIn(Games::All(true)),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
