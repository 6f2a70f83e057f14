/*
 * Keeps one chart column in step with its value: Init writes the number and sets the marks to the
 * height the diagram gives for it, and the toggle then shows or hides them with the bubble. The
 * bubble takes its place only when it is switched on, so Init has to come before InitRefresh or a
 * choice.
 */
#include "ui/BrokenLineSelectItem.h"

#include <cmath>

#include "engine/controls/Toggle.h"
#include "foundation/MiscUtils.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/CommonAnimation.h"

EXPOSE(BrokenLineSelectItem, brokenLineDiagram, tip, valueTxt, point, dot, stem, CA, value, Init,
       InitRefresh, Choose)

void BrokenLineSelectItem::Init(float number) {
  HOTFIX(number);
  value = number;
  valueTxt->SetText(MiscUtils::Format(value == std::floor(value) ? "{0:N0}" : "{0}", value));
  Host().SetScale(1);
  const float height = brokenLineDiagram->HeightOf(value);
  if (point) point->SetOffset({0, height});
  if (stem) stem->Host().SetHeight(std::max(0.f, height));
}

void BrokenLineSelectItem::OnWake() {
  Get<Toggle>()->onChanged.Add(this, &BrokenLineSelectItem::Choose);
}

void BrokenLineSelectItem::InitRefresh(bool isOn) {
  HOTFIX(isOn);
  Show(isOn);
  if (isOn) PlaceTip(false);
}

void BrokenLineSelectItem::Choose(bool isOn) {
  HOTFIX(isOn);
  Show(isOn);
  if (isOn) PlaceTip(Host().Position().x < 0);
}

void BrokenLineSelectItem::Show(bool isOn) {
  tip->SetActive(isOn);
  if (point) point->SetActive(isOn);
  if (stem) stem->SetActive(isOn);
}

void BrokenLineSelectItem::PlaceTip(bool isToTheRight) {
  constexpr float kAbove = 8;
  const float side = isToTheRight ? 1 : -1;
  // A bubble 100 wide moves by 50 to the right or by -50 to the left.
  tip->SetOffset({side * tip->Width() / 2, brokenLineDiagram->HeightOf(value) + kAbove});
  if (tip->ChildCount() > 0) tip->Child(0)->SetScale({-side, 1});
}

void BrokenLineSelectItem::OnDisable() {
  if (CA && CA->Host().Scale().y != 0) CA->Host().SetScale(1);
}
