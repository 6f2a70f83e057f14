#pragma once
#include "engine/Engine.h"

// A warm tint over the whole screen for tired eyes; it lets touches through.
class EyeShiedPnl : public Component {
  COMPONENT(EyeShiedPnl, Component)
 public:
  static void OpenEyeShieldPnl(bool isShow);
};
