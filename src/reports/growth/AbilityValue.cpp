/*
 * Fills the rows of an ability list from one brain value. Each row reads its own progress and
 * value through the member pointers in its Ability, so one method serves them all; Compare later
 * adds the other brain's number.
 */
#include "reports/growth/AbilityValue.h"

#include "foundation/MiscUtils.h"
#include "share/RuntimeTool.h"
#include "ui/GrowBar.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"

EXPOSE(AbilityValue, icon, nameTxt, valueTxt, comparedTxt, bar)

void AbilityValue::ShowAll(RowList& list, const wire::BrainValue& brainValue) {
  list.Show(Ability::All(), &Ability::type,
            [&](AbilityValue& row, const Ability& ability) { row.Show(ability, brainValue); });
}

void AbilityValue::Show(const Ability& ability, const wire::BrainValue& brainValue) {
  icon->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  icon->SetColor(ability.color);
  nameTxt->SetText(ability.Name());
  bar->SetTint(ability.color);
  bar->Grow((brainValue.*ability.progress)());
  const float value = RuntimeTool::ConvertPointNum((brainValue.*ability.value)(), 1);
  // Tested after the conversion to one decimal, so the dash depends on the number that would be
  // shown.
  if (value > 0)
    TextUtils::NumRollAnimation(valueTxt, value, "{0:F1}");
  else
    valueTxt->SetText("–");
}

void AbilityValue::Compare(float others) {
  comparedTxt->SetActive(true);
  const float value = RuntimeTool::ConvertPointNum(others, 1);
  comparedTxt->SetText(value > 0 ? MiscUtils::Format("{0:F1}", value) : "–");
}
