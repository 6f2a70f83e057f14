#pragma once
#include <vector>

#include "engine/Engine.h"
#include "games/game38/Game38CaManeger.h"
#include "ui/RowList.h"
#include "ui/ScrollRectChildCenter.h"

namespace game38 {

// A wheel with the seconds of one phase.
class Game38Item : public Component {
  COMPONENT(Game38Item, Component)
 public:
  Ref<ScrollRectChildCenter> childCenter;
  Ref<RowList> textParent;
  bool IsNeedZore = false;  // a hold may be left out
  int textCount = 32;
  std::function<void(int)> onChanged;

  void Init();
  void ShowNum(int number);
  // The phase that runs now is warm.
  void SetWarm(bool isWarm);
};

// The rhythm of the breath: four wheels that are folded away until somebody wants them.
class Game38Operation : public Component {
  COMPONENT(Game38Operation, Component)
 public:
  Optional<Game38CaManeger> caManeger;
  Ref<SceneObject> operationCa, clickParent, icon;
  Ref<Text> label;
  std::vector<Ref<Game38Item>> items;
  // The user has turned a wheel.
  std::function<void()> onSet;

  void Init(Game38CaManeger& breath);
  void SetNum(int id, int value);
  // Folded away.
  void Refresh();
  void Switch();
  bool IsShown() const { return isShown_; }

 private:
  void Show(bool isShown, float seconds);
  bool isShown_ = false;
};

}  // namespace game38
