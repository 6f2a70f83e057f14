/*
 * Ties links in content to games. Connect registers OpenSchema for taps and MakeCard for building
 * a card inside a block. Both first ask GameOf, so a link without a known game neither opens
 * anything nor gets a card.
 */
#include "content/articles/SchemaManager.h"

#include <charconv>

#include "content/articles/GameLink.h"
#include "engine/template/Template.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "share/DailyArticleContentItem.h"
#include "ui/PointerListener.h"

void SchemaManager::Connect() {
  DailyArticleContentItem::linkTapped.Add(&Stage::Lasting(), &SchemaManager::OpenSchema);
  DailyArticleContentItem::makeLink = &SchemaManager::MakeCard;
}

int SchemaManager::GameOf(const wire::SchemaItem& link) {
  const std::string& param = link.param();
  const char* const end = param.data() + param.size();
  int game = 0;
  // The whole parameter has to be a number: "12" passes, "12a" stops before the end, and an empty
  // or overflowing one reports an error.
  const auto read = std::from_chars(param.data(), end, game);
  if (link.schema() != wire::SCHEMA_GAME || read.ec != std::errc() || read.ptr != end) return 0;
  return SingleGameManager::GameRow(game) ? game : 0;
}

SceneObject* SchemaManager::MakeCard(const wire::SchemaItem& link, SceneObject& block) {
  const int game = GameOf(link);
  SceneObject* card = game ? Template::Create("Prefab/Content/GameLink", &block) : nullptr;
  if (!card) return nullptr;
  card->Get<GameLink>()->Show(game);
  // The link is captured by copy, so the card doesn't depend on the message it came from.
  PointerListener::Get(card)->onClick.Add(card, [link] { OpenSchema(link); });
  return card;
}

void SchemaManager::OpenSchema(const wire::SchemaItem& link) {
  const int game = GameOf(link);
  if (!game) return;
  const bool isRelax = SingleGameManager::GetGameIsMeditationType(game);
  GameReadyNode::OpenGameReadyNode(wire::CHALLENGE,
                                   isRelax ? wire::GAME_TYPE_RELAX_GAME : wire::GAME_TYPE_NORMAL,
                                   game, wire::TRAIN_SCHEME_ENUM_UNKNOWN, nullptr, true);
}
