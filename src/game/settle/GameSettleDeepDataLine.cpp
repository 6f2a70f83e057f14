/*
 * Fills one line with a label looked up by its id and a number formatted for display.
 */
#include "game/settle/GameSettleDeepDataLine.h"

#include "foundation/MultilingualManager.h"
#include "game/settle/GameSettleDeepDataManager.h"

EXPOSE(GameSettleDeepDataLine, DescribeText, ValueText, SetData)

void GameSettleDeepDataLine::SetData(const GameSettleDeepLineEntity& en) {
  HOTFIX(en);
  const std::string label = MultilingualManager::GetTextDescribeFromId(en.LanId);
  DescribeText->SetText(
      en.ExtraParam.empty() ? label : MultilingualManager::Format("settle.history", label));
  if (!ValueText) return;
  std::string value = MiscUtils::Format("{0:F2}", en.Val);
  // 12.00 is shown as 12, while 12.50 keeps both decimals. In the same way -1.00 becomes "-1",
  // which the next line turns into a dash.
  if (value.ends_with(".00")) value.resize(value.size() - 3);
  ValueText->SetText(value == "-1" ? "-" : en.isPercent ? value + "%" : value);
}
