#include "game/settle/GameSettleChallengePnl.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/motion/Tween.h"
#include "foundation/AudioManager.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/Sparks.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/ChallengeFailedTips.h"
#include "game/settle/ChallengeSettleRankItem.h"
#include "game/settle/GameSettleNode.h"
#include "game/settle/SettleStatistics.h"
#include "game/settle/ShareCard.h"
#include "game/settle/ShareWindow.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "share/Ability.h"
#include "share/FriendManager.h"
#include "share/HeadFrame.h"
#include "ui/GrowBar.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(GameSettleChallengePnl, win, star, fail, record, recordText, sparks, winText, failText,
       currentLvTxt, scoreText, ScoreDetail, successExceed, failedExceed, exceedUpArrow,
       targetScore, exceedScoreTxt, passScaleText, passProgress, successBrain, failedBrain,
       abilityTile, abilityIcon, brainIncreaseTypeText, brainIncreaseValueText, statistics,
       SettleRankObj, rankParent, ownPlaceTxt, view, buttons, failedTips, friendContentObj,
       passedFriends, selfFirstObj, headImgParent, describe, selfFirstObjText, btnShare, bar,
       barScoreTxt, btnClose, btnReset, btnReturn, btnNext, gameId, _isChallengeSuccess, nextEnable,
       NodeAnimationDelayTime, RefreshSettleData, SetFriendContentInfo, ChallengeRankDisplay,
       NextChallengeButtonSet, NextBtnEvent, ShareBtnEvent, DelayEffect)

namespace {

constexpr int kPlacesShown = 5;
constexpr size_t kHeadsShown = 4;
constexpr float kRaised = 0.01f;  // below it no rise can be read in the number
constexpr float kSparksNear = 70, kSparksFar = 300;
constexpr float kClose = 70;  // percent of the target

// The best that was known before, if this play has beaten it, else 0; the new one is remembered for
// the next play.
int BeatenRecord(const wire::Settle_S2C& s2c, wire::GameMode mode) {
  GameReadyDataModel* known = GameReadyNode::gameReadyDataModel.get();
  if (!known || known->gameId != s2c.game_id() || known->gameMode != mode) return 0;
  const int before = known->historyMaxScore;
  known->historyMaxScore = std::max(before, s2c.score());
  return s2c.score() > before ? before : 0;
}

}  // namespace

void GameSettleChallengePnl::OnWake() {
  HOTFIX();
  BindLeave(btnClose.Get());
  BindAgain(btnReset.Get());
  BindAgain(btnReturn.Get());
  PointerListener::SetClick(btnNext, this, &GameSettleChallengePnl::NextBtnEvent);
  PointerListener::SetClick(btnShare, this, &GameSettleChallengePnl::ShareBtnEvent);
  view->onChanged.Add(this, &GameSettleChallengePnl::ShowBar);
}

void GameSettleChallengePnl::OpenSettle(const wire::Msg_S2C* msg) {
  HOTFIX(msg);
  if (!msg || std::exchange(isFilled_, true)) return;
  gameSettleNode->btnClose = btnClose.Get();
  RefreshSettleData(msg->settle_s2c());
}

void GameSettleChallengePnl::RefreshSettleData(const wire::Settle_S2C& s2c) {
  HOTFIX(s2c);
  const GameCommonConfig& common = gameSettleNode->gamePage->Common();
  isEndless_ = ModeRow(common.gameMode).IsEndless();
  isReading_ = common.gameType == wire::GAME_TYPE_SPEED_READING_TRAINING;
  gameId = s2c.game_id();
  score_ = s2c.score();
  // Endless plays can't be lost, but without a point there is nothing to praise.
  _isChallengeSuccess = isEndless_ ? score_ > 0 : s2c.match_result() == wire::WIN;
  ShowHeader(s2c);
  ShowAbility(s2c);
  const bool isStuck = !_isChallengeSuccess && s2c.combo_wrong_count() > 1;
  const bool isTipShown = isStuck && failedTips->SetData(gameId);
  failedTips->SetActive(isTipShown);
  ChallengeRankDisplay(s2c, isTipShown || isReading_);
  friendContentObj->SetActive(common.gameMode == wire::CHALLENGE && !isReading_);
  SetFriendContentInfo({s2c.friend_ids().begin(), s2c.friend_ids().end()},
                       s2c.friends_pass_count());
  NextChallengeButtonSet(s2c);
  AddWindows(s2c);
  (void)Start(DelayEffect(s2c));
}

