#include "reports/annual/AnnalsReportNode.h"

#include <algorithm>
#include <array>

#include "account/UserInfoModel.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/play/SingleGameManager.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "reports/annual/AnnalsItems.h"
#include "reports/growth/BrainData.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"
#include "ui/UIUtils.h"

EXPOSE(AnnalsReportNode, panelView, content, fivePageObj, bottomObj, arrayObj, shareBtn,
       oneMoreTimeBtn, sharePanl, waiting, begainDay, addTrain, averageTime, trainLvDes,
       trainLvTipDes, nickName, nickNameTxt, theoryTxtPage2, brainData, bestTrain, moreThanPeople,
       likeNum, theoryTxtPage3, doubleBarParent, yearAgo, legend, tottleBadgeNum, theoryTxtPage4,
       trainPre, challengPre, matchPre, bestTime, score, activeMoreThanPeople, annalsActivePre,
       dayNum, bestTrainTxt, moreTranPeoTxt, brainValueUp, badgeNumTxt, ShareBtnClick,
       OneMoreTimeBtnClick, RequestAnnualReportDataC2S, RequestAnnualReportDataS2C, Refresh,
       InitFirstPage, InitLvDes, InitSecondPage, InitThirdPage, InitFourPage, InitFivePage,
       InitSixPage)

namespace {

template <class... A>
void Say(const Ref<Text>& text, const char* textId, const A&... arguments) {
  text->SetText(MultilingualManager::Format(textId, arguments...));
}

void SayDate(const Ref<Text>& text, const char* textId, int64_t millis) {
  Say(text, textId,
      Written::Date(MiscUtils::GetDateTimeByMillisecondsTimeStamp(millis), "yyyy 年 M 月 d 日"));
}

std::string Percent(float share) { return MiscUtils::Format("{0:F0}", share * 100); }

std::string GameOrNone(int gameId) {
  return gameId ? SingleGameManager::GetGameName(gameId)
                : MultilingualManager::GetTextDescribeFromId("463400180");
}

}  // namespace

void AnnalsReportNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(shareBtn)->onClick.Add(this, &AnnalsReportNode::ShareBtnClick);
  PointerListener::Get(oneMoreTimeBtn)->onClick.Add(this, &AnnalsReportNode::OneMoreTimeBtnClick);
  for (SceneObject* page : content->Children())
    page->SetSize({page->Size().x, EternalGameObject::canvasHeight});
  panelView->onItemChanged.Add(this, &AnnalsReportNode::PageSeen);
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &AnnalsReportNode::Refresh);
  Refresh(user);
  wire::RequestAnnualReportData_S2C last;
  if (LastReply::Read(last)) RequestAnnualReportDataS2C(last);
  RequestAnnualReportDataC2S();
}

void AnnalsReportNode::RequestAnnualReportDataC2S() {
  HOTFIX();
  wire::RequestAnnualReportData_C2S request;
  request.set_user_id(std::atoi(UserInfoModel::Instance().userId.c_str()));
  const auto refused = [this](const wire::CommonResult_S2C* refusal) {
    waiting->SetActive(false);
    ServerErrors::Tell(refusal);
  };
  Request<wire::RequestAnnualReportData_S2C>(
      this, request, &AnnalsReportNode::RequestAnnualReportDataS2C, UntilAnswered(refused));
}

void AnnalsReportNode::RequestAnnualReportDataS2C(const wire::RequestAnnualReportData_S2C& reply) {
  HOTFIX(reply);
  LastReply::Keep(reply);
  report_ = reply;
  waiting->SetActive(false);
  InitFirstPage(reply.first_page_data());
  InitSecondPage(reply.second_page_data());
  InitThirdPage(reply.third_page_data());
  InitFourPage(reply.forth_page_data());
  InitSixPage(reply.sixthr_page_data());
  fivePageObj->SetActive(reply.has_fiveth_page_data());
  if (reply.has_fiveth_page_data()) InitFivePage(reply.fiveth_page_data());
  seen_.clear();
  if (SceneObject* page = panelView->GetCenter()) PageSeen(*page);
}

// ---- The pages

void AnnalsReportNode::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  constexpr int kNameLength = 16;
  const std::string name = RuntimeTool::ReduceNickNameToLength(user.nick, kNameLength);
  Say(nickName, "annual.quoted", name);
  Say(nickNameTxt, "463410010", name);
}

void AnnalsReportNode::InitFirstPage(const wire::FirstPageData& page) {
  HOTFIX(page);
  SayDate(begainDay, "463400010", page.create_time());
  Say(addTrain, "463400020", page.training_day());
  Say(averageTime, "463400050", page.average_minutes_per_day());
  InitLvDes(page.training_level());
}

