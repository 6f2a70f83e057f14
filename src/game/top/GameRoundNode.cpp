/*
 * Shows one short text between rounds and closes when its animation ends. Play chooses between a
 * level's verdict and a round count, and first moves the text below the task line.
 */
#include "game/top/GameRoundNode.h"

#include "foundation/MiscUtils.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/top/GameTop.h"
#include "ui/CommonAnimation.h"

EXPOSE(GameRoundNode, Txt, Title, UpText, TipsAnim, place, Play)

void GameRoundNode::Init() {
  HOTFIX();
  Node::Init();
}

void GameRoundNode::Play(bool isDeepEvalGame, bool isUpGard, bool isRoundGameOver,
                         bool isTimeGameOver) {
  HOTFIX(isDeepEvalGame, isUpGard, isRoundGameOver, isTimeGameOver);
  const auto& page = SingleGameManager::Instance().singleGameRootNode;
  const bool isLevel = page && page->Common().gameMode == wire::BRAIN_ACTIVE;
  if (page) {
    // Just the upper edge moves; the other three are read and written back unchanged.
    const auto [left, right, top, bottom] = place->Pinned();
    place->Pin(left, right, page->gameTop->BelowTask(), bottom);
  }
  UpText->SetActive(isLevel);
  Txt->SetActive(!isLevel);
  Title->SetActive(!isLevel);
  // isRoundGameOver outranks isTimeGameOver, which outranks isUpGard; with none set the last text
  // stands. In the other branch the index counts from zero, so index 1 of 5 rounds reads 2/5.
  if (isLevel)
    UpText->SetTextId(isRoundGameOver  ? "200200540"
                      : isTimeGameOver ? "200200530"
                      : isUpGard       ? "200200475"
                                       : "200200476");
  else if (page)
    Txt->SetText(MiscUtils::Format("{0}/{1}", page->Model().currentRoundIndex + 1,
                                   page->Common().allRoundNum));
  TipsAnim->pointEndAction = Bind(this, [this] { Close(true); });
  TipsAnim->Play();
}
