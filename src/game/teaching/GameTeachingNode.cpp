// stand-in
#include "game/teaching/GameTeachingNode.h"

#include "game/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"

EXPOSE(GameTeachingNode)
Ref<GameTeachingNode> GameTeachingNode::gameTeachingNode;

void GameTeachingNode::OpenGameTeaching(int gameId, wire::GameMode gameMode,
                                        wire::GameType gameType, bool isOverPlayGame,
                                        GameTeachingTypeEnum, wire::TrainSchemeEnum) {
  if (isOverPlayGame)
    SingleGameManager::Instance().RequestStartGame(gameMode, gameType, gameId,
                                                   GameReadyNode::gameReadyDataModel->gameLevel);
}
void GameTeachingNode::CloseGameTeaching(bool) {}
void GameTeachingNode::LoadGameTeaching(const std::string&, bool) {}
void GameTeachingNode::Open() { Node::Open(); }
void GameTeachingNode::Close(bool isActiveClose) { Node::Close(isActiveClose); }
