#include "game/settle/ShareCard.h"

#include "account/UserInfoModel.h"
#include "foundation/ConstantUtils.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"

EXPOSE(ShareCard, picture, headImg, qrCodeImg, titleTxt, valueTxt, describeTxt, nickTxt, Share)

namespace {
constexpr int kCodeSize = 198;
}

void ShareCard::Share(const std::string& component, const std::string& pictureName,
                      const std::string& title, const std::string& value,
                      const std::string& describe) {
  HOTFIX(component, pictureName, title, value, describe);
  const UserInfoModel& user = UserInfoModel::Instance();
  picture->SetSprite("Common/OtherSprite/" + pictureName);
  titleTxt->SetText(title);
  valueTxt->SetText(value);
  valueTxt->SetActive(!value.empty());
  describeTxt->SetText(describe);
  nickTxt->SetText(user.nick);
  if (user.headImg) headImg->SetSprite(user.headImg);
  qrCodeImg->SetPicture(
      RuntimeTool::EncodeString2QRCode(ConstantUtils::WebAdd(), kCodeSize, kCodeSize));
  ShareNode::ShareScreen(component, &Host());
}
