// stand-in
#include "game/top/SingleGameDataPnl.h"

#include "game/SingleGamePlayer.h"
#include "game/SingleGameRootNode.h"

EXPOSE(SingleGameDataPnl, currentGamePage, gameScore, targetScore, wrongCopmpare, timeSlider, combo,
       gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, comboBufferTxt, comboTxt,
       changeScoreTxt, currentScoreFillImg)

void SingleGameDataPnl::InitTop(const GameTopTemplate*) {}
void SingleGameDataPnl::Refresh() {
  gameScoreTxt->SetText(std::to_string(SingleGamePlayerManager::GetSelfPlayer().currentScore));
}
void SingleGameDataPnl::RefreshTimeSlider() {}
void SingleGameDataPnl::ChangeScore() {}
