/*
 * Shows or hides an overlay among the tips, moved behind its siblings in order.
 */
#include "ui/EyeShiedPnl.h"

#include "ui/UIUtils.h"

EXPOSE(EyeShiedPnl, OpenEyeShieldPnl)

void EyeShiedPnl::OpenEyeShieldPnl(bool isShow) {
  SceneObject* shield = UIUtils::GetOverlay("EyeShiedPnl", Stage::Tips());
  if (!shield) return;
  shield->SetLast();
  shield->SetActive(isShow);
}
