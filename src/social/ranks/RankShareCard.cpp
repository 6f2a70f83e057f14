/*
 * Fills a card with the list that a RankPageItem holds at the moment, beginning at the row that is
 * first in sight there. Show measures the room in the column and takes as many ranks as fit.
 */
#include "social/ranks/RankShareCard.h"

#include <algorithm>

#include "social/ranks/RankInfoItem.h"
#include "social/ranks/RankPageItem.h"

EXPOSE(RankShareCard, nameTxt, column, card, who, rows, own)

bool RankShareCard::Show(const std::string& name, const RankPageItem& page) {
  const wire::RankList_S2C* list = page.List();
  if (!list) return false;
  SetActive(true);
  nameTxt->SetText(name);
  own->Init(list->current_user(), list->rank_type());
  rows->Clear();
  card->SetActive(!list->ranks().empty());
  constexpr float kGap = 28;
  const float room = column->WorldRect().y - who->WorldRect().Top() - kGap;
  // Near the end of the list the start moves back to keep the card full: with 100 ranks, room for
  // 8 and row 95 first in sight, first is min(95, 92) = 92.
  const int count = list->ranks_size(),
            shown = std::min(count, static_cast<int>(room / rows->row->Height())),
            first = std::min(page.FirstInSight(), count - shown);
  const auto begin = list->ranks().begin() + first;
  rows->Show(
      std::vector(begin, begin + shown), &wire::RankInfo::user_id,
      [&](RankInfoItem& row, const wire::RankInfo& info) { row.Init(info, list->rank_type()); });
  return true;
}
