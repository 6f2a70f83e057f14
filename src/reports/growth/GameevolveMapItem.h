#pragma once
#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"

class GrowBar;

// The progress in one game; the first one of an ability has its name above.
class GameevolveMapItem : public Component {
  COMPONENT(GameevolveMapItem, Component)
 public:
  Ref<SceneObject> heading, gameObj, words;
  Ref<Text> abilityTxt;
  Ref<Image> abilityImg, tile, gameImg;
  Ref<Text> gameNameText, gameEvolveText;
  Ref<GrowBar> EvolveCa;
  Optional<SceneObject> lockIamge;

  void Init(const wire::GameProcess& game, bool isFirstOfAbility);
};
