/*
 * Shows the finished report and lets the user repeat the evaluation, synchronise the result or
 * share a picture of it. OpenNode hands the manager's status to SetView, which fills the parts:
 * the user's summary, the abilities, the distribution, the outlook and the suggested games. The
 * sum of the capped ability scores drives both the marked bar and the trend. Synchronising writes
 * back into the manager's status, so that a report opened later agrees. Sharing rearranges the
 * live panel for a moment and then restores it.
 */
#include "eval/deep/DeepEvalReportNode.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "account/UserInfoModel.h"
#include "engine/controls/LayoutGroup.h"
#include "engine/template/Styles.h"
#include "eval/deep/DeepEvaluationNode.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"
#include "ui/GoesOn.h"
#include "ui/PageManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(DeepEvalUser, icon, star, score, playTime, raccuracy, age, Init)
EXPOSE(DeepReportProgressItem, TitleTxt, GressImages, SetData)
EXPOSE(DeepReportEfficiencyItem, NameText, GameIcon, ground, SetData)
EXPOSE(DeepEvalScaleMap, bars, SetCurHighHeight)
EXPOSE(DeepEvalReportNode, title, upText, jionNumText, Title1Txt, Title2Txt, ReEvalBtnText,
       SyncBtnText, user, jionIcon, AllProgresses, AllSuggestGame, scaleMap, trend1, trend2, trend3,
       games, RestartEvaluationBtn, shareBtn, view, shareCard, SyncBtn, OpenNode,
       RestartEvaluationClick, SyncButtonClick, SetView, Synchronised, ShareClick)

namespace {

// Caps each ability's score, both for its segments and for the total, which therefore stays at 360
// or less with six abilities.
constexpr float kMostPoints = 60;

// Row numbers for a RowList: UpTo(3) gives 0, 1, 2. The end must not be negative, as it becomes a
// size.
std::vector<int> UpTo(int end) {
  std::vector<int> numbers(static_cast<size_t>(end));
  std::iota(numbers.begin(), numbers.end(), 0);
  return numbers;
}
int Same(int number) { return number; }
// Cuts off instead of rounding. The small addition catches products that fall just short of a
// whole number: 28.99999 gives 29, while 28.99 stays 28.
int Percent(float part) { return static_cast<int>(part * 100 + 0.001f); }

}  // namespace

// ---- Its parts

void DeepEvalUser::Init(const wire::DepthEvaluationReport& report) {
  HOTFIX(report);
  constexpr const char* kGrades[] = {"A", "B", "C", "D"};
  // Relies on the four grades following each other in the protocol. Any other grade leaves the
  // text of the star as it is.
  const int grade = report.grade() - wire::WEEKLY_GRADE_A;
  if (grade >= 0 && grade < 4) star->SetText(kGrades[grade]);
  const UserInfoModel& me = UserInfoModel::Instance();
  if (me.headImg) icon->SetSprite(me.headImg);
  // The score comes as text and loses its fraction: "287.6" is shown as 287.
  score->SetText(std::to_string(std::atoi(report.result_score().c_str())));
  // Seconds become minutes rounded to the nearest, but at least one: 89 give 1, 90 give 2, and 20
  // give 1 instead of 0.
  playTime->SetText(MultilingualManager::Format(
      "eval.minutes", std::max<int64_t>(1, (report.test_time() + 30) / 60)));
  raccuracy->SetText(MultilingualManager::Format("eval.percent", Percent(report.accuracy())));
  age->SetText(MultilingualManager::Format("eval.years", report.age()));
}

void DeepReportProgressItem::SetData(const wire::BrainReport& report) {
  HOTFIX(report);
  // All segments are lit from 50 on, though scores count up to 60. Below that the number is cut
  // off: with six segments, 30 gives 3.6 and lights 3, and 49 gives 5.88 and lights 5.
  constexpr float kFull = 50;
  const Ability& ability = Ability::Of(report.brain_type());
  TitleTxt->SetTextId(ability.nameId);
  TitleTxt->SetColor(ability.text);
  const auto segments = GressImages->Children();
  const float value = std::nearbyint(std::min(report.brain_score(), kMostPoints));
  const auto lit = static_cast<size_t>(
      value >= kFull ? segments.size() : value / kFull * static_cast<float>(segments.size()));
  // The unlit ones are painted too, so that a row that is filled again keeps nothing of its former
  // score.
  for (size_t i = 0; i < segments.size(); ++i)
    segments[i]->Get<Image>()->SetColor(i < lit ? ability.color : Styles::ColorOf("line"));
}

void DeepReportEfficiencyItem::SetData(int gameId) {
  HOTFIX(gameId);
  NameText->SetText(SingleGameManager::GetGameName(gameId));
  SingleGameManager::ShowPicture(*ground, *GameIcon, gameId);
}

