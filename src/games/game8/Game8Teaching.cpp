#include "foundation/AudioManager.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game8/Game8Node.h"

namespace game8 {

// Teaches to hold a slide shut for the wrong colour and open for the right one.
class Game8Teaching : public TeachingOf<Game8Node> {
  COMPONENT(Game8Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // A bar rises under the shown finger, too. It hums as long as it is up.
  void OnFrame() override;
  void PlaySound(bool isPlay);

 private:
  bool isHumming_ = false;
};

EXPOSE(Game8Teaching, PlaySound)

Routine Game8Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->passes = false;
  Practice(901);
  co_await ShowHow();
  game->passes = true;
  Practice(901, "game8.pass");
  co_await Try("game8.hint");
  game->takesTurns = true;
  game->roundEnds = RoundEnd::Right;
  Practice(902, "game8.hint");
  co_await Try("game8.hint");
}

void Game8Teaching::OnFrame() {
  if (!game) return;
  bool isRaised = false;
  for (Game8Path* path : game->Paths()) {
    path->isShown = Shown() == &path->Host();
    isRaised = isRaised || path->IsRaised();
  }
  if (std::exchange(isHumming_, isRaised) != isRaised) PlaySound(isRaised);
}

void Game8Teaching::PlaySound(bool isPlay) {
  HOTFIX(isPlay);
  AudioManager& audio = AudioManager::Instance();
  if (isPlay)
    audio.PlayTempSound("Electric", {}, true);
  else
    audio.StopTargetTempSound("Electric");
}

}  // namespace game8
