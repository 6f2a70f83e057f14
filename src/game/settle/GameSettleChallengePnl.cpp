#include "game/settle/GameSettleChallengePnl.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/AudioManager.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGameManager.h"
#include "game/SingleGameRootNode.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/ChallengeSettleRankItem.h"
#include "game/settle/GameSettleNode.h"
#include "game/settle/SettleStatistics.h"
#include "net/protocol/wrappers.pb.h"
#include "share/Ability.h"
#include "ui/GrowBar.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(GameSettleChallengePnl, hero, win, fail, record, winText, failText, currentLvTxt, scoreText,
       ScoreDetail, successExceed, failedExceed, exceedUpArrow, targetScore, exceedScoreTxt,
       passScaleText, passProgress, brain, successBrain, failedBrain, abilityTile, abilityIcon,
       brainIncreaseTypeText, brainIncreaseValueText, statistics, SettleRankObj, rankParent,
       btnClose, btnReset, btnReturn, btnNext, gameId, _isChallengeSuccess, nextEnable,
       NodeAnimationDelayTime, RefreshSettleData, ChallengeRankDisplay, NextChallengeButtonSet,
       ReturnBtnEvent, NextBtnEvent)

namespace {

constexpr int kPlacesShown = 5;
constexpr float kRaised = 0.01f;  // below it no rise can be read in the number
constexpr float kClose = 70;      // percent of the target

// Compares with the best that was known before, and remembers the new one for the next play.
bool BeatsRecord(const wire::Settle_S2C& s2c) {
  GameReadyDataModel* known = GameReadyNode::gameReadyDataModel.get();
  if (!known || known->gameId != s2c.game_id()) return false;
  const int before = known->historyMaxScore;
  known->historyMaxScore = std::max(before, s2c.score());
  return before > 0 && s2c.score() > before;
}

}  // namespace

void GameSettleChallengePnl::OnWake() {
  HOTFIX();
  PointerListener::Get(btnClose)->onClick.Add(this, &GameSettleChallengePnl::ReturnBtnEvent);
  PointerListener::Get(btnNext)->onClick.Add(this, &GameSettleChallengePnl::NextBtnEvent);
  for (WaitingButton* again : {btnReset.Get(), btnReturn.Get()})
    PointerListener::Get(again)->onClick.Add(this, [this, again] { ResetBtnEvent(again); });
}

void GameSettleChallengePnl::OpenSettle(const wire::Msg_S2C* msg) {
  if (!msg || std::exchange(isFilled_, true)) return;
  gameSettleNode->btnClose = btnClose.Get();
  RefreshSettleData(msg->settle_s2c());
}

void GameSettleChallengePnl::RefreshSettleData(const wire::Settle_S2C& s2c) {
  HOTFIX(s2c);
  const GameCommonConfig& common = gameSettleNode->gamePage->Common();
  isEndless_ = ModeRow(common.gameMode).IsEndless();
  gameId = s2c.game_id();
  _isChallengeSuccess = isEndless_ || s2c.match_result() == wire::WIN;
  ShowHeader(s2c);
  ShowAbility(s2c);
  ChallengeRankDisplay(s2c, false);
  NextChallengeButtonSet(s2c);
  if (_isChallengeSuccess) AudioManager::Instance().PlaySound("GameSuccessSettle");
  (void)Start(DelayEffect(s2c));
}

void GameSettleChallengePnl::ShowHeader(const wire::Settle_S2C& s2c) {
  const GameCommonConfig& common = gameSettleNode->gamePage->Common();
  const bool isReading = common.gameType == wire::GAME_TYPE_SPEED_READING_TRAINING;
  const std::string name = SingleGameManager::GetGameName(common.gameId);
  currentLvTxt->SetText(
      isReading || isEndless_ ? name : name + " - Lv." + std::to_string(common.gameLevel));
  const char* title = isEndless_ ? "settle.endless" : isReading ? "351000743" : "460400015";
  winText->SetText(MultilingualManager::GetTextDescribeFromId(title));
  failText->SetText(MultilingualManager::GetTextDescribeFromId(
      s2c.pass_progress() >= kClose ? "settle.almost" : "settle.notYet"));
  win->SetActive(_isChallengeSuccess);
  fail->SetActive(!_isChallengeSuccess);
  successExceed->SetActive(_isChallengeSuccess);
  failedExceed->SetActive(!_isChallengeSuccess);
  exceedUpArrow->SetActive(s2c.score() != common.levelUpScore);
  ScoreDetail->SetActive(!isEndless_ && !isReading);
  targetScore->SetText(MultilingualManager::Format("settle.target", common.levelUpScore));
}

