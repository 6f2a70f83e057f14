/*
 * Opens the panel for one game, builds the tutorial in it and decides what follows its end. The
 * arguments of OpenGameTeaching stay on the node until CloseGameTeaching uses them for the report
 * and for the choice between closing the panel and starting the play. The static
 * `gameTeachingNode` is how tutorials find the panel, from its opening until Close clears it. A
 * start that has been asked for is kept in `starting_` and holds off further calls until it is
 * over.
 */
#include "game/teaching/GameTeachingNode.h"

#include "game/GameReadyDataModel.h"
#include "game/GameTutorial.h"
#include "game/play/SingleGameManager.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/UIUtils.h"

EXPOSE(GameTeachingNode, gameTeachingNode, gameTeachingType, GameTeachNode, teachName,
       isOverPlayGame, gameId, gameMode, gameType, trainId, OpenGameTeaching, CloseGameTeaching,
       (LoadGameTeaching, int), (LoadGameTeaching, const std::string&, bool))

Ref<GameTeachingNode> GameTeachingNode::gameTeachingNode;

void GameTeachingNode::OpenGameTeaching(int gameId, wire::GameMode gameMode,
                                        wire::GameType gameType, bool isOverPlayGame,
                                        GameTeachingTypeEnum teachingType,
                                        wire::TrainSchemeEnum trainId) {
  HOTFIX_STATIC(gameId, gameMode, gameType, isOverPlayGame, teachingType, trainId);
  auto* node = NodeManager::OpenFloatNode<GameTeachingNode>();
  if (!node) return;
  // This and the fields below must be set before the loading: a tutorial may read them as it
  // wakes, and a game without one goes straight on to CloseGameTeaching.
  gameTeachingNode = node;
  node->gameId = gameId;
  node->gameMode = gameMode;
  node->gameType = gameType;
  node->trainId = trainId;
  node->isOverPlayGame = isOverPlayGame;
  node->gameTeachingType = teachingType;
  node->isReported_ = false;
  node->LoadGameTeaching(gameId);
}

void GameTeachingNode::Init() {
  Node::Init();
  UIUtils::ShowWhole(Host());
}

void GameTeachingNode::LoadGameTeaching(int id) {
  HOTFIX(id);
  teachName = std::to_string(id);
  LoadGameTeaching(teachName, false);
}

void GameTeachingNode::LoadGameTeaching(const std::string& id, bool isAgain) {
  HOTFIX(id, isAgain);
  const GameTutorial tutorial(id);
  // A first load leaves a tutorial of this name standing. A replay skips the check, since it could
  // find the old one and build nothing.
  if (!isAgain && GameTeachNode->Find(tutorial.name)) return;
  GameTeachNode->DestroyChildren();
  SceneObject* made = nullptr;
  if (tutorial.isTemplate) {
    made =
        BundleManager::Instance().GetGameObject(tutorial.name, "GameTeaching", GameTeachNode.Get());
  } else if (tutorial.component) {
    made = SceneObject::Create(tutorial.name, GameTeachNode.Get());
    made->Fill();
    made->Add(*tutorial.component);
  }
  // Neither template nor component, or no object came of it: the player goes on as after a
  // finished tutorial and isn't left with an empty panel.
  if (!made) CloseGameTeaching(true);
}

void GameTeachingNode::CloseGameTeaching(bool isFinishTraching) {
  HOTFIX_STATIC(isFinishTraching);
  GameTeachingNode* node = gameTeachingNode.Get();
  // While a start is pending, another tap on skip or end is ignored, so the play isn't requested
  // twice.
  if (!node || !node->starting_.IsOver()) return;
  // These end here, without a report and without a play, whatever `isOverPlayGame` says.
  if (node->gameTeachingType == GameTeachingTypeEnum::Eval ||
      node->gameType == wire::GAME_TYPE_RELAX_GAME)
    return node->Close();
  // One report for each opening: a second try after a failed start, or the end of a replay, finds
  // the flag set. An unfinished tutorial leaves the flag as it is.
  if (isFinishTraching && !std::exchange(node->isReported_, true)) {
    wire::ReportPlayGameGuide_C2S report;
    report.set_game_id(node->gameId);
    report.set_game_mode(node->gameMode);
    MessageProcessor::Send(report);
  }
  if (!node->isOverPlayGame) return node->Close();
  SingleGameManager& manager = SingleGameManager::Instance();
  if (node->gameMode == wire::TEST_GAME) return manager.RequestTestGameStart(node->gameId);
  const auto& ready = GameReadyDataModel::latest;
  node->starting_ = manager.RequestStartGame(node->gameMode, node->gameType, node->gameId,
                                             ready ? ready->gameLevel : 1);
}

void GameTeachingNode::Open() {
  HOTFIX();
  Node::Open();
  (void)Start(HideStatusBar());
}

Routine GameTeachingNode::HideStatusBar() {
  co_await Seconds(0.5);
  RuntimeTool::SetStatusBarActivity(false, true, false, false);
}

void GameTeachingNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (IsClosing()) return;
  // From here on CloseGameTeaching finds no panel and does nothing.
  gameTeachingNode = nullptr;
  // Who leaves while a play is being started doesn't want it any more.
  if (isActiveClose && !starting_.IsOver()) SingleGameManager::Instance().GameExit(false);
  Node::Close(isActiveClose);
}