void GameSettleChallengePnl::ShowHeader(const wire::Settle_S2C& s2c) {
  const GameCommonConfig& common = gameSettleNode->gamePage->Common();
  const std::string name = SingleGameManager::GetGameName(common.gameId);
  currentLvTxt->SetText(
      isReading_ || isEndless_ ? name : name + " - Lv." + std::to_string(common.gameLevel));
  const char* title = isReading_ ? "351000743" : isEndless_ ? "settle.endless" : "460400015";
  winText->SetText(MultilingualManager::GetTextDescribeFromId(title));
  failText->SetText(MultilingualManager::GetTextDescribeFromId(
      !isEndless_ && s2c.pass_progress() >= kClose ? "settle.almost" : "settle.notYet"));
  win->SetActive(_isChallengeSuccess);
  fail->SetActive(!_isChallengeSuccess);
  successExceed->SetActive(_isChallengeSuccess);
  failedExceed->SetActive(!_isChallengeSuccess);
  exceedUpArrow->SetActive(s2c.score() != common.levelUpScore);
  ScoreDetail->SetActive(!isEndless_ && !isReading_);
  // Reading knows no points: its word takes their place.
  scoreText->SetActive(!isReading_);
  if (!isReading_) barScoreTxt->SetText(MiscUtils::Format("{0:N0}", score_));
  if (isReading_)
    for (SceneObject* title : {win.Get(), fail.Get()}) {
      title->SetOffset(title->Offset() - Vec2{0, 130});
      title->SetScale(1.5f);
    }
  targetScore->SetText(MultilingualManager::Format("settle.target", common.levelUpScore));
  // A percentage of nothing says nothing: what was right does, though mistakes took its points.
  if (s2c.pass_progress() >= 1) return;
  const int rights = SingleGamePlayerManager::GetSelfPlayer().currentRightCount;
  passScaleText->SetText(
      MultilingualManager::Format(rights ? "settle.rights" : "settle.anyTime", rights));
}

void GameSettleChallengePnl::ShowAbility(const wire::Settle_S2C& s2c) {
  const Ability& ability =
      s2c.has_brain_type() ? Ability::Of(s2c.brain_type()) : SingleGameManager::GetAbility(gameId);
  statistics->SetColor(ability.color);
  const bool isRaised = _isChallengeSuccess && s2c.up_brain_value() >= kRaised;
  successBrain->SetActive(isRaised);
  failedBrain->SetActive(!isRaised);
  brainIncreaseTypeText->SetText(ability.Name());
  abilityTile->SetColor(ability.tint);
  abilityIcon->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  abilityIcon->SetColor(ability.color);
}

void GameSettleChallengePnl::SetFriendContentInfo(const std::vector<std::string>& friendIds,
                                                  int passFriendsNum) {
  HOTFIX(friendIds, passFriendsNum);
  const FriendManager& friends = FriendManager::Instance();
  passedFriends->SetActive(!friendIds.empty());
  selfFirstObj->SetActive(friendIds.empty());
  selfFirstObjText->SetTextId(friends.friendCount() == 0 ? "461000010"
                              : _isChallengeSuccess      ? "461000015"
                                                         : "461000020");
  describe->SetText(MultilingualManager::Format("461000005", passFriendsNum));
  // The last ones of the list come first.
  std::vector<std::string> shown(friendIds.rbegin(), friendIds.rend());
  if (shown.size() > kHeadsShown) shown.resize(kHeadsShown);
  headImgParent->Show(shown, std::identity(), [&friends](HeadFrame& head, const std::string& id) {
    if (const wire::FriendlyInfo* known = friends.GetFriendInfoByUserId(id))
      head.SetHeadFrame(0, known->sex(), known->head_img_url());
  });
}

void GameSettleChallengePnl::ChallengeRankDisplay(const wire::Settle_S2C& s2c, bool isShowFailed) {
  HOTFIX(s2c, isShowFailed);
  std::vector<wire::SettleRankInfo> places;
  const auto& all = s2c.settle_rank_info_list();
  for (int place = 1; place <= kPlacesShown; ++place) {
    const auto found = std::ranges::find(all, place, &wire::SettleRankInfo::sort);
    if (found != all.end()) places.push_back(*found);
  }
  // The user's own place is always among them.
  const auto own = std::ranges::find(all, UserInfoModel::Instance().userId, [](const auto& each) {
    return std::to_string(each.user_id());
  });
  ownPlaceTxt->SetActive(own != all.end());
  isBest_ = own != all.end() && score_ > 0 && score_ >= own->max_score();
  if (own != all.end()) {
    ownPlaceTxt->SetText(MultilingualManager::Format("settle.ownPlace", own->sort()));
    if (own->sort() > kPlacesShown) {
      if (places.size() == kPlacesShown) places.pop_back();
      places.push_back(*own);
    }
  }
  SettleRankObj->SetActive(!places.empty() && !isShowFailed);
  rankParent->Show(places, &wire::SettleRankInfo::sort, &ChallengeSettleRankItem::Init);
}

