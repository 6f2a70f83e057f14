/*
 * Finds the way through a page afresh on each call, by walking the whole stage for text fields and
 * main buttons that can be reached now. Move goes round among the fields alone, while Finish looks
 * at the single step after its field. Nothing is remembered between calls, so a changed page needs
 * no update here.
 */
#include "engine/controls/Form.h"

#include <algorithm>
#include <vector>

#include "engine/controls/Button.h"
#include "engine/controls/OffLook.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextField.h"
#include "engine/scene/Stage.h"

namespace engine {
namespace {

// Whether a finger could get there, perhaps after scrolling. What lies under another panel is out
// of reach.
bool IsInReach(const SceneObject& object) {
  const auto* list = object.GetAbove<ScrollView>();
  // Inside a list, the centre of the list is tested in place of the object's own, which may be
  // scrolled out of view.
  const SceneObject& seen = list ? list->Host() : object;
  const SceneObject* front = Pointers::Hit(seen.WorldRect().Center());
  return front && front->IsInside(seen);
}

// All fields and main buttons, in their order.
std::vector<Control*> Steps() {
  std::vector<Control*> steps;
  for (Control* control : Stage::Root().GetAllBelow<Control>()) {
    const bool isField = control->Type().Is(TextField::typeInfo) && control->IsInteractable();
    // A main button counts even while it is switched off, so it keeps its place in the order;
    // Finish checks that before clicking.
    const bool isMain = control->Type().Is(Button::typeInfo) && control->Get<OffLook>();
    if ((isField || isMain) && control->IsRunning() && IsInReach(control->Host()))
      steps.push_back(control);
  }
  return steps;
}

}  // namespace

void Form::Move(const TextField& from, bool back) {
  std::vector<Control*> fields = Steps();
  std::erase_if(fields, [](const Control* step) { return !step->Type().Is(TextField::typeInfo); });
  if (back) std::reverse(fields.begin(), fields.end());
  const auto own = std::find(fields.begin(), fields.end(), &from);
  if (own == fields.end()) return;
  // Behind the last field comes the front one. With a single field that is the field itself, which
  // gets the focus again.
  auto* next = static_cast<TextField*>(own + 1 == fields.end() ? fields.front() : own[1]);
  next->Focus();
  if (auto* list = next->Host().GetAbove<ScrollView>()) list->BringIntoSight(next->Host());
}

void Form::Finish(TextField& from) {
  const std::vector<Control*> steps = Steps();
  const auto own = std::find(steps.begin(), steps.end(), &from);
  // Chosen before the field is left, because the steps may differ afterwards, and checked again
  // before the click.
  Ref<Button> button;
  if (own != steps.end() && own + 1 != steps.end() && own[1]->Type().Is(Button::typeInfo))
    button = static_cast<Button*>(own[1]);
  from.LeaveFocus();  // whoever waits for the text may have changed the page
  if (button && button->IsRunning() && button->IsInteractable()) Pointers::Click(button->Host());
}

}  // namespace engine
