/*
 * Remembers the bars last asked for, so that a change of visibility keeps the light or dark style.
 */
#include "foundation/device/NativeNewBarTools.h"

EXPOSE(NativeNewBarTools, Instance, SetStatusBar, SetStatusBarShow, SetStatusHideShowNav,
       ForceSetNotFullScreen)

void NativeNewBarTools::ForceSetNotFullScreen() {
  if (!bars_.status && !bars_.navigation) SetStatusBarShow();
}

void NativeNewBarTools::Show(const Device::Bars& bars) {
  bars_ = bars;
  Device::Current().ShowBars(bars);
}
