/*
 * Shows the progress in one ability as a percentage and a bar. The name of its object decides
 * which ability that is.
 */
#include "reports/growth/BrainProgressItem.h"

#include <cstdlib>

#include "foundation/MultilingualManager.h"
#include "share/Ability.h"
#include "ui/GrowBar.h"

EXPOSE(BrainProgressItem, brainName, percentTxt, itemAnim, BrainType, Init)

int BrainProgressItem::BrainType() const {
  wire::BRAIN_TYPE type;
  const std::string& name = Host().Name();
  // The name of an enum value is tried first, then a number; a name that is neither gives 0.
  return wire::BRAIN_TYPE_Parse(name, &type) ? type : std::atoi(name.c_str());
}

void BrainProgressItem::OnWake() {
  const int type = BrainType();
  // No Ability is looked up for the sum, so its name and colours are left untouched.
  if (type == wire::BRAIN_SUM) return;
  const Ability& ability = Ability::Of(type);
  brainName->SetText(ability.Name());
  itemAnim->SetColor(ability.tint);
  itemAnim->SetTint(ability.color);
}

void BrainProgressItem::Init(const wire::BrainCompare& brainCompare) {
  HOTFIX(brainCompare);
  // A process of 0.42 reads 42 in the text, while the bar takes the 0.42 itself.
  const float percent = brainCompare.process() * 100;
  percentTxt->SetText(BrainType() == wire::BRAIN_SUM
                          ? MultilingualManager::Format("651000085", percent)
                          : MiscUtils::Format("{0:F0}%", percent));
  itemAnim->Grow(brainCompare.process());
}