// The next level where there is one; else another go is the main thing.
void GameSettleChallengePnl::NextChallengeButtonSet(const wire::Settle_S2C& s2c) {
  HOTFIX(s2c);
  nextEnable = s2c.next_enable();
  const bool isNextShown = _isChallengeSuccess && nextEnable;
  btnNext->SetActive(isNextShown);
  btnReturn->SetActive(isNextShown);
  btnReset->SetActive(!isNextShown);
}

Routine GameSettleChallengePnl::DelayEffect(wire::Settle_S2C s2c) {
  HOTFIX_ROUTINE(s2c);
  const GameCommonConfig& common = gameSettleNode->gamePage->Common();
  const int beaten = isReading_ ? 0 : BeatenRecord(s2c, common.gameMode);
  const bool isRecord = beaten > 0;
  if (isRecord) Climb(s2c, beaten);
  const auto score = static_cast<float>(s2c.score());
  const auto target = static_cast<float>(common.levelUpScore);
  if (_isChallengeSuccess) (void)Start(ShowPass(isRecord));
  co_await Seconds(NodeAnimationDelayTime);
  TextUtils::NumRollAnimation(scoreText, score, "{0:N0}");
  TextUtils::NumRollAnimation(exceedScoreTxt, target > 0 ? (score - target) * 100 / target : 0,
                              "{0:F0}%");
  if (s2c.pass_progress() >= 1)
    TextUtils::NumRollAnimation(passScaleText, s2c.pass_progress(),
                                MultilingualManager::GetTextDescribeFromId("settle.passed"));
  TextUtils::NumRollAnimation(brainIncreaseValueText, s2c.up_brain_value(), "+{0:F2}");
  passProgress->Grow(s2c.pass_progress() / 100);
  co_await RealSeconds(TextUtils::RollTime + 0.1f);
  if (isRecord) {
    recordText->SetText(MultilingualManager::Format("settle.record", s2c.score() - beaten));
    ShowRecord();
    constexpr double kRead = 1.2;
    co_await RealSeconds(kRead);
  }
  isRolled_ = true;
  co_await ShowOwnPlace();
}

void GameSettleChallengePnl::ShowBar(Vec2) {
  constexpr float kChanges = 270, kSeconds = 0.15f;
  const float rolled = view->content->WorldRect().Top() - Host().WorldRect().Top();
  const bool isShown = rolled > kChanges;
  if (std::exchange(isBarShown_, isShown) == isShown) return;
  Tween::Opacity(scoreText->Host(), isShown ? 0 : 1, kSeconds);
  Tween::Opacity(*bar, isShown ? 1 : 0, kSeconds);
}

Routine GameSettleChallengePnl::ShowOwnPlace() {
  constexpr float kAbove = 72, kSeconds = 0.4f;  // what scrolls begins to fade below
  const auto rows = rankParent->Rows();
  const auto own = std::ranges::find(rows, UserInfoModel::Instance().userId, [](SceneObject* row) {
    return row->Get<ChallengeSettleRankItem>()->userId;
  });
  if (own == rows.end() || !(*own)->IsActive()) co_return;
  const float hidden = buttons->WorldRect().Top() + kAbove - (*own)->WorldRect().y;
  if (hidden <= 0 || !Pointers::Fingers().empty()) co_return;
  SceneObject& page = *view->content;
  Tween rolling =
      Tween::Offset(page, page.Offset() + Vec2{0, hidden}, kSeconds).With(Ease::InOutQuad);
  co_await Until([&] { return !rolling.IsRunning() || !Pointers::Fingers().empty(); });
  rolling.Stop();
}

// Once the record has been read, the user climbs past those whom it has passed; the places stand.
// Only where all were shown before, too: then somebody up to the next place had no more than that.
void GameSettleChallengePnl::Climb(const wire::Settle_S2C& s2c, int before) {
  constexpr float kStarts = 1.8f, kStep = 0.24f;
  const auto isBelow = [before](const wire::SettleRankInfo& each) {
    return each.sort() <= kPlacesShown + 1 && each.max_score() <= before;
  };
  if (std::ranges::none_of(s2c.settle_rank_info_list(), isBelow)) return;
  std::vector<ChallengeSettleRankItem*> passed;
  ChallengeSettleRankItem* own = nullptr;
  for (SceneObject* row : rankParent->Rows()) {
    auto* item = row->Get<ChallengeSettleRankItem>();
    if (item->userId == UserInfoModel::Instance().userId)
      own = item;
    else if (own && item->points > before)
      passed.push_back(item);
  }
  if (passed.empty()) return;
  const auto count = static_cast<float>(passed.size());
  const auto slide = [](ChallengeSettleRankItem& item, float rows, float steps, float delay) {
    SceneObject& person = *item.person;
    const Vec2 place = person.Position();
    Tween::Position(person, place, steps * kStep)
        .From(place + Vec2{0, rows * item.Host().Height()})
        .With(Ease::InOutQuad)
        .Delay(kStarts + delay * kStep);
  };
  slide(*own, -count, count, 0);
  const auto show = [own](float points) {
    own->score->SetText(MiscUtils::Format("{0:N0}", static_cast<int>(points)));
  };
  show(static_cast<float>(before));
  Tween::Number(static_cast<float>(before), static_cast<float>(own->points), count * kStep,
                Bind(own, show))
      .Delay(kStarts);
  for (size_t i = 0; i < passed.size(); ++i)
    slide(*passed[i], 1, 1, count - 1 - static_cast<float>(i));
}

