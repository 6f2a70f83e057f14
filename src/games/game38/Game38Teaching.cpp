#include "game/teaching/BaseTeaching.h"
#include "games/game38/Game38Node.h"

namespace game38 {

// Teaches how long to breathe in and out.
class Game38Teaching : public TeachingOf<Game38Node> {
  COMPONENT(Game38Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game38Teaching)

// One short breath, then one turn of a wheel.
Routine Game38Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice();
  game->caManeger->Init(4, 4, 1, 0);
  game->operation->items[1]->ShowNum(1);
  game->operation->items[3]->ShowNum(0);
  game->gameModel->gameConfig->roundConfig.targetCount = 2;
  game->caManeger->Refresh();
  game->operation->Refresh();
  co_await Say("700100900", game->caManeger);
  game->SetTask("700100900");
  game->caManeger->onBreath = [this] { game->RightAction(); };
  co_await ShowHow();
  game->caManeger->onBreath = nullptr;
  game->SetTask("game38.task");
  if (!game->operation->IsShown()) game->operation->Switch();
  game->operation->onSet = [this] { game->RightAction(); };
  co_await ShowHow({game->operation});
}

}  // namespace game38
