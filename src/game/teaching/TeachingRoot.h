#pragma once
#include "engine/Engine.h"

class GameTeachingNode;
class MultilingualText;

// What all tutorials have: their title, the way out and the way back to the beginning.
class TeachingRoot : public Component {
  COMPONENT(TeachingRoot, Component)
 public:
  Optional<GameTeachingNode> teachingNode;
  Optional<MultilingualText> txt_Tittle, text_Content;  // the closing words
  Optional<SceneObject> AgainBtn, EndBtn, btn_Skip;

  void SetTittle();
  // By the skip button, too: whoever skips has seen enough.
  void End();
  void Replay();

 protected:
  // Finds the panel and binds what there is.
  void SetUp();
};
