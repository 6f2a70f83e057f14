// stand-in
#include "game/kit/GameResult.h"

#include "game/SingleGameBase.h"

EXPOSE(GameResult, Main)

void GameResult::Init(SingleGameBase* game) { Main = game; }
void GameResult::LoadRound() { seenAt_ = 0; }
void GameResult::ShowRight(SceneObject&, int) { seenAt_ = Clock::Time() + 0.45; }
void GameResult::ShowWrong(SceneObject&, SceneObject*) { seenAt_ = Clock::Time() + 0.8; }
void GameResult::ShowResult(bool isRight, Action) {
  seenAt_ = Clock::Time() + (isRight ? 0.45 : 0.8);
}
void GameResult::PointOut(SceneObject&) {}
