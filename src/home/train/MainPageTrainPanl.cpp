/*
 * Fills the first tab in two passes: OnWake draws what the device has stored, and SendRequest
 * fetches newer data that is drawn over it. Each SendRequest asks for the summary of today's plan,
 * and its answer leads to a request for the list of games. The total figures are fetched only when
 * they are marked as old, when the tab needs a refresh, or when the number of games left has
 * changed. Regained focus, a return to the main panel and late settled games set this going again.
 */
#include "home/train/MainPageTrainPanl.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMarketTools.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "home/LastReply.h"
#include "home/MainNode.h"
#include "home/train/ProgrammeCard.h"
#include "home/train/TrainOrder.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"
#include "share/HeadFrame.h"
#include "share/MessageMarks.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"
#include "ui/UIEvents.h"

EXPOSE(MainPageTrainPanl, headImage, btnMessage, messageMark, btnDeepEvaluation, HeadFrame,
       greetingTxt, nickTxt, todayTrain, firstTrainGuideDesObj, plan, addUpTrainNumTxt,
       surpassPercentTxt, vatalityTxt, programmes, RefreshHead, RefreshTrainInfo,
       RefreshTodayTrainInfo, RequestTrainTotalDays)

namespace {

// What a static field or method of another room says; false when this build lacks it.
bool Says(std::string_view typeName, std::string_view name) {
  const TypeInfo* type = TypeInfo::ByName(typeName);
  const engine::Member* member = type ? type->Find(name) : nullptr;
  // There is no object to pass on, so a member that needs one can't be asked.
  if (!member || !member->isStatic) return false;
  // A method is called without arguments; a field has no call and is read at its address instead.
  return (member->call ? member->call(nullptr, {}) : member->kind->get(member->at(nullptr)))
      .AsBool();
}

}  // namespace

void MainPageTrainPanl::OnWake() {
  HOTFIX();
  BindButtons();
  Listen<wire::GuestLoginReminder_S2C>(this, [](const wire::GuestLoginReminder_S2C& reply) {
    UserInfoModel::Instance().isVisitor = reply.is_guest();
  });
  Listen<wire::GetBrainValue_S2C>(this, [this](const wire::GetBrainValue_S2C& reply) {
    // Values can also arrive for other users; those must not replace the one shown here.
    if (reply.user_id() == UserInfoModel::Instance().userId)
      TextUtils::NumRollAnimation(
          vatalityTxt, RuntimeTool::ConvertPointNum(reply.brain_value().brain_value(), 1),
          "{0:F1}");
  });
  // The list takes each answer of this type here, which is why the request in
  // RefreshTodayTrainInfo has an empty handler.
  Listen<wire::RequestTrainInfo_S2C>(plan.Get(), &PlanList::Show);
  Listen<wire::RequestTrainTotalDays_S2C>(this, &MainPageTrainPanl::RequestTrainTotalDays);
  // Also behind another tab: whether the new day's plan is done decides on the evening's reminder.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) SendRequest();
  });
  // Something above may have changed the plan and the figures: a game, another target.
  UIEvents::panelOnTopAgain.Add(this, [this](Node& top) {
    // When something other than the main panel has come to the top, this page is still covered.
    if (!top.IsMainPanel()) return;
    // Marked even while another tab is in front: nothing is sent then, and the next SendRequest
    // fetches the figures.
    areFiguresOld_ = true;
    if (IsActive()) SendRequest();
  });
  GameEvents::settledLate.Add(this, [this] {
    areFiguresOld_ = true;
    if (IsActive()) SendRequest();
  });
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &MainPageTrainPanl::RefreshHead);
  // The delegate brings later changes; the first state has to be drawn by hand.
  RefreshHead(user);
  ShowKnown();
  // The programme numbers are their own row keys, hence the identity.
  programmes->Show(TrainOrder::ForNow(), std::identity(), &ProgrammeCard::Show);
}

