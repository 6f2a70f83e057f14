#pragma once
#include "engine/Engine.h"

// A game in the middle of an article: its picture, its name, and that it can be played.
class GameLink : public Component {
  COMPONENT(GameLink, Component)
 public:
  Ref<Image> tile, picture;
  Ref<Text> nameTxt;
  void Show(int game);
};
