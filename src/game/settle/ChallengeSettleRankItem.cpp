#include "game/settle/ChallengeSettleRankItem.h"

#include "account/UserInfoModel.h"
#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "net/protocol/games.pb.h"
#include "share/RuntimeTool.h"

EXPOSE(ChallengeSettleRankItem, imageBgIcon, nickName, rankNumTxt, score, headImg, rankNumImg,
       person, userId, Init)

namespace {
constexpr const char* kMedals[] = {"gold", "silver", "bronze"};
constexpr int kNameWidth = 16;
}  // namespace

void ChallengeSettleRankItem::Init(const wire::SettleRankInfo& rankInfo) {
  HOTFIX(rankInfo);
  userId = std::to_string(rankInfo.user_id());
  nickName->SetText(RuntimeTool::ReduceNickNameToLength(rankInfo.nick(), kNameWidth));
  points = rankInfo.max_score();
  score->SetText(MiscUtils::Format("{0:N0}", rankInfo.max_score()));
  const UserInfoModel& self = UserInfoModel::Instance();
  const bool isSelf = userId == self.userId;
  if (isSelf && self.headImg)
    headImg->SetSprite(self.headImg);
  else
    RuntimeTool::LoadHeadbySexOrUrl(rankInfo.sex(), rankInfo.logo_url(), headImg.Get());
  nickName->SetBold(isSelf);
  const int place = rankInfo.sort();
  imageBgIcon->SetActive(place == 1 || isSelf);
  if (isSelf) imageBgIcon->SetColor(engine::Styles::ColorOf("quietButton"));
  const bool hasMedal = place >= 1 && place <= 3;
  rankNumImg->SetActive(hasMedal);
  if (hasMedal) rankNumImg->SetSprite(std::string("Common/OtherSprite/") + kMedals[place - 1]);
  rankNumTxt->SetActive(!hasMedal && place > 0);
  rankNumTxt->SetText(std::to_string(place));
}
