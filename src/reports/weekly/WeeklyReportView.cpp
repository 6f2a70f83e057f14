/*
 * Fills a weekly report: grade, rank, badges, ability grades, advice, comparisons and friends. One
 * class serves both the page and the card for sharing, and `isCard` decides what is left out or
 * drawn without motion. Show stores the reply in `report_` before it does anything else, because
 * the helpers and HasGrade read from there. News about the user or the friends can come at other
 * times and redraws just that part from what is stored.
 */
#include "reports/weekly/WeeklyReportView.h"

#include <algorithm>
#include <cstdio>

#include "account/UserInfoModel.h"
#include "engine/controls/LayoutGroup.h"
#include "foundation/DelegateManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/play/SingleGameManager.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"
#include "ui/RowList.h"

EXPOSE(WeeklyGrade, tile, icon, gradeTxt, nameTxt)
EXPOSE(WeeklyReportView, isCard, headImg, nickName, titleTime, gradeText, sentence, describe, score,
       unScore, trainDay, brainGrouth, brainGradeContent, badgeItemParent, headImgParent,
       bottomDescribe, friendDescribe, toAddFrientBtn, rank, medal, badges, friends, Refresh, Show,
       SuggestEnum, SetFriendContentInfo)

namespace {
// The card has no room for a second row: many badges stand closer, and are smaller if they must.
void PutInOneRow(RowList& badges, int count) {
  constexpr Vec2 kSize{88, 100};  // as on the page
  constexpr float kSpacing = 19;
  const auto all = static_cast<float>(count);
  const float room = badges.Host().Width();
  auto& grid = *badges.Get<LayoutGroup>();
  grid.columns = count;
  // The count must be above 0. In a room of 640, 7 badges keep their width of 88, as they need
  // 616; 10 badges shrink to 64 each. The height shrinks in the same proportion.
  grid.cell = kSize * std::min(1.f, room / all / kSize.x);
  // What is left over is shared among the gaps: 7 badges in 640 leave 24 for 6 gaps, so 4 each.
  // The lower limit of 1 avoids dividing by zero for a single badge.
  grid.spacing.x = std::min(kSpacing, (room - all * grid.cell.x) / std::max(1.f, all - 1));
  grid.Changed();
}
}  // namespace

void WeeklyGrade::Show(const Ability& ability, int grade) {
  tile->SetColor(ability.tint);
  icon->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  icon->SetColor(ability.color);
  // A grade of 0 stands for an ability that the report doesn't list, and shows as a dash.
  gradeTxt->SetText(grade > 0 ? std::to_string(grade) : "–");
  nameTxt->SetText(ability.Name());
}

void WeeklyReportView::OnWake() {
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &WeeklyReportView::Refresh);
  Refresh(user);
  // A friend may be known only after the report.
  FriendManager::Instance().changed.Add(this, &WeeklyReportView::SetFriendContentInfo);
  rank->SetActive(!isCard);
  // No report is needed yet: each ability gets its row, with a dash until a grade is known.
  SetBrainGrade();
}

void WeeklyReportView::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  constexpr int kNameLength = 13;
  // Without a picture the one in the layout stays.
  if (user.headImg) headImg->SetSprite(user.headImg);
  nickName->SetText(RuntimeTool::ReduceNickNameToLength(user.nick, kNameLength));
}

void WeeklyReportView::Show(const wire::RequestWeeklyPublication_S2C& report) {
  HOTFIX(report);
  report_ = report;
  SetBaseText(report.weekly_grade_enum());
  SetWeekMatchInfo(report.brain_active_rank_index());
  ShowBadgeData();
  SetBrainGrade();
  SetTitleTimeText(report.publication_time_range());
  InitSuggest();
  // KeepAbove may have hidden this for an earlier picture. The badges and friends get their state
  // back in their own methods.
  bottomDescribe->SetActive(true);
  for (const Ref<ContrastContent>& pair : {trainDay, brainGrouth}) {
    // Must be set before ShowData, which already moves the bars. Each pair gets all four numbers
    // and picks its two.
    pair->isStill = isCard;
    pair->ShowData(static_cast<float>(report.user_train_days()),
                   static_cast<float>(report.average_train_days()), report.user_brain_grow(),
                   report.average_brain_grow());
  }
  SetFriendContentInfo();
}