void GameSettleChallengePnl::AddWindows(const wire::Settle_S2C& s2c) {
  GameSettleNode& node = *gameSettleNode;
  if (s2c.has_unlock_game_hard()) {
    node.difficultUpGradeTips->SetInfo(s2c.unlock_game_hard());
    node.windows.emplace_back(node.difficultUpGradeTips.Get());
  }
  if (s2c.fist_pass_last_level()) node.windows.emplace_back(node.completePanel.Get());
  if (ChallengeFailedSharePnl::ShareCondition(std::to_string(gameId), s2c.combo_wrong_count()))
    node.windows.emplace_back(node.failedSharePanel.Get());
}

// Where a record is to come, its trophy has the sparks.
Routine GameSettleChallengePnl::ShowPass(bool isRecord) {
  constexpr float kLands = 0.4f, kFall = 0.16f;
  tune_ = AudioManager::Instance().PlayTempSound("GameSuccessSettle");
  star->SetOpacity(0);
  co_await Seconds(kLands - kFall);
  Tween::Opacity(*star, 1, kFall / 2);
  co_await Tween::Scale(*star, 1, kFall).From(1.7f).With(Ease::InQuad);
  if (!isRecord) FlySparks(*sparks, kSparksNear, kSparksFar);
  Tween::Scale(*star, 0.88f, 0.07f).Then(Tween::Scale(*star, 1, 0.22f).With(Ease::OutBack));
}

void GameSettleChallengePnl::ShowRecord() {
  win->SetActive(false);
  fail->SetActive(false);
  record->SetActive(true);
  if (tune_) {
    tune_->fadeTime = 0.15f;
    tune_->Stop();
  }
  AudioManager::Instance().PlayTempSound("GameScesess");
  FlySparks(*sparks, kSparksNear, kSparksFar);
  Tween::Scale(scoreText->Host(), 1.12f, 0.12f).Then(Tween::Scale(scoreText->Host(), 1, 0.2f));
}

void GameSettleChallengePnl::SetAllDeepLine(const wire::ReportGameDepthData_S2C& data) {
  if (!_isChallengeSuccess) return;
  statistics->Show(data);
  if (isRolled_) (void)Start(ShowOwnPlace());  // what comes late pushes it down
}

void GameSettleChallengePnl::NextBtnEvent() {
  HOTFIX();
  if (!nextEnable) return TipManager::Toast("700100690");
  gameSettleNode->GoOn(
      Bind(this, [this] { btnNext->WaitFor(gameSettleNode->gamePage->NextPoint()); }));
}

void GameSettleChallengePnl::ShareBtnEvent() {
  HOTFIX();
  wire::GetShareData_C2S request;
  request.set_share_type(wire::CHALLENGE_SHARE);
  request.set_game_id(gameId);
  btnShare->WaitFor(Request<wire::GetShareData_S2C>(
      this, request,
      [this](const wire::GetShareData_S2C& compared) { PrintScreenAndShare(&compared); },
      [this] { PrintScreenAndShare(nullptr); }));
}

void GameSettleChallengePnl::PrintScreenAndShare(const wire::GetShareData_S2C* compared) {
  // People are compared by their best plays.
  std::string place;
  if (compared && isBest_) {
    const std::string& age = compared->age();
    const std::string& behind =
        age.empty() ? compared->exceed_percent() : compared->exceed_percent_with_age();
    if (behind != "0%")
      place = age.empty() ? MultilingualManager::Format("settle.exceed", behind)
                          : MultilingualManager::Format("settle.exceedAge", behind, age);
  }
  gameSettleNode->shareCard->Share("ShareGameSettleChallengePnl",
                                   record->ActiveSelf()  ? "trophy"
                                   : _isChallengeSuccess ? "star"
                                                         : "target",
                                   currentLvTxt->GetText(),
                                   isReading_ || !score_ ? "" : MiscUtils::Format("{0:N0}", score_),
                                   place);
}
