#pragma once
#include "engine/Engine.h"
#include "games/game1/Game1Rules.h"

namespace game1 {

enum class STATETYPE { NORMAL, UNIVERSAL };

// The colours of stations and engines, counted from 1.
Color ColorOf(int number);

// A station, which is home to the engines in its colour.
class TargetGrid : public Component {
  COMPONENT(TargetGrid, Component)
 public:
  Ref<Image> Pic, window;  // the roof; it has light when somebody has come home
  Ref<Image> halo;         // what a mark goes round: stations stand wall to wall
  Ref<SceneObject> OffSet, universal, Bg, chimney;
  Ref<Text> Num;
  STATETYPE State = STATETYPE::NORMAL;
  std::string TargetID;

  void SetProperty(const Game1Cell& cell);
  // Takes engines of all colours in, or only its own.
  void RepState(STATETYPE state);
  bool IsHomeOf(const std::string& targetId) const;
  // The window lights up and the chimney puffs once.
  void Welcome();
};

}  // namespace game1
