#pragma once
#include "engine/Engine.h"

class TipItem;

enum class TipType { ChooseTip = 0, AlertTip = 1, SimpleTip = 2 };

// The app's modal messages: a question with two buttons, an alert with one, a short toast. At most
// one is shown at a time: a new one closes another kind with its action, and takes the place of its
// own kind without. Only a toast leaves alerts and questions alone. `describe` is a text id or a
// plain text.
//
//   TipManager::OpenTip(TipType::SimpleTip, "450600035");
//   TipManager::OpenTip(TipType::ChooseTip, text, 0, Bind(this, &ShopNode::Buy));
class TipManager : public Component {
  COMPONENT(TipManager, Component)
 public:
  static TipManager& Instance();

  static void OpenTip(TipType tipType, std::string_view describe, float waitTime = 0,
                      Action sureAction = nullptr, Action cancelAction = nullptr);
  static void Toast(std::string_view describe) { OpenTip(TipType::SimpleTip, describe); }
  // An alert that the app can't go on without: `then` comes once, also when something else has
  // taken the alert away.
  static void AlertThen(std::string_view describe, const Action& then);
  // Once no alert or question waits for the user any more. The last one holds: with ways back to
  // the same page, one is enough.
  static void OnceRead(const Action& then);
  // An alert whose button closes the app.
  static void AlertAndQuit(std::string_view describe);
  // For the tip that was opened last: say on its buttons what they do, as "Try again" and "Leave".
  static void NameSure(std::string_view textId);
  static void NameCancel(std::string_view textId);
  static TipItem* GetOrCreateTip(TipType tipType);
  // Whether an alert or a question waits for an answer.
  static bool IsUserAsked();
  // The toast only when it is alone.
  static TipItem* GetCurrentShowTip();
  static void CloseTargetTip(TipItem* tipItem);
  static void CloseTipByType(TipType tipType);
  static void CloseAllTip();

 private:
  static TipManager* Existing();
  Routine WaitUntilRead();

  Action onceRead_;
  Routine reading_;
};
