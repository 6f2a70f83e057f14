#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "ui/TipManager.h"

// One kind of tip: made at its first use, then only shown and hidden. However it is closed, it
// hides first and runs its action then, so that the action can open the next tip.
class TipItem : public Component {
  COMPONENT(TipItem, Component)
 public:
  Ref<Text> describeTxt;
  Ref<SceneObject> background;
  Optional<SceneObject> btnSure, btnCancel, btnClose;
  TipType tipType = TipType::ChooseTip;
  // Closes by itself after so many seconds, unless an opening says otherwise; 0: never.
  float waitTime = 0;
  Action sureAction, cancelAction;

  void Init(std::string_view describe, float waitTime, Action sureAction, Action cancelAction);
  // What the buttons do, in place of their usual words.
  void NameSure(std::string_view textId) { Name(btnSure, usualSure_, textId); }
  void NameCancel(std::string_view textId) { Name(btnCancel, usualCancel_, textId); }
  void Close(bool isImplementCallBack);
  // Not while it fades away, which it does when it has been closed.
  bool IsShown() const { return Host().ActiveSelf() && !isLeaving_; }
  // At once.
  void Hide();

  void OnStart() override;
  void OnFrame() override;

 private:
  void Rise();
  void StepAside();
  void Leave();
  void LeaveAndRun(bool isSure);
  Routine DelayClose(float seconds);

  static void Name(const Optional<SceneObject>& button, std::string& usual,
                   std::string_view textId);

  std::string usualSure_, usualCancel_;
  Routine delayClose;
  bool isLeaving_ = false;
  bool isPlaced_ = false;   // beside what can be tapped
  bool isRaised_ = false;   // above what has come up below it
  float usualPlace_ = NAN;  // of a toast: above the screen's lower edge
  Tween fading_;
};
