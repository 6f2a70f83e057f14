/*
 * Shows a dash for no score, puts the first number in at once, and rolls on from a number already
 * there.
 */
#include "game/ready/GameReadyInfoPnl.h"

#include "foundation/MiscUtils.h"
#include "ui/TextUtils.h"

EXPOSE(GameReadyInfoPnl, readyNode, RefreshData, PlayGame)

void GameReadyInfoPnl::ShowScore(const Ref<Text>& text, int score) {
  if (score <= 0)
    text->SetText("–");
  else if (text->GetText() == "–")
    text->SetText(MiscUtils::Format("{0:N0}", score));
  else
    TextUtils::NumRollAnimation(text, static_cast<float>(score), "{0:N0}");
}
