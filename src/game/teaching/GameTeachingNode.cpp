// stand-in
#include "game/teaching/GameTeachingNode.h"

EXPOSE(GameTeachingNode)
Ref<GameTeachingNode> GameTeachingNode::gameTeachingNode;

void GameTeachingNode::OpenGameTeaching(int, wire::GameMode, wire::GameType, bool,
                                        GameTeachingTypeEnum, wire::TrainSchemeEnum) {}
void GameTeachingNode::CloseGameTeaching(bool) {}
void GameTeachingNode::LoadGameTeaching(const std::string&, bool) {}
void GameTeachingNode::Open() { Node::Open(); }
void GameTeachingNode::Close(bool isActiveClose) { Node::Close(isActiveClose); }
