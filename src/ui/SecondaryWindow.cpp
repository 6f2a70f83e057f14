/*
 * Plays the window's `UISwitchAnimation` inwards whenever it is enabled and outwards when it
 * closes.
 */
#include "ui/SecondaryWindow.h"

#include "ui/UISwitchAnimation.h"
#include "ui/WhenStill.h"

EXPOSE(SecondaryWindow, btnClose, switchAnimation, isRespondDeviceKeyboard)

void SecondaryWindow::OnStart() {
  PopUp::OnStart();
  BindClose(btnClose.Get());
}

void SecondaryWindow::OnEnable() { PlayEnter(); }

void SecondaryWindow::PlayEnter() {
  // Looked up on first use and then kept; without one the window just appears.
  if (!switchAnimation) switchAnimation = Get<UISwitchAnimation>();
  if (!switchAnimation) return;
  switchAnimation->Stop();  // it may have been on its way out
  switchAnimation->PlayEnterAnimation(nullptr);
}

void SecondaryWindow::PlayExit(Action end) {
  // With nothing to play, `end` must still be called, or the closing would never finish.
  if (!switchAnimation || !switchAnimation->ValidEnterAnimation()) {
    end();
    return;
  }
  // The way out waits for a running animation instead of cutting it off.
  switchAnimation->WhenIdle(Bind(this, [this, end] { switchAnimation->PlayExitAnimation(end); }));
  WhenStill(switchAnimation.Get(), end);
}
