/*
 * Turns a kind of ranks into a row of tabs and reports the chosen one through `chosen`. Abilities,
 * days and weeks have fixed ids, while those of games come from the server: Show raises `asking`,
 * the listener calls AskForGames, and the reply fills games_. Either way ShowTabs builds the row
 * and Choose marks a tab, with dic keeping the choice of each kind.
 */
#include "social/ranks/RankClassifyPage.h"

#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "foundation/DateTime.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "social/ranks/RankGameItem.h"
#include "social/ranks/RankPageItem.h"
#include "ui/PointerListener.h"

EXPOSE(RankClassifyPage, tabs, Show, RefreshGameItemList)

namespace {

// On a Monday and a Tuesday there is no match yet.
int MatchDay() {
  const int today = DateTime::Now().DayOfWeek();
  // Sunday counts as 0 and becomes 7. Monday, 1, is raised to 3, and Friday stays 5.
  return today == 0 ? RankClassifyPage::kLastMatchDay
                    : std::max(today, RankClassifyPage::kFirstMatchDay);
}

void Label(RankGameItem& tab, wire::RankType type, int id) {
  if (RankPageItem::IsOfGames(type)) {
    tab.SetSpriteAndName(SingleGameManager::GetGameIcon(id), SingleGameManager::GetGameName(id));
    SingleGameManager::ShowPicture(*tab.tile, *tab.icon, id);
  } else if (type == wire::BRAIN_ACTIVE_TODAY) {
    // Turns Sunday's 7 back into 0; 3 to 6 stay as they are.
    tab.SetSpriteAndName({}, RuntimeTool::SetDayText(id % 7));
  } else if (type == wire::BRAIN_ACTIVE_WEEK) {
    tab.SetSpriteAndName(
        {}, MultilingualManager::GetTextDescribeFromId(id ? "ranks.lastWeek" : "ranks.thisWeek"));
  } else {
    tab.SetSpriteAndName({}, id == wire::BRAIN_SUM
                                 ? MultilingualManager::GetTextDescribeFromId("ranks.total")
                                 : Ability::Of(id).Name());
  }
}

}  // namespace

void RankClassifyPage::Show(wire::RankType rankType) {
  HOTFIX(rankType);
  rankType_ = rankType;
  tabs->Clear();
  switch (rankType) {
    case wire::BRAIN_ACTIVE_TODAY: {
      std::vector<int> days;
      for (int day = kFirstMatchDay; day <= kLastMatchDay; ++day) days.push_back(day);
      // Set before ShowTabs, which keeps a choice it finds, so the days open at the current one
      // each time and not at the last one chosen.
      dic[rankType] = MatchDay();
      return ShowTabs(days);
    }
    case wire::BRAIN_ACTIVE_WEEK:
      return ShowTabs({0, -1});
    case wire::BRAIN_FRIENDS:
    case wire::BRAIN_WORLD:
      return ShowTabs({wire::BRAIN_SUM, wire::MEMORY, wire::REASONING, wire::REACTION,
                       wire::SPATIAL, wire::FOCUS, wire::CALCULATE});
    default:
      break;
  }
  // An empty list counts as not known, so it is asked for again at the next visit.
  if (!games_[rankType].empty()) return ShowTabs(games_[rankType]);
  asking();
}

Pending RankClassifyPage::AskForGames() {
  wire::GetGameIdList_C2S request;
  request.set_rank_type(rankType_);
  return Request<wire::GetGameIdList_S2C>(this, request, &RankClassifyPage::RefreshGameItemList);
}

void RankClassifyPage::RefreshGameItemList(const wire::GetGameIdList_S2C& reply) {
  HOTFIX(reply);
  games_[reply.rank_type()].assign(reply.game_id_list().begin(), reply.game_id_list().end());
  // The user may have gone to another kind meanwhile. The reply is then only kept, and doesn't
  // replace the tabs on show.
  if (reply.rank_type() == rankType_) ShowTabs(games_[rankType_]);
}

void RankClassifyPage::ShowTabs(const std::vector<int>& ids) {
  // Without tabs the listener still has to hear of the kind, so it gets id 0.
  if (ids.empty()) return chosen(rankType_, 0);
  tabs->Show(
      ids, [](int id) { return id; },
      [this](RankGameItem& tab, int id) {
        tab.gameRankId = id;
        Label(tab, rankType_, id);
        PointerListener::SetClick(&tab, this, [this, id] { Choose(id, true); });
      });
  // emplace puts in the first id only when this kind has no choice yet; otherwise it returns the
  // earlier one. With ids 4, 9 and 9 chosen before, 9 is marked again.
  Choose(dic.emplace(rankType_, ids.front()).first->second);
}

std::string RankClassifyPage::ChosenName() const {
  // The mark tells which tab is chosen, so this is empty while no tab has one.
  for (SceneObject* tab : tabs->Rows())
    if (const auto* item = tab->Get<RankGameItem>(); item->mark->ActiveSelf())
      return item->label->GetText();
  return {};
}

void RankClassifyPage::Choose(int id, bool slides) {
  dic[rankType_] = id;
  for (SceneObject* tab : tabs->Rows()) {
    auto* item = tab->Get<RankGameItem>();
    const bool isChosen = item->gameRankId == id;
    item->Select(isChosen);
    if (isChosen) tabs->Host().GetAbove<ScrollView>()->BringIntoSight(*tab, slides);
  }
  chosen(rankType_, id);
}
