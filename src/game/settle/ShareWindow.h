#pragma once
#include <string>

#include "ui/PopUp.h"

class ShareCard;

namespace wire {
class UnlockGameHard;
}

// A window over the result that has something to tell, and offers to share it.
class ShareWindow : public PopUp {
  COMPONENT(ShareWindow, PopUp)
 public:
  Ref<SceneObject> ShareBtn;
  Ref<Text> titleTxt, describeTxt;

  virtual void ShareBtnClick() {}
  void OnStart() override;

 protected:
  ShareCard& Card() const;
};

// After every third failure in a row in a game: a link for a friend who may do better.
class ChallengeFailedSharePnl : public ShareWindow {
  COMPONENT(ChallengeFailedSharePnl, ShareWindow)
 public:
  // To be asked after every play; remembers when it was last true. A count of 0 is a pass.
  static bool ShareCondition(const std::string& gameId, int curSeriesFailedCount);
  void ShareBtnClick() override;
};

// The last level of a game was passed for the first time.
class ChallengeCompleteSharePnl : public ShareWindow {
  COMPONENT(ChallengeCompleteSharePnl, ShareWindow)
 public:
  void Open() override;
  void ShareBtnClick() override;
};

// A new grade was reached.
class DifficultUpGradeTips : public ShareWindow {
  COMPONENT(DifficultUpGradeTips, ShareWindow)
 public:
  void SetInfo(const wire::UnlockGameHard& grade);
  void Open() override;
  void ShareBtnClick() override;

 private:
  std::string grade_;
};
