#pragma once
#include "engine/Engine.h"
#include "engine/controls/TextField.h"

// Says on its text how much still fits into a field.
class WordsLeft : public Component {
  COMPONENT(WordsLeft, Component)
 public:
  Ref<TextField> field;
  void OnStart() override;

 private:
  void Refresh();
};
