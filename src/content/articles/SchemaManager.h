#pragma once
#include "engine/Engine.h"
#include "net/protocol/content.pb.h"

// Follows the links behind pictures of articles, questions and messages: to a game.
class SchemaManager {
 public:
  // Once, at the start of the app.
  static void Connect();
  static void OpenSchema(const wire::SchemaItem& link);

 private:
  // 0 for what is no game, or one that this version doesn't have yet.
  static int GameOf(const wire::SchemaItem& link);
  static SceneObject* MakeCard(const wire::SchemaItem& link, SceneObject& block);
};
