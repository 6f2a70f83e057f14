/*
 * Ties a tutorial to the panel around it: SetUp finds the open panel, writes the texts and
 * connects the buttons. Skip and end both finish the tutorial through the panel, while the third
 * button replaces it with a fresh one.
 */
#include "game/teaching/TeachingRoot.h"

#include "foundation/MultilingualManager.h"
#include "foundation/MultilingualText.h"
#include "game/play/SingleGameManager.h"
#include "game/teaching/GameTeachingNode.h"
#include "ui/PointerListener.h"
#include "ui/WaitingButton.h"

EXPOSE(TeachingRoot, teachingNode, txt_Tittle, text_Content, AgainBtn, EndBtn, btn_Skip, SetTittle,
       End, Replay)

void TeachingRoot::SetUp() {
  // Must precede SetTittle, which asks for the name of game 0 when there is no panel.
  teachingNode = GameTeachingNode::gameTeachingNode.Get();
  SetTittle();
  PointerListener::SetClick(btn_Skip, this, &TeachingRoot::End);
  PointerListener::SetClick(EndBtn, this, &TeachingRoot::End);
  PointerListener::SetClick(AgainBtn, this, &TeachingRoot::Replay);
}

void TeachingRoot::SetTittle() {
  HOTFIX();
  const std::string name = SingleGameManager::GetGameName(teachingNode ? teachingNode->gameId : 0);
  if (txt_Tittle)
    txt_Tittle->SetText(name + " · " + MultilingualManager::GetTextDescribeFromId("800100002"));
  if (text_Content) text_Content->SetText(MultilingualManager::Format("800100001", name));
}

void TeachingRoot::End() {
  HOTFIX();
  GameTeachingNode::CloseGameTeaching(true);
  // The call above may have closed the panel and this tutorial with it, so no member is read
  // before this check.
  if (!IsAlive() || !teachingNode) return;
  for (const auto& button : {btn_Skip, EndBtn})
    if (auto* waiting = button ? button->Get<WaitingButton>() : nullptr)
      waiting->WaitFor(teachingNode->Starting());
}

void TeachingRoot::Replay() {
  HOTFIX();
  if (!teachingNode) return;
  // Kept in a local, as nothing of this object should be read after Destroy.
  GameTeachingNode& node = *teachingNode;
  Host().Destroy();
  node.LoadGameTeaching(std::to_string(node.gameId), true);
}
