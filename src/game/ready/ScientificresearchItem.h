#pragma once
#include "engine/Engine.h"

// A row of the research list: opens a test game.
class ScientificresearchItem : public Component {
  COMPONENT(ScientificresearchItem, Component)
 public:
  int gameId = 0;
  bool isAdd = false;  // lately
  Ref<Image> ground, icon;
  Ref<Text> gameName;

  void OnStart() override;
};
