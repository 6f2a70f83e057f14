#pragma once
#include "engine/Engine.h"
#include "share/Ability.h"

class GrowBar;
class RowList;

// An ability in a list: its symbol, its name, its value and a bar.
//
//   AbilityValue::ShowAll(*abilities, reply.brain_value());
class AbilityValue : public Component {
  COMPONENT(AbilityValue, Component)
 public:
  Ref<Image> icon;
  Ref<Text> nameTxt, valueTxt;
  // Beside the value, that of whom it is compared with.
  Ref<Text> comparedTxt;
  Ref<GrowBar> bar;

  // The six rows of a list, named by their `BRAIN_TYPE`.
  static void ShowAll(RowList& list, const wire::BrainValue& brainValue);
  // What was never trained has a dash for its value.
  void Show(const Ability& ability, const wire::BrainValue& brainValue);
  void Compare(float others);
};
