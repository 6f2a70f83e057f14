#include "content/articles/SchemaManager.h"

#include <charconv>

#include "game/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "share/DailyArticleContentItem.h"

void SchemaManager::Connect() {
  DailyArticleContentItem::linkTapped.Add(&Stage::Lasting(), &SchemaManager::OpenSchema);
}

void SchemaManager::OpenSchema(const wire::SchemaItem& link) {
  const std::string& param = link.param();
  const char* const end = param.data() + param.size();
  int game = 0;
  const auto read = std::from_chars(param.data(), end, game);
  if (link.schema() != wire::SCHEMA_GAME || read.ec != std::errc() || read.ptr != end) return;
  // A game that this version doesn't have yet.
  if (!SingleGameManager::GameRow(game)) return;
  const bool isRelax = SingleGameManager::GetGameIsMeditationType(game);
  GameReadyNode::OpenGameReadyNode(wire::CHALLENGE,
                                   isRelax ? wire::GAME_TYPE_RELAX_GAME : wire::GAME_TYPE_NORMAL,
                                   game, wire::TRAIN_SCHEME_ENUM_UNKNOWN, nullptr, true);
}
