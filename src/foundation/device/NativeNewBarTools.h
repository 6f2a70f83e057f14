#pragma once
#include "engine/Engine.h"
#include "foundation/device/Device.h"

// The status bar above and the navigation bar below, where the machine has them.
class NativeNewBarTools : public Component {
  COMPONENT(NativeNewBarTools, Component)
 public:
  MANAGER(NativeNewBarTools)

  void SetStatusBar(bool isShow, bool isLight) { Show({isShow, isShow, isLight}); }
  void SetStatusBarShow() { Show({true, true, bars_.isLight}); }
  void SetStatusHideShowNav() { Show({false, true, bars_.isLight}); }
  void ForceSetNotFullScreen();

 private:
  void Show(const Device::Bars& bars);

  Device::Bars bars_;
};
