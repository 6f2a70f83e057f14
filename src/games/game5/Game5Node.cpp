/*
 * Runs a round of finding blossoms again: targets drawn at random open for a while, close, and the
 * board may flip before taps are let in. The face an item shows is the shared state: Tap judges an
 * item only while it is Normal, a failed round opens the targets not yet found, and Answer looks
 * for items still Normal. LoadRoundScene has to fill the board first; RoundStart then shuts the
 * game, and Observe opens it as its last step.
 */
#include "games/game5/Game5Node.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "ui/TipManager.h"

namespace game5 {

EXPOSE(Game5Node, board, counter, surplusCountTxt, Tap)

using Face = Game5Item::Face;

void Game5Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& map = board->SetMap(Row().mapConfigId);
  board->Fill(MakePond(map.mapRow * map.mapColumn, Row().targetCount, Chance()), &Game5Node::Tap);
  Record().set_max_item_count(Row().targetCount);
  counter->SetOpacity(0);
  SetTask("game5.remember");
}

void Game5Node::RoundStart() {
  HOTFIX();
  SetOpen(false);
  RefreshCounter();
  Tween::Opacity(*counter, 1, 0.2f);
  (void)Start(Observe());
}

Routine Game5Node::Observe() {
  SetBlossoms(Face::Right);
  PlayTempSound("Flop");
  co_await Seconds(Row().observeTime);
  // Back to Normal before the game opens, because Tap ignores an item with any other face.
  SetBlossoms(Face::Normal);
  if (Row().flipCount > 0) {
    SetTask("game5.watch");
    co_await FlipBoard(&board->Ground(),
                       PlanFlips(Row().flipMode, Row().flipCount, Row().isRandom == 1, Chance()));
  } else {
    // Without flips nothing else gives the petals time to close, so wait for them here before taps
    // count.
    co_await Seconds(Game5Item::kTurning);
  }
  SetTask(task);
  SetOpen(true);
}

void Game5Node::SetBlossoms(Face face) {
  for (Game5Item& item : board->All<Game5Item>())
    if (item.isTarget) item.SetFace(face);
}

void Game5Node::RefreshCounter() {
  const int found = SingleGamePlayerManager::GetSelfPlayer().currentRoundRightCount;
  surplusCountTxt->SetText(MultilingualManager::Format("game5.left", Row().targetCount - found));
}

void Game5Node::Tap(Game5Item& item) {
  HOTFIX(item);
  // A leaf already judged keeps its face, so a second tap on it isn't counted again.
  if (item.ShownFace() != Face::Normal) return;
  wire::Game5DepthData& record = Record();
  if (item.isTarget) {
    record.set_total_right_count(record.total_right_count() + 1);
    item.SetFace(Face::Right);
    Right(item);
  } else {
    record.set_total_wrong_count(record.total_wrong_count() + 1);
    item.SetFace(Face::Wrong);
    Wrong(item);
  }
  RefreshCounter();
}

Routine Game5Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    Tween::Opacity(*counter, 0, 0.12f);
    if (!isSuccess && WasOpen()) {
      for (Game5Item& item : board->All<Game5Item>())
        if (item.isTarget && item.ShownFace() != Face::Right) item.SetFace(Face::Answer);
      co_await SolutionSeen();
    }
    PlayFanfare();
    co_await EndSeen();
    co_await CloseBlossoms();
    PlayTempSound("GameExitScene");
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

Routine Game5Node::CloseBlossoms() {
  constexpr float kApart = 0.1f;
  const int columns = board->Columns();
  for (Game5Item& item : board->All<Game5Item>()) {
    const int at = board->IndexOf(item);
    // The delay grows with row plus column: on 4 columns, index 6 is row 1, column 2 and waits 0.3
    // seconds.
    item.SetFace(Face::Normal, kApart * static_cast<float>(at / columns + at % columns));
  }
  // The last corner starts latest: 3 rows and 4 columns give 5 steps, 0.5 seconds, plus 0.3 for
  // its own closing.
  co_await Seconds(kApart * static_cast<float>(board->Rows() + columns - 2) + Game5Item::kTurning);
}

Gesture Game5Node::Answer(bool right) {
  const bool isFirst = SingleGamePlayerManager::GetSelfPlayer().CurrentRoundActionCount() == 0;
  // The first answer takes longer with each flip: 2 flips make 0.8 + 1.0 = 1.8 seconds.
  const float thinking = isFirst ? 0.8f + 0.5f * static_cast<float>(Row().flipCount) : 0.7f;
  for (Game5Item& item : board->All<Game5Item>())
    if (item.isTarget == right && item.ShownFace() == Face::Normal) return {item, thinking};
  return {};
}

float Game5Node::GetDepthEvalEfficency() {
  HOTFIX_RESULT();
  return RightAnswersBySecond() * 169;
}

// Also while the pond is still to be looked at.
void Game5Node::RequestHelp() {
  HOTFIX();
  const auto& root = SingleGameManager::Instance().singleGameRootNode;
  if (!root || root->curGameState != SingleGameStatu::GamePlaying)
    TipManager::Toast(GetLanguage("450100055"));
}

}  // namespace game5
