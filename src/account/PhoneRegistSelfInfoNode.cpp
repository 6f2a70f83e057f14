/*
 * Collects a nickname and a sex and sends them through the login page, together with the current
 * token. Sending doesn't close the panel: Finish does that from outside. Finish empties `skipped`
 * before it closes, whereas another way of closing leaves it set, and Close then calls it.
 */
#include "account/PhoneRegistSelfInfoNode.h"

#include <utility>

#include "account/LoginPage.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(PhoneRegistSelfInfoNode, nickName, toggleMan, toggleWomen, boyImg, girlImg, finishBtn,
       skipped, Finish, JudgeSex, FinishedBtnClick)

void PhoneRegistSelfInfoNode::Finish() {
  HOTFIX_STATIC();
  auto* node = NodeManager::GetNode<PhoneRegistSelfInfoNode>();
  if (!node) return;
  // Has to come before Close, which would otherwise run `skipped` as if the user had given no
  // answer.
  node->skipped = nullptr;
  node->Close(false);
}

void PhoneRegistSelfInfoNode::Init() {
  HOTFIX();
  Node::Init();
  RuntimeTool::LimitWidth(*nickName);
  const auto judgeName = [this] {
    // A name made only of blanks is empty once trimmed, so it keeps the button off.
    finishBtn->SetInteractable(!Trimmed(nickName->GetText()).empty());
  };
  nickName->onChanged.Add(this, judgeName);
  // The handler runs on changes, so the button's first state is set by hand.
  judgeName();
  toggleMan->onChanged.Add(this, [this](bool isOn) {
    if (isOn) JudgeSex(wire::MALE);
  });
  toggleWomen->onChanged.Add(this, [this](bool isOn) {
    if (isOn) JudgeSex(wire::FEMALE);
  });
  JudgeSex(sex);
  PointerListener::Get(finishBtn)->onClick.Add(this, &PhoneRegistSelfInfoNode::FinishedBtnClick);
}

void PhoneRegistSelfInfoNode::JudgeSex(wire::SEX chosen) {
  HOTFIX(chosen);
  sex = chosen;
  boyImg->SetActive(sex == wire::MALE);
  girlImg->SetActive(sex == wire::FEMALE);
}

void PhoneRegistSelfInfoNode::FinishedBtnClick() {
  HOTFIX();
  if (RuntimeTool::IsIllicitContent(nickName->GetText())) return;
  if (LoginPage* page = LoginPage::Current())
    page->HttpRegistUpdateUserInfoUrl({{"token", UserInfoModel::currentToken},
                                       {"sex", std::to_string(sex)},
                                       {"nickName", std::string(Trimmed(nickName->GetText()))}},
                                      false);
}

void PhoneRegistSelfInfoNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // Taken out of the member before the panel closes, so a second Close can't run it again and
  // nothing is read from the panel afterwards. After Finish it is empty.
  const Action next = std::exchange(skipped, nullptr);
  Node::Close(isActiveClose);
  next();
}
