#pragma once
#include "engine/Engine.h"

// A warm tint for tired eyes over the whole screen, tips included, but not over pictures of it. It
// lets touches through.
class EyeShiedPnl : public Component {
  COMPONENT(EyeShiedPnl, Component)
 public:
  static void OpenEyeShieldPnl(bool isShow);
};