void MainPageTrainPanl::BindButtons() {
  struct Entry {
    Ref<SceneObject> MainPageTrainPanl::* button;
    const char* panel;
    void (*open)();
  };
  // Pairs each button with the panel that it needs. Pointers to members let one constant table
  // serve every instance.
  static constexpr Entry kEntries[] = {
      {&MainPageTrainPanl::headImage, "SelfPersionDataNode",
       [] { NodeManager::Open("SelfPersionDataNode.OpenSelfDataNode"); }},
      {&MainPageTrainPanl::btnMessage, "SystemMessageNoticeNode",
       [] { NodeManager::OpenNode("SystemMessageNoticeNode"); }},
      {&MainPageTrainPanl::btnDeepEvaluation, "DeepEvaluationNode",
       [] { NodeManager::Open("DeepEvaluationNode", false, false); }},
  };
  for (const Entry& entry : kEntries) {
    SceneObject& button = *(this->*entry.button);
    // A button whose panel doesn't exist is hidden. The head image is the exception: it stays
    // visible as the user's picture, without a click handler.
    if (TypeInfo::ByName(entry.panel))
      PointerListener::Get(&button)->onClick.Add(this, entry.open);
    else if (&button != headImage.Get())
      button.SetActive(false);
  }
  PointerListener::Get(todayTrain->btnOpenTrainInfo)
      ->onClick.Add(this, &MainPageTrainPanl::OpenPlan);
}

// Without the plan's own page, a tap goes straight to the game that is due, and Play does nothing
// when there is none. The guide counts as over in each of these cases.
void MainPageTrainPanl::OpenPlan() {
  if (TypeInfo::ByName("TrainInfoNode"))
    NodeManager::OpenFloatNode("TrainInfoNode");
  else
    plan->Play();
  NewGuideManager::Instance().GuideOver(wire::GUID_TRAINING);
}

void MainPageTrainPanl::RefulshTips() { messageMark->SetActive(MessageMarks::IsAnyNew()); }

// ---- What is known

void MainPageTrainPanl::ShowKnown() {
  const float value = UserInfoModel::Instance().brainValue.brain_value();
  vatalityTxt->SetText(MiscUtils::Format("{0:F1}", RuntimeTool::ConvertPointNum(value, 1)));
  wire::TrainInfo_S2C info;
  // The totals may come from any day, as they remain a fair first picture. The plan below must be
  // today's, or yesterday's progress would stand on the card.
  if (LastReply::Read(info)) ShowFigures(info, false);
  wire::TodayTrainInfo_S2C today;
  if (LastReply::Read(today, LastReply::Age::Today)) {
    todayTrain->Init(today.training_info(), false);
    // Gives RefreshTodayTrainInfo something to compare with: if the first answer has another
    // number of games left, the stored totals are out of date as well.
    gamesLeft_ = today.training_info().remaining_games();
  }
  plan->ShowLast();
}

void MainPageTrainPanl::RefreshHead(UserInfoModel& user) {
  HOTFIX(user);
  HeadFrame->SetHeadFrame(user.matchActiveRankIndex, user.sex, user.headImgUrl);
  constexpr int kLongestName = 13;
  nickTxt->SetText(MultilingualManager::Format(
      "461900020", RuntimeTool::ReduceNickNameToLength(user.nick, kLongestName)));
}

// ---- What the server says

void MainPageTrainPanl::SendRequest() {
  HOTFIX();
  greetingTxt->SetTextId("home.train.hello" +
                         std::to_string(static_cast<int>(RuntimeTool::GetCurrentTimeStage())));
  // The exchange must stay on the left of the ||. Behind isNeedRefresh it would be skipped
  // whenever that is true, the mark would remain, and the next call would fetch the figures once
  // more.
  if (std::exchange(areFiguresOld_, false) || isNeedRefresh) RequestFigures();
  if (isNeedRefresh) {
    MessageProcessor::Send(wire::RequestAnnualReportStatus_C2S());
    wire::RequestActiveInfo_C2S activity;
    activity.set_active(wire::ACTIVE_INVITE_TEST_01);
    Request<wire::RequestActiveInfo_S2C>(
        this, activity,
        [](const wire::RequestActiveInfo_S2C& reply) {
          UserInfoModel::Instance().activeEndTime = reply.end_time();
        },
        UntilAnswered());
  }
  Request<wire::TodayTrainInfo_S2C>(this, wire::TodayTrainInfo_C2S(),
                                    &MainPageTrainPanl::RefreshTodayTrainInfo, UntilAnswered());
}

