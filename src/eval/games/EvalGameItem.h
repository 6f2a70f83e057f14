#pragma once
#include "engine/Engine.h"

// A game to warm up with: its picture, its name, and how the last play went.
class EvalGameItem : public Component {
  COMPONENT(EvalGameItem, Component)
 public:
  int gameId = 0;
  Ref<Image> tile, icon;
  Ref<Text> nameTxt, scoreTxt;

  void OnStart() override;

 private:
  void Refresh();
};
