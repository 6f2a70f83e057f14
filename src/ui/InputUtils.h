#pragma once
#include "engine/Engine.h"

// The fingers by number (the mouse is number 0), in canvas units, and what the back key does.
class InputUtils {
  RECORD(InputUtils)
  // While true the back key does nothing here.
  static bool ProhibitDeviceBack;
  // "Press again to leave" is shown.
  static bool quitTipShow;

  static int GetTouchCount();
  // Zero without that finger.
  static Vec2 GetTouchPosition(int index);
  static Vec2 GetTouchDeltaPosition(int index);
  // It went down, is held, went up in this frame.
  static bool OnPress(int index);
  static bool OnHeld(int index);
  static bool OnLift(int index);

  // Every frame. Closes the open alert or question, else the topmost window of the topmost panel,
  // else that panel if it answers the key; the main panel asks for a second press before it quits.
  static void GetTouchEscape();
};