void WeeklyReportView::KeepAbove(float bottom) {
  // The parts go in this order, and the height is measured anew before each, so no more is hidden
  // than needed. If the report is still too low after the last, it stays that way.
  for (SceneObject* part : {friends.Get(), &bottomDescribe->Host(), badges.Get()})
    if (Host().WorldRect().y < bottom) part->SetActive(false);
}

bool WeeklyReportView::HasGrade() const {
  const auto grade = report_.weekly_grade_enum();
  // Relies on the grades A to D having consecutive numbers in the enum. Before the first report
  // this is false.
  return grade >= wire::WEEKLY_GRADE_A && grade <= wire::WEEKLY_GRADE_D;
}

void WeeklyReportView::SetBaseText(wire::WeeklyGradeEnum grade) {
  const std::string name = wire::WeeklyGradeEnum_Name(grade);  // "WEEKLY_GRADE_A"
  // The last character is the grade: "WEEKLY_GRADE_B" gives "B" and the text id
  // "weekly.sentenceB". Without a grade the id is plain "weekly.sentence". HasGrade looks at
  // `report_`, so `grade` must come from the same report.
  const std::string letter = HasGrade() ? name.substr(name.size() - 1) : "";
  constexpr float kPale = 0.3f;
  gradeText->SetText(letter);
  medal->SetOpacity(HasGrade() ? 1 : kPale);
  sentence->SetTextId("weekly.sentence" + letter);
}

void WeeklyReportView::SetWeekMatchInfo(int rankIndex) {
  constexpr int kLast = 10;
  rank->SetActive(!isCard && HasGrade());
  // Ranks 1 to 10 show as a number. 0 or 11 shows `unScore` instead, and the first place has a
  // text of its own.
  const bool isPlaced = rankIndex >= 1 && rankIndex <= kLast;
  score->SetActive(isPlaced);
  unScore->SetActive(!isPlaced);
  if (isPlaced) score->SetText(std::to_string(rankIndex));
  describe->SetTextId(!isPlaced ? "461400030" : rankIndex == 1 ? "461400040" : "461400020");
}

void WeeklyReportView::SetBrainGrade() {
  const auto gradeOf = [this](wire::BRAIN_TYPE type) {
    int grade = 0;
    // If a type is listed twice, the last grade counts.
    for (const auto& each : report_.weekly_brain_grade_list())
      if (each.brain_type() == type) grade = each.brain_grade();
    return grade;
  };
  // The rows come from the list of abilities and not from the report, so one without a grade still
  // has its place.
  brainGradeContent->Show(
      Ability::All(), &Ability::type,
      [&](WeeklyGrade& row, const Ability& ability) { row.Show(ability, gradeOf(ability.type)); });
}

void WeeklyReportView::ShowBadgeData() {
  const int count = report_.new_obtain_emblems_size();
  // The page keeps this section when there are no new badges; the card drops it.
  badges->SetActive(!isCard || count > 0);
  if (isCard && count > 0) PutInOneRow(*badgeItemParent, count);
  // The badge's number is also the key of its row.
  badgeItemParent->Show(report_.new_obtain_emblems(), std::identity(), [](Image& row, int badge) {
    row.SetSprite(BadgeManager::GetBadgeIcon(badge));
  });
}

// "12-14,12-20"
void WeeklyReportView::SetTitleTimeText(const std::string& timeRange) {
  int month = 0, day = 0, endMonth = 0, endDay = 0;
  // All four numbers must be read: the example gives 12, 14, 12 and 20. Otherwise the title keeps
  // its text.
  if (std::sscanf(timeRange.c_str(), "%d-%d,%d-%d", &month, &day, &endMonth, &endDay) != 4) return;
  // The year isn't shown, but it has to be a leap year so that 29 February is a date.
  const auto text = [](int m, int d) { return Written::Date(DateTime(2000, m, d), "M 月 d 日"); };
  titleTime->SetText(
      MultilingualManager::Format("651000043", text(month, day), text(endMonth, endDay)));
}

