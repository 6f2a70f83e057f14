#pragma once
#include <string>

#include "engine/Engine.h"

// Where a game has its tutorial: the component `Game{N}Teaching`, or a template of that name.
struct GameTutorial {
  explicit GameTutorial(const std::string& gameId);
  static bool Exists(int gameId);

  std::string name;
  const TypeInfo* component = nullptr;
  bool isTemplate = false;
};
