// stand-in
#include "game/ready/GameReadyNode.h"

#include "game/SingleGameManager.h"

EXPOSE(GameReadyDataModel, gameId)
EXPOSE(GameReadyNode, OpenGameReadyNode)
std::unique_ptr<GameReadyDataModel> GameReadyNode::gameReadyDataModel;

void GameReadyDataModel::Refresh(const wire::RequestGameDetail_S2C&) {}
void GameReadyNode::OpenGameReadyNode(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                                      wire::TrainSchemeEnum trainId, const wire::GameInfo*, bool) {
  gameReadyDataModel = std::make_unique<GameReadyDataModel>();
  gameReadyDataModel->gameId = gameId;
  gameReadyDataModel->trainId = trainId;
  SingleGameManager::Instance().RequestStartGame(gameMode, gameType, gameId, 1);
}
void GameReadyNode::RequestData() {}