void WeeklyReportView::InitSuggest() {
  std::string text;
  for (const auto& suggestion : report_.weekly_train_recommend_suggest_list())
    text += SuggestEnum(suggestion);
  // Also reached when there are suggestions but each of them gave an empty text.
  if (text.empty()) text = MultilingualManager::GetTextDescribeFromId("651000084");
  bottomDescribe->SetText(text);
}

std::string WeeklyReportView::SuggestEnum(const wire::WeeklyTrainRecommendSuggest& suggestion) {
  HOTFIX_STATIC_RESULT(suggestion);
  const auto type = suggestion.weekly_train_recommend_suggest_enum();
  const auto& values = suggestion.values();
  // How many values the cases below read: TYPE_B_3 and TYPE_A_1 use only the first, the others the
  // second too. A suggestion with fewer is left out, so no case reads past the end.
  const int needed = type == wire::TYPE_B_3 ? 1 : type == wire::TYPE_A_1 ? 1 : 2;
  if (values.size() < needed) return {};
  // The enum's number ends the text id: 2 gives "800300002". Renumbering the enum would pick other
  // texts.
  const std::string textId = "80030000" + std::to_string(type);
  const auto say = [&textId](const auto&... arguments) {
    return MultilingualManager::Format(textId, arguments...);
  };
  const auto game = [&values] {
    return SingleGameManager::GetGameName(std::atoi(values[0].c_str()));
  };
  switch (type) {
    case wire::TYPE_A_1: {
      std::string abilities;
      for (const int ability : suggestion.values_type_a()) {
        // Set before each name but the first, so there is none at either end.
        if (!abilities.empty())
          abilities += MultilingualManager::GetTextDescribeFromId("weekly.comma");
        abilities += Ability::Of(ability).Name();
      }
      return say(values[0], abilities);
    }
    case wire::TYPE_B_1:
      // Here the second value is itself a text id and is looked up; in the cases after this it
      // goes into the sentence as it is.
      return say(game(), MultilingualManager::GetTextDescribeFromId(values[1]));
    case wire::TYPE_B_2:
      return say(game(), values[1]);
    case wire::TYPE_B_3:
      return say(SingleGameManager::GetGameAbilityByGameType(values[0]));
    case wire::TYPE_B_4:
      return say(SingleGameManager::GetGameAbilityByGameType(values[0]), values[1]);
    case wire::TYPE_B_5:
      return say(SingleGameManager::GetGameAbilityByGameId(std::atoi(values[0].c_str())),
                 values[1]);
  }
  // A type without a case adds nothing to the advice.
  return {};
}

void WeeklyReportView::SetFriendContentInfo() {
  HOTFIX();
  std::vector<wire::FriendlyInfo> known;
  // Friends that FriendManager doesn't know yet are passed over; its `changed` event runs this
  // method again, and they get their heads then.
  for (const std::string& id : report_.friend_ids())
    if (const auto* info = FriendManager::Instance().GetFriendInfoByUserId(id))
      known.push_back(*info);
  headImgParent->Show(known, &wire::FriendlyInfo::user_id,
                      [](Image& row, const wire::FriendlyInfo& person) {
                        row.Host().Need("head").Get<HeadFrame>()->SetHeadFrame(
                            0, person.sex(), person.head_img_url());
                      });
  // Goes by the ids in the report and not by `known`, so friends who are still to be loaded don't
  // make the user look alone.
  const bool isAlone = report_.friend_ids().empty();
  headImgParent->SetActive(!known.empty());
  friends->SetActive(!isCard || !isAlone);
  // The button is for the page only, and only if the node that it opens exists.
  toAddFrientBtn->SetActive(isAlone && !isCard && TypeInfo::ByName("FriendNode"));
  const int ahead = report_.more_than_count(), behind = report_.less_than_count();
  const bool isLevel = ahead == 0 && behind == 0;
  // The larger count is told: 5 ahead and 2 behind gives the text with 5, and 2 ahead and 5 behind
  // the other text, also with 5. Equal counts above 0 take the text for `behind`.
  friendDescribe->SetText(isAlone   ? MultilingualManager::GetTextDescribeFromId("800300007")
                          : isLevel ? MultilingualManager::GetTextDescribeFromId("weekly.level")
                          : behind < ahead ? MultilingualManager::Format("800300008", ahead)
                                           : MultilingualManager::Format("800300009", behind));
}