// The last row that begins at this level or below, else the first.
void AnnalsReportNode::InitLvDes(int level) {
  HOTFIX(level);
  const JsonData table = GetJsonData("annualreportconfig");
  const JsonData* found = nullptr;
  for (const JsonData& row : table)
    if (!found || std::atoi(row["NumericalInterval"].Text().c_str()) <= level) found = &row;
  if (!found) return;
  const auto text = [found](const char* column) {
    return MultilingualManager::GetTextDescribeFromId((*found)[column].Text());
  };
  Say(trainLvDes, "annual.quoted", text("TextA"));
  trainLvTipDes->SetText(text("TextB"));
  theoryTxtPage4->SetText(text("ScienceA"));
}

void AnnalsReportNode::InitSecondPage(const wire::SecondPageData& page) {
  HOTFIX(page);
  Say(theoryTxtPage2, "463410280", Percent(page.principlesof_science()));
  yearAgo->SetActive(!page.brain_compare_all().empty());
}

void AnnalsReportNode::InitThirdPage(const wire::ThirdPageData& page) {
  HOTFIX(page);
  Say(bestTrain, "463400030", GameOrNone(page.game_id()));
  Say(moreThanPeople, "463400060", Percent(page.num()));
  Say(likeNum, "463400070", page.like_num());
  Say(theoryTxtPage3, "463410290", page.principlesof_science());
  // Most progress first.
  std::vector<wire::GameClearanceInfo> games(page.game_clearance_info().begin(),
                                             page.game_clearance_info().end());
  std::ranges::stable_sort(games, std::greater(), [](const wire::GameClearanceInfo& game) {
    return game.num() - game.before_num();
  });
  const bool hasBefore = std::ranges::any_of(
      games, [](const wire::GameClearanceInfo& game) { return game.before_num() > 0; });
  legend->SetActive(hasBefore);
  doubleBarParent->Show(games, &wire::GameClearanceInfo::game_id,
                        [hasBefore](DoubleBarItem& row, const wire::GameClearanceInfo& game) {
                          row.Init(game, hasBefore);
                        });
}

void AnnalsReportNode::InitFourPage(const wire::ForthPageData& page) {
  HOTFIX(page);
  Say(tottleBadgeNum, "463400080", page.emblem_nums());
  trainPre->Show(page.train_emblem_ids());
  challengPre->Show(page.challenge_emblem_ids());
  matchPre->Show(page.active_emblem_ids());
}

void AnnalsReportNode::InitFivePage(const wire::FivethPageData& page) {
  HOTFIX(page);
  SayDate(bestTime, "463400040", page.winning_time());
  Say(score, "463400090", page.level());
  int place = 0;
  annalsActivePre->Show(page.brain_active_rank_info(), &wire::BrainActiveRankInfo::week_year,
                        [&place](AnnalsActiveItem& row, const wire::BrainActiveRankInfo& info) {
                          row.InitData(++place, info);
                        });
}

void AnnalsReportNode::InitSixPage(const wire::SixthrPageData& page) {
  HOTFIX(page);
  Say(dayNum, "463400100", page.login_day());
  Say(bestTrainTxt, "463400110", GameOrNone(page.training_id()));
  Say(moreTranPeoTxt, "463400120", Percent(page.num()));
  Say(brainValueUp, "463400130", page.brain_value());
  Say(badgeNumTxt, "463400140", page.emblem_num());
}

void AnnalsReportNode::PageSeen(SceneObject& page) {
  arrayObj->SetActive(page.SiblingIndex() + 1 < content->ChildCount());
  if (!report_.has_first_page_data() || !seen_.insert(page.Name()).second) return;
  if (page.Name() == "2") {
    const auto& brain = report_.second_page_data();
    brainData->ReflushBrainValue(brain.brain_value());
    if (!brain.brain_compare_all().empty())
      brainData->RefreshBegainBrainValue(brain.brain_compare_all());
  } else if (page.Name() == "3") {
    for (const auto& game : report_.third_page_data().game_clearance_info())
      if (auto* row = doubleBarParent->Find<DoubleBarItem>(std::to_string(game.game_id())))
        row->InitAnim(game);
  } else if (page.Name() == "4") {
    int shown = 0;
    for (const Ref<AnnalsBadges>& kind : {trainPre, challengPre, matchPre})
      shown = kind->Appear(shown);
  } else if (page.Name() == "5") {
    TextUtils::NumRollAnimation(activeMoreThanPeople, report_.fiveth_page_data().num() * 100,
                                "{0:F2}%");
  }
}

// ---- The buttons

void AnnalsReportNode::OneMoreTimeBtnClick() {
  HOTFIX();
  panelView->SetCenter(content->Child(0), true);
}

void AnnalsReportNode::ShowControls(bool isShown) {
  bottomObj->SetActive(isShown);
  btnClose->SetActive(isShown);
  sharePanl->SetActive(!isShown);
}

void AnnalsReportNode::ShareBtnClick() {
  HOTFIX();
  ShowControls(false);
  UIUtils::PrintScreenNextFrame(Bind(this, [this](const Picture& screen) {
    ShowControls(true);
    ShareNode::OpenSharePanelForPrintScreen("ShareAnnalsReportNode", screen, "463430260",
                                            "463440270");
  }));
}
