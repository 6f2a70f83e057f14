#pragma once
#include "net/protocol/content.pb.h"

// Follows the links behind pictures of articles, questions and messages: to a game.
class SchemaManager {
 public:
  // Once, at the start of the app.
  static void Connect();
  static void OpenSchema(const wire::SchemaItem& link);
};
