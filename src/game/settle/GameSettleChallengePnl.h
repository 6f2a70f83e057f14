#pragma once
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "game/settle/SettlePanel.h"

class AudioSource;
class ChallengeFailedTips;
class GrowBar;
class RowList;
class SettleStatistics;
class WaitingButton;

namespace wire {
class GetShareData_S2C;
class Settle_S2C;
}  // namespace wire

// The result of a challenge and of endless plays: the score counts up towards its target, a new
// record comes last, and under the thumb lies the next play. Windows wait until all that was seen.
class GameSettleChallengePnl : public SettlePanel {
  COMPONENT(GameSettleChallengePnl, SettlePanel)
 public:
  // ---- The result
  Ref<SceneObject> win, star, fail, record, sparks;
  Ref<Text> winText, failText, recordText, currentLvTxt, scoreText;
  Ref<SceneObject> bar;  // with the score, once the head has gone up
  Ref<Text> barScoreTxt;
  Ref<SceneObject> ScoreDetail, successExceed, failedExceed, exceedUpArrow;
  Ref<Text> targetScore, exceedScoreTxt, passScaleText;
  Ref<GrowBar> passProgress;
  // ---- What it did for the ability
  Ref<SceneObject> successBrain, failedBrain;
  Ref<Image> abilityTile, abilityIcon;
  Ref<Text> brainIncreaseTypeText, brainIncreaseValueText;
  Ref<SettleStatistics> statistics;
  // ---- The others
  Ref<SceneObject> SettleRankObj;
  Ref<RowList> rankParent;
  Ref<Text> ownPlaceTxt;
  Ref<ScrollView> view;
  Ref<SceneObject> buttons;
  Ref<ChallengeFailedTips> failedTips;
  // Which friends have passed this level, or that the user may be the first.
  Ref<SceneObject> friendContentObj, passedFriends, selfFirstObj;
  Ref<RowList> headImgParent;
  Ref<Text> describe, selfFirstObjText;
  // ---- Buttons: again after a failure, again after a pass
  Ref<SceneObject> btnClose;
  Ref<WaitingButton> btnReset, btnReturn, btnNext, btnShare;

  int gameId = 0;
  bool _isChallengeSuccess = false, nextEnable = false;
  // Before the numbers begin to count.
  float NodeAnimationDelayTime = 0.3f;

  void OpenSettle(const wire::Msg_S2C* msg) override;
  void SetAllDeepLine(const wire::ReportGameDepthData_S2C& data) override;

  void RefreshSettleData(const wire::Settle_S2C& s2c);
  void SetFriendContentInfo(const std::vector<std::string>& friendIds, int passFriendsNum);
  void ChallengeRankDisplay(const wire::Settle_S2C& s2c, bool isShowFailed);
  void NextChallengeButtonSet(const wire::Settle_S2C& s2c);
  Routine DelayEffect(wire::Settle_S2C s2c);

  void NextBtnEvent();
  void ShareBtnEvent();

  void OnWake() override;

 private:
  void ShowHeader(const wire::Settle_S2C& s2c);
  void ShowAbility(const wire::Settle_S2C& s2c);
  // The star lands.
  Routine ShowPass(bool isRecord);
  void ShowRecord();
  void Climb(const wire::Settle_S2C& s2c, int before);
  void ShowBar(Vec2);
  // The page rolls up until the user's own row is free, unless a finger comes first.
  Routine ShowOwnPlace();
  // What there is to tell when the result has been seen.
  void AddWindows(const wire::Settle_S2C& s2c);
  // Without a comparison when the server has none.
  void PrintScreenAndShare(const wire::GetShareData_S2C* compared);
  bool isRolled_ = false;  // up to the own place
  bool isBarShown_ = false;
  bool isFilled_ = false, isEndless_ = false, isReading_ = false;
  bool isBest_ = false;  // no earlier play of the user brought more
  int score_ = 0;
  Ref<AudioSource> tune_;
};
