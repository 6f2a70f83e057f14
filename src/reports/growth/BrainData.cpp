/*
 * Draws a brain's figure and ability values, and over them those of the brain it is compared with.
 * The two may come in either order, so each update looks whether the other figure is shown: the
 * newcomer sign appears only when neither is.
 */
#include "reports/growth/BrainData.h"

#include <algorithm>

#include "reports/growth/AbilityValue.h"
#include "ui/RowList.h"

EXPOSE(BrainData, abilities, brain, brainBG, begainBrain, newcomer, ReflushBrainValue,
       RefreshBegainBrainValue)

void BrainData::OnWake() { AbilityValue::ShowAll(*abilities, {}); }

void BrainData::ReflushBrainValue(const wire::BrainValue& brainValue) {
  HOTFIX(brainValue);
  constexpr float kOutline = 0.004f;
  AbilityValue::ShowAll(*abilities, brainValue);
  const bool isTrained = brainValue.brain_value() > 0;
  // Not over the figure of others.
  newcomer->SetActive(!isTrained && !begainBrain->Host().ActiveSelf());
  for (const Ref<BrainCreater>& figure : {brain, brainBG}) {
    figure->SetActive(isTrained);
    // The same points serve twice: brainBG is drawn slightly larger and so shows as a rim around
    // brain.
    if (isTrained) figure->RefreshBrainImg(brainValue, figure == brainBG ? kOutline : 0);
  }
}

void BrainData::RefreshBegainBrainValue(const BrainCreater::Comparison& brainCompares) {
  HOTFIX(brainCompares);
  if (!IsActive()) return;
  // Who has never trained has no figure.
  const bool isTrained =
      std::ranges::any_of(brainCompares, [](const auto& each) { return each.value() > 0; });
  begainBrain->SetActive(isTrained);
  newcomer->SetActive(!isTrained && !brain->Host().ActiveSelf());
  if (isTrained) begainBrain->RefreshBrainImg(brainCompares);
  // Compare only switches numbers on, so the former ones go first; otherwise an ability missing
  // from the new list would keep the number of the brain before.
  HideComparedValues();
  for (const wire::BrainCompare& each : brainCompares)
    if (auto* row = abilities->Find<AbilityValue>(std::to_string(each.type())))
      row->Compare(each.value());
}

void BrainData::HideBegainBrain() {
  begainBrain->SetActive(false);
  newcomer->SetActive(!brain->Host().ActiveSelf());
  HideComparedValues();
}

void BrainData::HideComparedValues() {
  for (SceneObject* row : abilities->Rows())
    row->Get<AbilityValue>()->comparedTxt->SetActive(false);
}
