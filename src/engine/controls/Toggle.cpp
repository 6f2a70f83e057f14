/*
 * Switches a control on and off and lets a group decide for its members. A tap or a call goes
 * through SetOn, which changes a lone toggle itself but hands a joined one to its group's Switch;
 * there both toggles involved flip before any listener hears of it. OnEnable looks for the group,
 * so until then a toggle acts alone.
 */
#include "engine/controls/Toggle.h"

#include "engine/motion/Tween.h"

namespace engine {
namespace {
constexpr float kSwitchTime = 0.15f;
}

EXPOSE(Toggle, onChanged, isOn, mark, off, knob, group, IsOn, SetOn)
EXPOSE(ToggleGroup, onChanged, allowNone, Current)

void Toggle::SetOn(bool on, bool tell) {
  // Switch relies on this check, since it flips isOn instead of assigning it.
  if (on == isOn) return;
  if (joined_) return joined_->Switch(*this, on, tell);
  isOn = on;
  Show(true);
  if (tell) onChanged(on);
}

void Toggle::OnPointer(PointerEvent& event) {
  if (event.kind == kClick && IsInteractable()) SetOn(joined_ || !isOn);
}

void Toggle::OnEnable() {
  ToggleGroup* wanted = group ? group.Get() : Host().GetAbove<ToggleGroup>();
  if (joined_ != wanted) {
    if (joined_) joined_->Leave(*this);
    joined_ = wanted;
    if (wanted) wanted->Join(*this);
  }
  Show(false);
}

void Toggle::Changed() {
  Super::Changed();
  Show(false);
}

void Toggle::CopyFrom(const Component& other) {
  Super::CopyFrom(other);
  // In the original the knob may already stand on the other side, so a copy could not measure the
  // place anew.
  knobPlace_ = static_cast<const Toggle&>(other).knobPlace_;
}

void Toggle::Show(bool animate) {
  if (!IsRunning()) return;  // shown once it is enabled, when all sizes hold
  const auto fade = [&](const Optional<Graphic>& part, bool seen) {
    if (!part) return;
    const float opacity = seen ? 1 : 0;
    if (animate)
      Tween::Opacity(part->Host(), opacity, kSwitchTime);
    else
      part->Host().SetOpacity(opacity);
  };
  fade(mark, isOn);
  fade(off, !isOn);
  if (!knob) return;
  SceneObject& object = knob->Host();
  const float middle = object.Parent()->LocalRect().Center().x;
  // Measured once, at the first showing. With the parent's middle at 50 and the knob's centre at
  // 20 it is -30, so that on puts the centre at 80.
  if (std::isnan(knobPlace_))
    knobPlace_ = object.Position().x + object.LocalRect().Center().x - middle;
  const Vec2 place{middle + (isOn ? -knobPlace_ : knobPlace_) - object.LocalRect().Center().x,
                   object.Position().y};
  if (animate)
    Tween::Position(object, place, kSwitchTime);
  else
    object.SetPosition(place);
}

Toggle* ToggleGroup::Current() const {
  for (const Ref<Toggle>& member : members_)
    if (member && member->isOn) return member.Get();
  return nullptr;
}

void ToggleGroup::OnStart() {
  if (allowNone || Current()) return;
  for (const Ref<Toggle>& member : members_) {
    if (!member) continue;
    // Held by a reference of its own, because listeners called by Switch may destroy the toggle.
    const Ref<Toggle> first = member;
    Switch(*first, true, true);
    if (first) first->Show(false);  // nothing moves while a page opens
    return;
  }
}

void ToggleGroup::Join(Toggle& toggle) {
  std::erase_if(members_, [](const Ref<Toggle>& member) { return !member; });
  // A newcomer that is on wins, and the others go off without an event. It is added only
  // afterwards, or the loop would switch it off as well.
  if (toggle.isOn)
    while (Toggle* other = Current()) {
      other->isOn = false;
      other->Show(false);
    }
  members_.emplace_back(&toggle);
}

void ToggleGroup::Leave(Toggle& toggle) {
  std::erase_if(members_, [&](const Ref<Toggle>& member) { return member == &toggle; });
}

void ToggleGroup::Switch(Toggle& toggle, bool on, bool tell) {
  if (!on && !allowNone) return;
  // All stand as they will before anybody hears of it.
  const Ref<Toggle> before = on ? Current() : nullptr, now = &toggle;
  for (const Ref<Toggle>& changed : {before, now}) {
    if (!changed) continue;
    changed->isOn = !changed->isOn;
    changed->Show(true);
  }
  if (!tell) return;
  const Ref<ToggleGroup> self = this;
  if (before) before->onChanged(false);
  if (now) now->onChanged(on);
  if (self) onChanged();
}

}  // namespace engine
