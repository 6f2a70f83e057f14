#pragma once
#include "engine/Engine.h"
#include "foundation/Timer.h"

class GameTop;
struct GameTopTemplate;

// The strip of the top bar with the menu button, the title and the time.
class TopBaseOption : public Component {
  COMPONENT(TopBaseOption, Component)
 public:
  Ref<GameTop> gameTop;
  Ref<SceneObject> btnMenu;
  Optional<Text> titleTxt;
  Ref<Text> gameTimer;

  void Init(GameTop* top);
  void RefreshTop(const GameTopTemplate* setting);
  void SetTitle();
  // In whole seconds, never below 0.
  void RefreshTimer(float time);
  void DisableMenuButton(bool interact);
};
