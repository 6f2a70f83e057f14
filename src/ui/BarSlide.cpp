/*
 * Moves a bar to the tab that was tapped. At the start it listens to each target item and may put
 * the bar at the one whose toggle is on; each tap then computes a new place and plays a position
 * animation towards it.
 */
#include "ui/BarSlide.h"

#include "engine/controls/Toggle.h"
#include "ui/CommonAnimation.h"
#include "ui/ItemStrip.h"
#include "ui/PointerListener.h"

EXPOSE(BarSlide, slider, horizontal, vertical, isSetDefaultPos, slideTime, targetItems, PlaySlide,
       AddTargetItem, SetTargetItemList)

void BarSlide::OnStart() {
  HOTFIX();
  for (const Ref<SceneObject>& item : targetItems) {
    if (!item) continue;
    const auto* toggle = item->Get<Toggle>();
    if (isSetDefaultPos && toggle && toggle->IsOn()) slider->SetPosition(PlaceFor(*item));
    item->GetOrAdd<PointerListener>()->onClick.Add(
        this, [this](SceneObject& tapped) { PlaySlide(&tapped); });
  }
}

Vec2 BarSlide::PlaceFor(const SceneObject& item) const {
  Vec2 place = slider->Position();
  // Takes off the distance from the bar's origin to its own middle, so the middles meet: an item
  // at 300 and a bar whose centre lies at 50 give 250.
  const Vec2 middle = ItemStrip::MiddleIn(*slider->Parent(), item) - slider->LocalRect().Center();
  // Just one axis changes, horizontal first; with neither set the bar stays where it is.
  if (horizontal)
    place.x = middle.x;
  else if (vertical)
    place.y = middle.y;
  return place;
}

void BarSlide::PlaySlide(SceneObject* go) {
  HOTFIX(go);
  if (!go) {
    slider->SetActive(false);
    return;
  }
  if (!slider->ActiveSelf()) {  // one that had gone slides in from nowhere
    slider->SetActive(true);
    slider->SetPosition(PlaceFor(*go));
  }
  auto* animation = slider->GetOrAdd<CommonAnimation>();
  // Drops what an earlier slide set up. The new one starts from the bar's present position, so a
  // tap during a slide doesn't make it jump.
  animation->Clear();
  animation->point = animation->easeOut = true;
  const Vec2 from = slider->Position(), to = PlaceFor(*go);
  animation->pointList = {{from.x, from.y, 0}, {to.x, to.y, 0}};
  animation->pointTime = slideTime;
  animation->Play();
}

void BarSlide::AddTargetItem(SceneObject* target) {
  HOTFIX(target);
  targetItems.emplace_back(target);
}

void BarSlide::SetTargetItemList(std::vector<Ref<SceneObject>> targetList) {
  HOTFIX(targetList);
  targetItems = std::move(targetList);
}
