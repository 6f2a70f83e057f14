/*
 * Builds the player for a kind and number from its template, puts it on the page and takes it down
 * again. OpenRest opens the page and LoadRestPrefab fills it. The ways out meet in Close, which
 * asks the player whether something would be lost; a yes leads through Leave, which sets isSure_
 * and calls Close again.
 */
#include "rest/player/RestRootNode.h"

#include "engine/template/Template.h"
#include "foundation/device/NativeMusicTools.h"
#include "rest/meditation/MeditationSetPanl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(RestRootNode, currentRest, restPnl, gameTop, btnBack, meditationBtn, meditationSetPanl,
       OpenRest, Leave, LoadRest, LoadRestPrefab)

void RestRootNode::LoadRest(const wire::RequestRestGameIsUse_S2C& reply) {
  HOTFIX_STATIC(reply);
  OpenRest(reply.type(), reply.rest_parent_id(), reply.rest_child_id());
}

void RestRootNode::OpenRest(wire::RestEnum type, int restId, int restChildId) {
  if (auto* node = NodeManager::OpenFloatNode<RestRootNode>())
    node->LoadRestPrefab(type, restId, restChildId);
}

void RestRootNode::Init() {
  HOTFIX();
  Node::Init();
  // Goes to Ask and not to Close, so that a question comes even where the player has none of its
  // own.
  PointerListener::Get(btnBack)->onClick.Add(this, [this] {
    const char* question = currentRest ? currentRest->LeaveQuestion() : nullptr;
    Ask(question ? question : "rest.exit");
  });
  PointerListener::Get(meditationBtn)->onClick.Add(this, [this] { meditationSetPanl->Open(); });
}

// A page without a player still has its way back.
void RestRootNode::LoadRestPrefab(wire::RestEnum type, int restId, int restChildId) {
  HOTFIX(type, restId, restChildId);
  // The buttons at the top hang below the old player by now. They have to move out before it is
  // destroyed, or they would go with it.
  if (currentRest) {
    gameTop->SetParent(restPnl->Parent());
    currentRest->Host().Destroy();
  }
  meditationBtn->SetActive(type == wire::MEDITATION);
  const std::string name = wire::RestEnum_Name(type) + std::to_string(restId);
  const std::string path = "Rest/" + wire::RestEnum_Name(type) + "/" + name + "/Prefab/" + name;
  SceneObject* player = Template::Create(path, restPnl.Get());
  currentRest = player ? player->Get<RestBase>() : nullptr;
  if (!currentRest) return;
  player->SetSiblingIndex(0);
  // Its windows cover the buttons at the top, too.
  gameTop->SetParent(player);
  gameTop->SetSiblingIndex(1);
  // Set before Init, because a player may already leave through it there, as the pomodoro does
  // when its table is empty.
  currentRest->restRootNode = this;
  currentRest->Init(type, restId, restChildId);
}

void RestRootNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // The back key asks only where something would end.
  const char* question = currentRest ? currentRest->LeaveQuestion() : nullptr;
  // Closing that the user didn't start, and closing after a yes, pass without a question.
  if (question && isActiveClose && !isSure_) return Ask(question);
  if (currentRest) currentRest->Close();
  NativeMusicTools::Instance().ReleaseMusicPlayer();
  Node::Close(isActiveClose);
}

void RestRootNode::Ask(std::string_view question) {
  TipManager::OpenTip(TipType::ChooseTip, question, 0, Bind(this, &RestRootNode::Leave));
  TipManager::NameSure("rest.stop");
}

void RestRootNode::Leave() {
  // Has to be set before Close, which would otherwise ask the same question again.
  isSure_ = true;
  TipManager::CloseTipByType(TipType::ChooseTip);  // the clock may end all while it is asked
  Close(true);
}
