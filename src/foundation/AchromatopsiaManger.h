#pragma once
#include "engine/Engine.h"

// The mode for people who don't tell all colours apart. Games read it when they build a round, and
// then show figures or other colours.
class AchromatopsiaManger {
 public:
  RECORD(AchromatopsiaManger)

  static bool IsAchromatopsia();
  // Switched off, games that live on colours may show their tip once more.
  static void SetAchromatopsia(bool isOn);
  // How much a game needs colours, as its row says: 0 not at all, above 1 it lives on them.
  static int GetNeed(int gameId);
  // Whether the tip about this game's colours is due: once, and only in this mode.
  static bool GetShowTips(int gameId);
};
