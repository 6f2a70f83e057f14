/*
 * A tap on a page's trigger hides the page and brings on the next one, or closes the tutorial when
 * there is none. While `isDone` is false the tap does nothing; a script's write to it arrives
 * through Changed, which shows or hides the invitation. The last page first lets its closing words
 * grow in, and the end of that animation brings out its two buttons: one goes on as any page does,
 * the other loads the tutorial anew.
 */
#include "game/teaching/GameTeachStep.h"

#include "foundation/MultilingualManager.h"
#include "foundation/MultilingualText.h"
#include "game/play/SingleGameManager.h"
#include "game/teaching/BaseGameTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "ui/CommonAnimation.h"
#include "ui/PointerListener.h"

EXPOSE(GameTeachStep, nextStep, nextTips, FristTipsAnim, tipsShakeAnim, isDone, Main, NextStep,
       SetDoneState, ShowNextTips, DelayCallBack, StopDelayAction)
EXPOSE(GameTeachEnd, text_Content, tipsAnim, rePlayAnim, teachEndAnim, Go, teachingNode, SetContent,
       ShowOption, OnTeachEnd, OnRePlay)

void GameTeachStep::OnWake() {
  HOTFIX();
  isAwake_ = true;
  PointerListener::SetClick(trigger, this, [this] { NextStep(); });
  if (nextTips) {
    nextTips->SetActive(false);
    tipsShakeAnim = nextTips->Get<CommonAnimation>();
  }
  if (FristTipsAnim) {
    FristTipsAnim->scaleEndAction = Bind(this, &GameTeachStep::ShowNextTips);
    FristTipsAnim->Play();
  } else {
    ShowNextTips();
  }
}

void GameTeachStep::Changed() {
  // A write before OnWake is only stored: the invitation mustn't appear ahead of the first
  // animation, and OnWake ends in ShowNextTips, which reads the value.
  if (isAwake_) SetDoneState();
}

void GameTeachStep::ShowNextTips() {
  HOTFIX();
  if (!tipsShakeAnim || !isDone) return;
  nextTips->SetActive(true);
  Invite(*tipsShakeAnim);
}

void GameTeachStep::SetDoneState() {
  HOTFIX();
  if (!nextTips) return;
  // Goes by `isDone` alone, so an invitation without a CommonAnimation is switched as well.
  nextTips->SetActive(isDone);
  ShowNextTips();
}

void GameTeachStep::NextStep() {
  HOTFIX();
  if (!isDone) return;
  StopInviting();
  // The delayed action started last must not run once the next page is up.
  StopDelayAction();
  SetActive(false);
  if (nextStep)
    nextStep->SetActive(true);
  else
    GameTeachingNode::CloseGameTeaching(true);
}

void GameTeachStep::DelayCallBack(float time, Action callBack) {
  HOTFIX(time, callBack);
  delayed_ = Start(Wait(time, std::move(callBack)));
}

// ---- The last one

void GameTeachEnd::OnWake() {
  HOTFIX();
  GameTeachStep::OnWake();
  // Needed before SetContent, which takes the game's id from it and returns without it.
  teachingNode = GameTeachingNode::gameTeachingNode.Get();
  SetContent();
  PointerListener::SetClick(rePlayAnim, this, &GameTeachEnd::OnRePlay);
  PointerListener::SetClick(teachEndAnim, this, &GameTeachEnd::OnTeachEnd);
}

void GameTeachEnd::SetContent() {
  HOTFIX();
  if (!text_Content || !teachingNode) return;
  text_Content->SetText(MultilingualManager::Format(
      "800100001", SingleGameManager::GetGameName(teachingNode->gameId)));
}

void GameTeachEnd::OnEnable() {
  HOTFIX();
  // Hidden at each enabling, so that neither can be tapped before the words have grown in.
  for (const auto& button : {rePlayAnim, teachEndAnim})
    if (button) button->SetActive(false);
  tipsAnim->scaleEndAction = Bind(this, &GameTeachEnd::ShowOption);
  tipsAnim->SetActive(true);
  tipsAnim->Play();
}

void GameTeachEnd::ShowOption() {
  HOTFIX();
  for (const auto& button : {rePlayAnim, teachEndAnim}) {
    if (!button) continue;
    button->SetActive(true);
    button->Play();
  }
}

void GameTeachEnd::OnRePlay() {
  HOTFIX();
  if (!teachingNode) return;
  // Taken into a local first: destroying the tutorial may take this page along, and its members
  // with it.
  GameTeachingNode& node = *teachingNode;
  if (Go) Go->Destroy();
  node.LoadGameTeaching(std::to_string(node.gameId), true);
}
