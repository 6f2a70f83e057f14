/*
 * Shows the result of a training play: the score, the progress of the plan and a curve of scores.
 * `OpenSettle` chooses head and buttons by the training type and `nextGameId`, then starts
 * `Celebrate` and has `Place` lay out the page. `NextPass` and `Finish` end the game themselves
 * and open what follows. Both then leave through `LeaveBelow`, which keeps the result up until the
 * new node's animation is over.
 */
#include "game/settle/TrainSettlePnl.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/motion/Tween.h"
#include "foundation/AudioManager.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/Sparks.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/GameSettleNode.h"
#include "net/protocol/wrappers.pb.h"
#include "share/Ability.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TextUtils.h"
#include "ui/UISwitchAnimation.h"
#include "ui/WaitingButton.h"

EXPOSE(TrainSettlePnl, btnClose, btnNext, btnFinishTrain, btnFinishMoreTrain, btnReset, head, main,
       topImage_1, topImage_2, roundNumParent, round, curve, tile, picture, gameName, planTxt,
       themeTxt, scoreTxt, BrokenLineDiagram, nextGameId, SetFinishNum, NextPass)

wire::TrainSchemeEnum TrainSettlePnl::TrainType = wire::TRAIN_SCHEME_ENUM_UNKNOWN;

namespace {

// These types get the second head and a plain text for their progress; other types, such as
// `DAILY`, get the row of games with ticks.
constexpr wire::TrainSchemeEnum kThemes[] = {wire::PROBLEM_SOLVE,      wire::ENHANCE_UNDERSTANDING,
                                             wire::ENDURANCE_TRAINING, wire::FUN_TIME,
                                             wire::TRAIN_4060,         wire::TRAIN_4070};
// Tabs of the main page.
constexpr int kTraining = 1, kResultOfTheDay = 5;

}  // namespace

void TrainSettlePnl::OpenSettle(const wire::Msg_S2C* msg) {
  HOTFIX(msg);
  if (!msg) return;
  const wire::TrainSettle_S2C& s = msg->train_settle_s2c();
  TrainType = s.train_type();
  // Of a programme it says nothing about today's plan.
  if (TrainType == wire::DAILY)
    UserInfoModel::Instance().RefreshIsFinishTodayTrain(s.is_train_finish());
  nextGameId = s.next_game_id();
  gameName->SetText(SingleGameManager::GetGameName());
  const bool isTheme = std::ranges::find(kThemes, TrainType) != std::end(kThemes);
  topImage_1->SetActive(!isTheme);
  topImage_2->SetActive(isTheme);
  if (!isTheme)
    SetFinishNum(s.remaining_game_num(), s.all_game_num());
  else if (nextGameId >= 0)
    themeTxt->SetText(
        MultilingualManager::Format("settle.plan", s.remaining_game_num(), s.all_game_num()));
  // A negative id means that no game follows. A theme then offers `btnFinishMoreTrain` in place of
  // the next game.
  btnNext->SetActive(nextGameId >= 0);
  btnFinishMoreTrain->SetActive(isTheme && nextGameId < 0);
  btnFinishTrain->SetActive(!isTheme && s.is_train_finish());
  // Reads what the three calls above have set, so it has to follow them. The reset button grows
  // only if none of those buttons stands beside it.
  const bool isAlone =
      !btnNext->ActiveSelf() && !btnFinishMoreTrain->ActiveSelf() && !btnFinishTrain->ActiveSelf();
  btnReset->Host().SetGrow(isAlone ? 1 : 0);
  TextUtils::NumRollAnimation(scoreTxt, static_cast<float>(s.score()), "{0:N0}");
  (void)Start(Celebrate(isTheme ? 0 : s.remaining_game_num(), s.all_game_num()));
  SetScoreChangeValue({s.scores().begin(), s.scores().end()}, s.score_y());

  // Whoever leaves is back at the plan, not at the start of what has just been played.
  NodeManager::CloseNode<GameReadyNode>(false);
  BindLeave(btnClose.Get());
  BindAgain(btnReset.Get());
  PointerListener::SetClick(btnNext, this, &TrainSettlePnl::NextPass);
  PointerListener::SetClick(btnFinishTrain, this, [this] { Finish(kResultOfTheDay); });
  PointerListener::SetClick(btnFinishMoreTrain, this, [this] { Finish(kTraining); });
}

void TrainSettlePnl::SetFinishNum(int num, int allGameNum) {
  HOTFIX(num, allGameNum);
  planTxt->SetText(MultilingualManager::Format("settle.plan", num, allGameNum));
  // The template itself serves as the first game, and the others are clones of it. `num` counts
  // the games that are done: 2 of 5 ticks the first two.
  for (int i = 0; i < allGameNum; ++i) {
    SceneObject& game = i ? *round->Clone(roundNumParent.Get()) : *round;
    game.Need("done").SetActive(i < num);
  }
}

