/*
 * Shows the professions of a config table as toggles, with the user's present one switched on, and
 * hands the pick to `chosen`. The toggles change only professionId_; the user's record and the
 * callback wait for Confirm, so closing in another way changes neither.
 */
#include "account/ProfessionNode.h"

#include <cstdlib>

#include "account/UserInfoModel.h"
#include "engine/controls/Toggle.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(ProfessionNode, confirmBtn, professionItemPfb, SelectProfessionParent, chosen, OpenNode,
       Fill, Confirm)

ProfessionNode* ProfessionNode::OpenNode(Callback<int> chosen) {
  HOTFIX_STATIC_RESULT(chosen);
  auto* node = NodeManager::OpenFloatNode<ProfessionNode>();
  if (node) node->chosen = std::move(chosen);
  return node;
}

void ProfessionNode::Init() {
  HOTFIX();
  Node::Init();
  // Must come before Fill, which compares each row with it to find the toggle to switch on.
  professionId_ = UserInfoModel::Instance().profession;
  Fill();
  PointerListener::Get(confirmBtn)->onClick.Add(this, &ProfessionNode::Confirm);
}

void ProfessionNode::Fill() {
  HOTFIX();
  const JsonData& table =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::ProfessionNameConfig);
  for (const JsonData& row : table) {
    const std::string name = row.TryGetString("professionName");
    SceneObject* item = professionItemPfb->Clone(SelectProfessionParent.Get());
    item->SetName(name);
    item->Need<Text>("Label").SetTextId(name);
    item->Need<Image>("Icon").SetSprite(row.TryGetString("ProfessionIcons"));
    auto* toggle = item->Get<Toggle>();
    // The name is a text id written in digits, and the same number is the profession's id: "123"
    // gives 123. Text that doesn't start with a number gives 0, which Confirm takes for no choice.
    const int id = std::atoi(name.c_str());
    toggle->SetOn(id == professionId_, false);
    toggle->onChanged.Add(this, [this, id, toggle](bool isOn) {
      if (isOn) professionId_ = id;
      RuntimeTool::TogSelectAnim(*toggle);
    });
    item->SetActive(true);
  }
}

void ProfessionNode::Confirm() {
  HOTFIX();
  // 0 means that nothing was picked and none was set before. The panel then closes without calling
  // `chosen`.
  if (professionId_) {
    UserInfoModel::Instance().profession = professionId_;
    chosen(professionId_);
  }
  Close();
}
