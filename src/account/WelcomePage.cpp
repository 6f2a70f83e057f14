#include "account/WelcomePage.h"

#include "account/UserInfoModel.h"
#include "account/VisitorBindPhoneNode.h"
#include "foundation/DelegateManager.h"
#include "foundation/MultilingualManager.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(WelcomePage, head, nickTxt, idTxt, btnBindPhone, btnExit, Refresh)

void WelcomePage::Init() {
  HOTFIX();
  Page::Init();
  UserInfoModel& user = UserInfoModel::Instance();
  Refresh(user);
  DelegateManager::AddDelegate(user.userInfoChange, this, &WelcomePage::Refresh);
  PointerListener::Get(btnBindPhone)->onClick.Add(this, [] {
    NodeManager::OpenNode<VisitorBindPhoneNode>();
  });
  PointerListener::Get(btnExit)->onClick.Add(this, [] {
    TipManager::OpenTip(TipType::ChooseTip, "900600133", 0,
                        Bind(&Stage::Lasting(), &RuntimeTool::ExitLogin));
  });
}

void WelcomePage::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  if (user.headImg) head->SetSprite(user.headImg);
  nickTxt->SetText(user.nick);
  idTxt->SetText(MultilingualManager::Format("900600131", user.displayUserId));
  btnBindPhone->SetActive(user.phone.empty());
}
