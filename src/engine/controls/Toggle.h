#pragma once
#include "engine/controls/Control.h"
#include "engine/draw/Graphic.h"

namespace engine {

class ToggleGroup;

// On or off, by a tap. `mark` is seen while it is on, `off` while it is off; a switch also moves
// its `knob` from one side to the other.
class Toggle : public Control {
  COMPONENT(Toggle, Control)
 public:
  Event<bool> onChanged;

  bool IsOn() const { return isOn; }
  void SetOn(bool on, bool tell = true);

  unsigned Handles() const override { return kPress | kRelease | kClick; }
  void OnPointer(PointerEvent& event) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimate() override;
  void Changed() override;

 private:
  friend class ToggleGroup;
  bool isOn = false;
  Optional<Graphic> mark, off, knob;
  // Without one set, the nearest group above counts.
  Optional<ToggleGroup> group;
};

// At most one of its toggles is on; exactly one unless `allowNone`.
class ToggleGroup : public Component {
  COMPONENT(ToggleGroup, Component)
 public:
  Event<> onChanged;
  Toggle* Current() const;
  const std::vector<Ref<Toggle>>& Members() const { return members_; }

 private:
  friend class Toggle;
  void Join(Toggle& toggle);
  void Leave(Toggle& toggle);
  bool allowNone = false;
  std::vector<Ref<Toggle>> members_;
};

}  // namespace engine
