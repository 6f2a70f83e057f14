/*
 * Draws the signed-in user's card from the user model, on waking and again at userInfoChange, and
 * defines the link in its QR code. LinkOf and UserIn are the two directions of one format and
 * share Prefix(), so that a scanner recognises what the card shows.
 */
#include "social/cards/SharePnl.h"

#include "account/UserInfoModel.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"

EXPOSE(SharePnl, HeadFrame, nickName, id, addTrainTxt, brainMoreThanTxt, gotPraiseTxt, qrCodeImage,
       Refresh)

namespace {
std::string Prefix() { return ConstantUtils::WebAdd() + "?dis="; }
}  // namespace

std::string SharePnl::LinkOf(const std::string& displayUserId) { return Prefix() + displayUserId; }

std::string SharePnl::UserIn(const std::string& link) {
  const std::string prefix = Prefix();
  // For the number 123 the link is the prefix and 123, and cutting off the prefix gives 123 back.
  // What follows the prefix is returned as it stands.
  return link.starts_with(prefix) ? link.substr(prefix.size()) : "";
}

void SharePnl::OnWake() {
  UserInfoModel& user = UserInfoModel::Instance();
  DelegateManager::AddDelegate(user.userInfoChange, this, &SharePnl::Refresh);
  Refresh(user);
  // The code is made here and not in Refresh, so later changes of the model leave it as it is.
  constexpr int kCode = 720;
  qrCodeImage->SetPicture(
      RuntimeTool::EncodeString2QRCode(LinkOf(user.displayUserId), kCode, kCode));
}

void SharePnl::Refresh(UserInfoModel& userInfo) {
  HOTFIX(userInfo);
  constexpr int kNameLength = 13;
  HeadFrame->SetHeadFrame(userInfo.matchActiveRankIndex, userInfo.sex, userInfo.headImgUrl);
  nickName->SetText(RuntimeTool::ReduceNickNameToLength(userInfo.nick, kNameLength));
  id->SetText(MultilingualManager::Format("900600131", userInfo.displayUserId));
  addTrainTxt->SetText(std::to_string(userInfo.addTrainDay));
  brainMoreThanTxt->SetText(MiscUtils::Format(
      "{0:F1}", RuntimeTool::ConvertPointNum(userInfo.brainValue.brain_value(), 1)));
  gotPraiseTxt->SetText(MiscUtils::Format("{0:N0}", userInfo.likedCount));
}
