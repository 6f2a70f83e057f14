#pragma once
#include "engine/Engine.h"

// A list to choose: an ability, a game, a day or a week.
class RankGameItem : public Component {
  COMPONENT(RankGameItem, Component)
 public:
  Ref<Image> tile, icon;  // of a game
  Ref<Text> label;
  // Behind the one that is chosen.
  Ref<SceneObject> mark;
  int gameRankId = 0;

  void SetSpriteAndName(const SpriteRef& picture, const std::string& name);
  void Select(bool isSelect);
};
