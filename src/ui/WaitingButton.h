#pragma once
#include "engine/controls/Button.h"
#include "ui/Pending.h"

// A button whose tap asks for something: until that has come, was refused or is overdue, it takes
// no other tap, whatever `interactable` says meanwhile. When it takes a moment, a ring turns in
// place of its label.
//
//   btnBuy->WaitFor(Request<wire::Buy_S2C>(this, request, &ShopNode::OnBought));
class WaitingButton : public Button {
  COMPONENT(WaitingButton, Button)
 public:
  void WaitFor(Pending answer);
  bool IsInteractable() const override { return Super::IsInteractable() && answer_.IsOver(); }

  void OnEnable() override;
  void OnDisable() override;

 private:
  Routine Turn();
  void ShowRing(bool isShown);
  void ShowWords(bool isShown);

  Pending answer_;
  Routine turning_;
  Ref<Text> label_;
  Ref<SceneObject> ring_;
};
