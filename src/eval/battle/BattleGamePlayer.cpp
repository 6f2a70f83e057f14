/*
 * Fills a player's card from the server's data or from the signed-in user, and colours it by side.
 * Init copies the player into `user`, which the colour getters and the owners of the card read
 * later; Exit empties the card again.
 */
#include "eval/battle/BattleGamePlayer.h"

#include "account/UserInfoModel.h"
#include "share/RuntimeTool.h"

EXPOSE(BattleGamePlayer, headIcon, nickNameTxt, readyTip, goalTxt, turnMark, sideColors, textColors,
       isReady, SetSide, Exit, Ready)

void BattleGamePlayer::Init(const wire::BattleUserInfo* battleUserInfo, int battleIndex) {
  constexpr int kNameLength = 13;
  // A given player brings their own side, so battleIndex is ignored here; it counts only for the
  // signed-in user.
  if (battleUserInfo) {
    user = *battleUserInfo;
  } else {
    const UserInfoModel& self = UserInfoModel::Instance();
    user.set_user_id(self.userId);
    user.set_nick_name(self.nick);
    user.set_user_head_img_url(self.headImgUrl);
    user.set_sex(self.sex);
    user.set_battle_index(battleIndex);
  }
  headIcon->SetActive(true);
  RuntimeTool::LoadHeadbySexOrUrl(user.sex(), user.user_head_img_url(), headIcon.Get());
  nickNameTxt->SetText(RuntimeTool::ReduceNickNameToLength(user.nick_name(), kNameLength));
  SetSide(user.battle_index());
}

void BattleGamePlayer::SetSide(int battleIndex) {
  user.set_battle_index(battleIndex);
  // Without a goal text the side is still stored, but nothing is coloured. Any index other than 1,
  // even -1, takes the first colour.
  if (!goalTxt) return;
  goalTxt->SetTextId(battleIndex == 1 ? "battle.across" : "battle.down");
  for (Graphic* each :
       {static_cast<Graphic*>(goalTxt.Get()), static_cast<Graphic*>(nickNameTxt.Get())})
    each->SetColor(TextColor());
  if (turnMark) turnMark->SetBorder(8, SideColor());
}

void BattleGamePlayer::Exit() {
  user.Clear();
  headIcon->SetActive(false);
  nickNameTxt->SetText("");
  Ready(false);
}

void BattleGamePlayer::Ready(bool isReady) {
  this->isReady = isReady;
  if (readyTip) readyTip->SetActive(isReady);
}
