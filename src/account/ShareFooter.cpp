/*
 * Fills in the user's name, picture and a QR code of the web address each time the footer is
 * enabled, so that it follows the current record.
 */
#include "account/ShareFooter.h"

#include "account/UserInfoModel.h"
#include "foundation/ConstantUtils.h"
#include "share/RuntimeTool.h"

EXPOSE(ShareFooter, headImg, qrCodeImg, nickTxt)

namespace {
constexpr int kCodeSize = 198;
}

void ShareFooter::OnEnable() {
  const UserInfoModel& user = UserInfoModel::Instance();
  nickTxt->SetText(user.nick);
  // Until a picture has been loaded, the image keeps what it shows.
  if (user.headImg) headImg->SetSprite(user.headImg);
  qrCodeImg->SetPicture(
      RuntimeTool::EncodeString2QRCode(ConstantUtils::WebAdd(), kCodeSize, kCodeSize));
}
