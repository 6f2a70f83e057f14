/*
 * Ends the forced guide steps in list order and checks that the help flag is still absent before
 * each of them and stored as 1 after the last.
 */
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "game/teaching/NewGuideManager.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

namespace {

class ProgrammesTest : public UiTest {};

TEST_F(ProgrammesTest, TheTugOfWarIsSeenOnceTheFirstWalkIsOver) {
  const TempFolder folder;
  Preferences::Reload();
  NewGuideManager& guides = NewGuideManager::Instance();
  guides.Init();
  Template::Create("Prefab/Content/HelpActivityTipPanl", &Stage::Pages());
  for (const wire::GuidEnum step : guides.forceGuideList) {
    // Time passes before the check, so a flag stored too early would show.
    Pass(0.1);
    EXPECT_FALSE(Preferences::Has(ConstantUtils::isShowHelpActivity)) << step;
    guides.GuideOver(step);
  }
  Pass(0.1);
  EXPECT_EQ(Preferences::GetInt(ConstantUtils::isShowHelpActivity), 1);
}

}  // namespace