void MainPageTrainPanl::RequestFigures() {
  // The listener set up in OnWake draws this answer, so the handler is empty.
  Request<wire::GetBrainValue_S2C>(this, wire::GetBrainValue_C2S(), [] {}, UntilAnswered());
  Request<wire::TrainInfo_S2C>(this, wire::TrainInfo_C2S(), &MainPageTrainPanl::RefreshTrainInfo,
                               UntilAnswered());
}

void MainPageTrainPanl::RefreshTrainInfo(const wire::TrainInfo_S2C& reply) {
  HOTFIX(reply);
  // Cleared when the figures arrive, not when they are asked for, so a request that got no answer
  // is repeated by the next SendRequest.
  isNeedRefresh = false;
  LastReply::Keep(reply);
  ShowFigures(reply, true);
  UserInfoModel& user = UserInfoModel::Instance();
  user.addTrainDay = reply.add_up_days();
  user.brainMoreThan = reply.surpass_percent();
}

void MainPageTrainPanl::ShowFigures(const wire::TrainInfo_S2C& info, bool isNew) {
  if (isNew)
    TextUtils::NumRollAnimation(addUpTrainNumTxt, info.add_up_days(), "{0:F0}");
  else
    addUpTrainNumTxt->SetText(std::to_string(info.add_up_days()));
  // Three days in a row show the row. With none in a row, 12 days in total give "home.train.back"
  // and 0 days give "home.train.first".
  if (info.combo_days())
    surpassPercentTxt->SetText(MultilingualManager::Format("home.train.row", info.combo_days()));
  else
    surpassPercentTxt->SetTextId(info.add_up_days() ? "home.train.back" : "home.train.first");
}

void MainPageTrainPanl::RefreshTodayTrainInfo(const wire::TodayTrainInfo_S2C& reply) {
  HOTFIX(reply);
  LastReply::Keep(reply);
  todayTrain->Init(reply.training_info());
  // Has to follow Init, which is what updates IsFinished.
  UserInfoModel::Instance().RefreshIsFinishTodayTrain(todayTrain->IsFinished());
  // Its games can also be played from their cards: who has done so needs no pointing to it.
  if (NewGuideManager& guides = NewGuideManager::Instance();
      reply.training_info().train_process() > 0 && !guides.IsPlayed(wire::GUID_TRAINING))
    guides.GuideOver(wire::GUID_TRAINING);
  Request<wire::RequestTrainInfo_S2C>(this, wire::RequestTrainInfo_C2S(), [] {}, UntilAnswered());
  const int before = std::exchange(gamesLeft_, reply.training_info().remaining_games());
  // A negative number means that no plan has been shown yet, so there is nothing to compare. Going
  // from 3 games left to 2 fetches the figures, and so does going from 0 to 3 with a new plan; 3
  // and again 3 doesn't.
  if (before < 0 || before == gamesLeft_) return;
  RequestFigures();  // what was played counts there, too
}

// A routine of this page's own would end with its tab.
void MainPageTrainPanl::RequestTrainTotalDays(const wire::RequestTrainTotalDays_S2C& reply) {
  HOTFIX(reply);
  (void)EternalGameObject::Instance().Start(Invite(reply.days(), reply.flag()));
}

// How many days the user has trained decides what the app asks for.
Routine MainPageTrainPanl::Invite(int days, int flag) {
  constexpr int kDaysBeforeEvaluation = 2;
  constexpr int kReviewDays[] = {5, 10, 30};
  const auto isInFront = [this] { return NodeManager::IsInFront(Host()); };
  co_await Until(isInFront);
  // The third day is the first one that passes.
  if (days > kDaysBeforeEvaluation)
    NodeManager::Open("DeepEvalGuideTipNode.OpenDeepEvalTipNode", NodeManager::GetNode<MainNode>());
  // If the evaluation tip has opened over the page, this holds the rating back until it is gone;
  // otherwise the page is still in front and the routine can go on.
  co_await Until(isInFront);
  // The total must match exactly: 10 days can ask for a rating, 11 can't. On day 10 the evaluation
  // comes first and the rating after it.
  if (flag == ConstantUtils::TotalTrainDaysType_AppComment &&
      std::ranges::count(kReviewDays, days) && Says("AppCommentTipNode", "GetAppCommentStatus"))
    NativeMarketTools::Instance().Tip2GiveAppComment();
}

void MainPageTrainPanl::ShowGuide(bool isShow) {
  HOTFIX(isShow);
  firstTrainGuideDesObj->SetActive(isShow);
}
