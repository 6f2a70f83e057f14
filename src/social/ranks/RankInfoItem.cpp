/*
 * Fills one row of a ranking with the person, the score and the place. The place is either a medal
 * or a text, never both, and the user's own row takes name and picture from the local profile.
 */
#include "social/ranks/RankInfoItem.h"

#include "account/UserInfoModel.h"
#include "foundation/MultilingualManager.h"
#include "social/ranks/RankPageItem.h"

EXPOSE(RankInfoItem, rankNumTxt, score, rankNumImg, own, Init)

namespace {
constexpr const char* kUnplaced = "100+";
}

std::string RankInfoItem::PlaceText(const wire::RankInfo& info, wire::RankType rankType,
                                    bool isOwn) {
  constexpr int kShown = 10, kCounted = 100;
  const int place = info.sort();
  if (place < 1) return RankPageItem::IsAmongFriends(rankType) ? "" : kUnplaced;
  // Only the user's own place in a match is made vague: 8 stays "8", 57 becomes "10+" and 130
  // becomes "100+". Other rows show the exact number.
  if (!RankPageItem::IsMatch(rankType) || !isOwn || place <= kShown) return std::to_string(place);
  return place <= kCounted ? std::to_string(kShown) + "+" : kUnplaced;
}

std::string RankInfoItem::ScoreText(const wire::RankInfo& info, wire::RankType rankType) {
  // The score comes as text, and outside a match its point decides the format: "1234" gets no
  // decimals, "12.5" gets one.
  const bool isWhole = info.num().find('.') == std::string::npos;
  if (!RankPageItem::IsMatch(rankType))
    return MiscUtils::Format(isWhole ? "{0:N0}" : "{0:N1}", info.num());
  if (info.num() == "-1") return MultilingualManager::GetTextDescribeFromId("200200490");
  // Cuts the fraction off instead of rounding: "87.9" is passed on as "87". Without a point, find
  // gives npos and substr keeps it all.
  return MiscUtils::Format("{0:N0}", info.num().substr(0, info.num().find('.')));
}

void RankInfoItem::Init(const wire::RankInfo& info, wire::RankType rankType) {
  HOTFIX(info, rankType);
  const UserInfoModel& self = UserInfoModel::Instance();
  const bool isOwn = info.user_id() == self.userId;
  if (isOwn)  // who has a new name or picture sees it here, too
    Show(self.userId, self.nick, self.sex, self.headImgUrl);
  else
    Show(info.user_id(), info.nick(), info.sex(), info.head_img_url());
  score->SetText(ScoreText(info, rankType));
  constexpr const char* kMedals[] = {"gold", "silver", "bronze"};
  const bool hasMedal = info.sort() >= 1 && info.sort() <= 3;
  rankNumImg->SetActive(hasMedal);
  // Places count from 1 and the array from 0, so hasMedal also guards the index.
  if (hasMedal)
    rankNumImg->SetSprite(std::string("Common/OtherSprite/") + kMedals[info.sort() - 1]);
  rankNumTxt->SetText(hasMedal ? "" : PlaceText(info, rankType, isOwn));
  if (own) own->SetActive(isOwn);
}