void GameSettleChallengePnl::ShowAbility(const wire::Settle_S2C& s2c) {
  const Ability& ability = Ability::Of(s2c.brain_type());
  hero->SetColor(ability.sign);
  hero->SetGradient(ability.foot, 160);
  statistics->SetColor(ability.color);
  const bool isRaised = _isChallengeSuccess && s2c.up_brain_value() >= kRaised;
  successBrain->SetActive(isRaised);
  failedBrain->SetActive(!isRaised);
  brainIncreaseTypeText->SetText(ability.Name());
  abilityTile->SetColor(ability.tint);
  abilityIcon->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  abilityIcon->SetColor(ability.color);
  brain->SetActive(s2c.has_brain_type());
}

void GameSettleChallengePnl::ChallengeRankDisplay(const wire::Settle_S2C& s2c, bool isShowFailed) {
  HOTFIX(s2c, isShowFailed);
  std::vector<wire::SettleRankInfo> places;
  for (int place = 1; place <= kPlacesShown; ++place) {
    const auto& all = s2c.settle_rank_info_list();
    const auto found = std::ranges::find(all, place, &wire::SettleRankInfo::sort);
    if (found != all.end()) places.push_back(*found);
  }
  SettleRankObj->SetActive(!places.empty() && !isShowFailed);
  rankParent->Show(places, &wire::SettleRankInfo::sort, &ChallengeSettleRankItem::Init);
}

// The next level where there is one; else another go is the main thing.
void GameSettleChallengePnl::NextChallengeButtonSet(const wire::Settle_S2C& s2c) {
  HOTFIX(s2c);
  nextEnable = s2c.next_enable();
  const bool isNextShown = _isChallengeSuccess && (nextEnable || s2c.has_unlock_game_hard());
  btnNext->SetActive(isNextShown);
  btnReturn->SetActive(isNextShown);
  btnReset->SetActive(!isNextShown);
}

Routine GameSettleChallengePnl::DelayEffect(wire::Settle_S2C s2c) {
  HOTFIX_ROUTINE(s2c);
  const bool isRecord = BeatsRecord(s2c);
  const auto score = static_cast<float>(s2c.score());
  const auto target = static_cast<float>(gameSettleNode->gamePage->Common().levelUpScore);
  co_await Seconds(NodeAnimationDelayTime);
  TextUtils::NumRollAnimation(scoreText, score, "{0:N0}");
  TextUtils::NumRollAnimation(exceedScoreTxt, target > 0 ? (score - target) * 100 / target : 0,
                              "{0:F0}%");
  TextUtils::NumRollAnimation(passScaleText, s2c.pass_progress(),
                              MultilingualManager::GetTextDescribeFromId("settle.passed"));
  TextUtils::NumRollAnimation(brainIncreaseValueText, s2c.up_brain_value(), "+{0:F2}");
  passProgress->Grow(s2c.pass_progress() / 100);
  co_await RealSeconds(TextUtils::RollTime + 0.1f);
  if (isRecord) {
    ShowRecord();
    co_await Seconds(1);
  }
}

void GameSettleChallengePnl::ShowRecord() {
  win->SetActive(false);
  fail->SetActive(false);
  record->SetActive(true);
  AudioManager::Instance().PlayTempSound("GameScesess");
  Tween::Scale(scoreText->Host(), 1.12f, 0.12f).Then(Tween::Scale(scoreText->Host(), 1, 0.2f));
}

void GameSettleChallengePnl::SetAllDeepLine(const wire::ReportGameDepthData_S2C& data) {
  if (_isChallengeSuccess) statistics->Show(data);
}

void GameSettleChallengePnl::ReturnBtnEvent() {
  HOTFIX();
  gameSettleNode->IsExitGamePage = true;
  gameSettleNode->Close(true);
}

void GameSettleChallengePnl::NextBtnEvent() {
  HOTFIX();
  if (!nextEnable) return TipManager::Toast("700100690");
  btnNext->WaitFor(gameSettleNode->gamePage->NextPoint());
}

void GameSettleChallengePnl::ResetBtnEvent(WaitingButton* button) {
  button->WaitFor(SingleGameManager::Instance().GameReset());
}
