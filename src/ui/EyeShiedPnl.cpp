#include "ui/EyeShiedPnl.h"

#include "ui/UIUtils.h"

EXPOSE(EyeShiedPnl, OpenEyeShieldPnl)

void EyeShiedPnl::OpenEyeShieldPnl(bool isShow) {
  if (SceneObject* shield = UIUtils::GetOverlay("EyeShiedPnl")) shield->SetActive(isShow);
}