// Counts the limits that the score has reached. 100 has passed 23, 46, 69 and 92 and belongs to
// bar 4; exactly 23 is already bar 1. Twelve limits give the bars 0 to 12.
int DeepEvalScaleMap::BarOf(float score) {
  // Where the next bar begins.
  constexpr int kScores[] = {23, 46, 69, 92, 115, 138, 162, 185, 208, 231, 254, 277};
  return static_cast<int>(std::ranges::count_if(
      kScores, [score](int each) { return score >= static_cast<float>(each); }));
}

// The shape is fixed here; only the highlighted bar depends on the score. There must be one height
// more than there are limits in BarOf, or the last bar could not be marked.
void DeepEvalScaleMap::SetCurHighHeight(float score) {
  HOTFIX(score);
  constexpr float kHeights[] = {27, 62, 154, 170, 253, 294, 339, 255, 171, 100, 62, 36, 27};
  // Heights are relative to the tallest, which fills the host: in a room of 678, the bar of 339
  // gets 678 and that of 170 gets 340.
  const float highest = *std::ranges::max_element(kHeights), room = Host().Size().y;
  const int own = BarOf(score);
  bars->Show(UpTo(std::size(kHeights)), Same, [&](Image& bar, int i) {
    bar.Host().SetHeight(kHeights[i] / highest * room);
    bar.SetColor(Styles::ColorOf(i == own ? "main" : "others"));
  });
}

// ---- The panel

void DeepEvalReportNode::OpenNode() {
  HOTFIX_STATIC();
  const auto& status = DeepEvaluationManager::Instance().status;
  auto* page = PageManager::Instance().OpenPage<DeepEvaluationPage>();
  if (!page || !status.has_report()) return;
  if (auto* node = page->OpenNode<DeepEvalReportNode>(true, false)) node->SetView(status);
}

void DeepEvalReportNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(RestartEvaluationBtn)
      ->onClick.Add(this, &DeepEvalReportNode::RestartEvaluationClick);
  PointerListener::Get(shareBtn)->onClick.Add(this, &DeepEvalReportNode::ShareClick);
  PointerListener::SetClick(SyncBtn, this, &DeepEvalReportNode::SyncButtonClick);
}

void DeepEvalReportNode::SetView(const wire::RequestDepthEvaluationReport_S2C& status) {
  HOTFIX(status);
  const wire::DepthEvaluationReport& report = status.report();
  title->SetText(MultilingualManager::Format("eval.of", UserInfoModel::Instance().nick));
  user->Init(report);
  // One repetition used leaves one of two. A larger count from the server shows 0 instead of a
  // negative number, and the button is disabled.
  const int left = std::max(0, DeepEvaluationManager::MAX_MODIFY_TIMES - status.update_times());
  ReEvalBtnText->SetText(MultilingualManager::Format("460400095", left));
  RestartEvaluationBtn->Get<Button>()->SetInteractable(left > 0);
  ShowSync(status.is_sync());

  constexpr int kPeople = 18;
  // The comparison below includes the number itself, so one figure more is lit than was surpassed:
  // 0.5 gives 9 and lights ten, and 0 still lights one. At 1 all eighteen are lit.
  const int surpassed = static_cast<int>(report.beyond_percent() * kPeople);
  jionIcon->Show(UpTo(kPeople), Same, [surpassed](Image& person, int i) {
    person.SetColor(Styles::ColorOf(i <= surpassed ? "main" : "others"));
  });
  upText->SetText(MultilingualManager::Format("eval.ahead", Percent(report.beyond_percent())));
  jionNumText->SetText(MultilingualManager::Format("eval.people", report.num_of_people()));

  constexpr wire::BRAIN_TYPE kOrder[] = {wire::MEMORY,  wire::REASONING, wire::REACTION,
                                         wire::SPATIAL, wire::FOCUS,     wire::CALCULATE};
  std::vector<wire::BrainReport> abilities;
  float total = 0;
  // The order on the screen is that of kOrder, not the server's. An ability missing from the
  // report gets no row and adds nothing; of a repeated one only the first counts, so the types can
  // serve as row keys.
  for (const wire::BRAIN_TYPE type : kOrder) {
    const auto found =
        std::ranges::find(report.brain_reports(), type, &wire::BrainReport::brain_type);
    if (found == report.brain_reports().end()) continue;
    abilities.push_back(*found);
    // Each score loses its fraction before it is added: 41.9 and 30.9 make 71, not 72.
    total += std::trunc(std::min(found->brain_score(), kMostPoints));
  }
  AllProgresses->Show(abilities, &wire::BrainReport::brain_type, &DeepReportProgressItem::SetData);
  scaleMap->SetCurHighHeight(total);

  // Exactly one of the three is visible; a total of 100 belongs to the first and 200 to the
  // second.
  trend1->SetActive(total <= 100);
  trend2->SetActive(total > 100 && total <= 200);
  trend3->SetActive(total > 200);
  Title1Txt->SetText(MultilingualManager::Format("460400072", report.suggest_cycle()));
  // Near the top there is little to promise.
  constexpr int kWorthSaying = 3;
  // With 80 percent surpassed now, a forecast of 82 is below 83 and gives the text about staying;
  // 83 is announced as a number.
  const int expected = static_cast<int>(std::nearbyint(report.predict_beyond_percent() * 100));
  const bool isAhead = expected < Percent(report.beyond_percent()) + kWorthSaying;
  Title2Txt->SetText(isAhead ? MultilingualManager::GetTextDescribeFromId("eval.stay")
                             : MultilingualManager::Format("460400073", expected));

  constexpr size_t kGames = 4;
  // Takes the first four games that this app knows. An unknown id is passed over without using up
  // a place.
  std::vector<int> suggested;
  for (const int id : report.suggest_game_id_list())
    if (suggested.size() < kGames && SingleGameManager::GameRow(id)) suggested.push_back(id);
  games->SetActive(!suggested.empty());
  AllSuggestGame->Show(suggested, Same, &DeepReportEfficiencyItem::SetData);
}

void DeepEvalReportNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // Leaving the report by hand leads to the main page, not to the evaluation's menu below it.
  if (isActiveClose) return DeepEvaluationManager::Instance().ExitEvaluation();
  Node::Close(false);
}

void DeepEvalReportNode::RestartEvaluationClick() {
  HOTFIX();
  // The evaluation's menu is made ready before this panel goes, so that it offers the start again
  // instead of the report.
  if (auto* node = NodeManager::GetNode<DeepEvaluationNode>()) node->AgainEvaluation();
  // Calls the base directly, because this class's own Close would leave for the main page.
  Node::Close(true);
}

// ---- Synchronising

void DeepEvalReportNode::ShowSync(bool isSync) {
  SyncBtnText->SetTextId(isSync ? "460400100" : "460400071");
  SyncBtn->SetInteractable(!isSync);
}

void DeepEvalReportNode::SyncButtonClick() {
  HOTFIX();
  SyncBtn->WaitFor(Request<wire::SyncDepthEvaluation_S2C>(this, wire::SyncDepthEvaluation_C2S(),
                                                          &DeepEvalReportNode::Synchronised,
                                                          &ServerErrors::Tell));
}

void DeepEvalReportNode::Synchronised(const wire::SyncDepthEvaluation_S2C& reply) {
  HOTFIX(reply);
  if (reply.result()) {
    // OpenNode reads the manager's status, so without this the report would offer synchronising
    // again when it is next opened.
    DeepEvaluationManager::Instance().status.set_is_sync(true);
    ShowSync(true);
  }
  TipManager::Toast(reply.result() ? "460400070" : "eval.notSynced");
}

void DeepEvalReportNode::ShareClick() {
  HOTFIX();
  (void)Start(Share());
}

// The picture has the beginning of the report, without its buttons.
Routine DeepEvalReportNode::Share() {
  constexpr double kTaken = 0.3;
  // The scrolling is stopped first, or its momentum could carry the view away from the top again.
  view->Stop();
  view->SetPosition({0, 1});
  // How far the title stands to the right of the back button. It moves into that place while the
  // button is hidden.
  const float arrow = title->Host().WorldRect().x - btnClose->WorldRect().x;
  // Hiding shifts the title by the same distance as showing shifts it back, so the two calls must
  // come in pairs.
  const auto show = [this, arrow](bool isShown) {
    view->Get<GoesOn>()->SetEnabled(isShown);
    for (SceneObject* part : {&SyncBtn->Host(), btnClose.Get(), scaleMap->Host().Parent()})
      part->SetActive(isShown);
    title->Host().SetOffset(title->Host().Offset() + Vec2{isShown ? arrow : -arrow, 0});
  };
  show(false);
  // What is hidden leaves its room to the rest, so that tall screens have no hole; on short ones
  // the games would be cut.
  constexpr float kNearest = 16;
  LayoutGroup& parts = *view->content->Get<LayoutGroup>();
  const Vec2 spacing = parts.spacing;
  // Gives the spacing that fills the view down to the card. The present gaps are added to the free
  // room and divided by the number of parts, as one more gap is needed before the card. Five
  // parts, 100 of room and a spacing of 20 give (100 + 80) / 5 = 36.
  const auto fitting = [&] {
    const auto count = static_cast<float>(
        std::ranges::count_if(view->content->Children(), &SceneObject::IsActive));
    const float room =
        view->Host().Size().y - shareCard->Size().y - view->content->Size().y + parts.bottom;
    return (room + (count - 1) * spacing.y) / count;
  };
  // SetView may have hidden the games for lack of suggestions; they must not appear afterwards.
  const bool hasGames = games->ActiveSelf();
  if (fitting() < kNearest) games->SetActive(false);
  // Calculated anew, since without the games there are fewer parts to share the room.
  parts.spacing.y = fitting();
  parts.Changed();
  ShareNode::ShareScreen("ShareDeepEvalReportNode", shareCard.Get());
  // The panel has to keep this shape while the picture is taken; only then is everything put back.
  co_await RealSeconds(kTaken);
  parts.spacing = spacing;
  games->SetActive(hasGames);
  show(true);
  parts.Changed();
}