Routine TrainSettlePnl::Celebrate(int done, int all) {
  constexpr float kFall = 0.16f, kStep = 0.09f, kNear = 50, kFar = 220;
  AudioManager::Instance().PlayTempSound("GameSuccessSettle");
  std::vector<SceneObject*> ticks;
  for (SceneObject* game : roundNumParent->Children())
    if (static_cast<int>(ticks.size()) < done) ticks.push_back(&game->Need("done"));
  // A theme passes 0 for `done`, so it has no ticks and ends after the sound.
  if (ticks.empty()) co_return;
  // The last game done is taken for the one just played, and only its tick falls into place.
  SceneObject& own = *ticks.back();
  own.SetOpacity(0);
  co_await Seconds(0.25);
  Tween::Opacity(own, 1, kFall / 2);
  co_await Tween::Scale(own, 1, kFall).From(2.2f).With(Ease::InQuad);
  FlySparks(own, kNear, kFar);
  // Once the plan is complete, all ticks swell one after the other: the third starts after 2 *
  // 0.09 = 0.18 seconds.
  for (size_t i = 0; done == all && i < ticks.size(); ++i)
    Tween::Scale(*ticks[i], 1.25f, 0.1f)
        .Delay(kStep * static_cast<float>(i))
        .Then(Tween::Scale(*ticks[i], 1, 0.25f).With(Ease::OutBack));
}

void TrainSettlePnl::SetScoreChangeValue(const std::vector<int>& scores, int top) {
  curve->SetActive(scores.size() > 1);
  // Comes before the return because the page needs its layout without a curve too. It reads
  // whether the curve is active, so that has to be set first.
  Place();
  if (!curve->ActiveSelf()) return;
  BrokenLineDiagram->values.assign(scores.begin(), scores.end());
  // A score above the given top raises the edge: a top of 90 and a best score of 120 give 120.
  BrokenLineDiagram->axisYMax = static_cast<float>(std::max(top, std::ranges::max(scores)));
  BrokenLineDiagram->SetColor(SingleGameManager::GetAbility(0).color);
  BrokenLineDiagram->CreateDiagram();
}

void TrainSettlePnl::Place() {
  constexpr float kAboveHead = 900, kAboveButtons = 330, kOverlap = 100, kLowest = 520,
                  kUsualScreen = 1920;
  const auto [left, right, top, bottom] = main->Pinned();
  float below = kAboveButtons;
  if (curve->ActiveSelf()) {
    // Half of the height beyond the usual screen goes to the curve: a host 2120 high gives 520 +
    // 100 = 620, and `below` becomes 330 + 620 = 950.
    curve->SetHeight(kLowest + std::max(0.f, Host().Height() - kUsualScreen) / 2);
    below += curve->Height();
  }
  tile->SetActive(!curve->ActiveSelf());
  SingleGameManager::ShowPicture(*tile, *picture, gameSettleNode->gamePage->Common().gameId);
  main->Pin(left, right, top, below);
  // With the curve the head reaches 100 further down than the main part, to 850 where that ends at
  // 950. Without it both end at 330.
  head->Pin(0, 0, -kAboveHead, curve->ActiveSelf() ? below - kOverlap : below);
}

void TrainSettlePnl::NextPass() {
  HOTFIX();
  // The game is ended right here, so the node must not end it again when it closes.
  gameSettleNode->IsExitGamePage = false;
  SingleGameManager::Instance().GameExit(false);
  // Opened before `GetLastNode` is asked, so that `LeaveBelow` waits for the new node and not for
  // the result.
  GameReadyNode::OpenGameReadyNode(wire::TRAINING, wire::GAME_TYPE_NORMAL, nextGameId, TrainType,
                                   nullptr, true);
  (void)Start(LeaveBelow(NodeManager::GetLastNode()));
}

void TrainSettlePnl::Finish(int tab) {
  SingleGameManager::Instance().WithdrawPlay();
  // Everything inside waits until the badges have been shown, so the game is still there behind
  // them.
  gameSettleNode->LeaveAfterBadges(Bind(this, [this, tab] {
    gameSettleNode->IsExitGamePage = false;
    SingleGameManager::Instance().GameExit(false);
    // The main page is opened by name, and only if its type exists. Without it the result may
    // still be the last node, which `LeaveBelow` allows for.
    if (TypeInfo::ByName("MainPage")) NodeManager::Open("MainPage.OpenMainPage", tab);
    (void)Start(LeaveBelow(NodeManager::GetLastNode()));
  }));
}

Routine TrainSettlePnl::LeaveBelow(Ref<Node> next) {
  // The result stays beneath the new node while that is still moving. A node that is gone or has
  // no animation ends the wait at once.
  co_await Until(
      [next] { return !next || !next->animationMian || !next->animationMian->IsPlaying(); });
  // If nothing was opened over the result, it is itself the last node and closes as if by the
  // user; otherwise it goes quietly, without waiting for windows or badges.
  gameSettleNode->Close(next == gameSettleNode);
}
