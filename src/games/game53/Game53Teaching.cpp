/*
 * Runs the lesson in three steps: a hanging rock, a hanging gold meteorite, then real rain with
 * capsules in it. Teach sets missing_ for each step, and RightAction counts it down before it lets
 * the base class know of a success. WrongAction remembers what was hit, from which TextOf picks
 * the hint.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game53/Game53Node.h"

namespace game53 {

// Teaches to break the meteorites and to spare the supplies.
class Game53Teaching : public TeachingOf<Game53Node> {
  COMPONENT(Game53Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // What lands by itself teaches nothing.
  void RightAction(int resultCount, int targetItemId) override;
  void WrongAction(int resultCount, int targetItemId) override;

 protected:
  // The hint is about what was done wrong.
  std::string TextOf(const std::string& id) const override;

 private:
  int missing_ = 1;  // meteorites
  bool isCapsuleHit_ = false;
};

EXPOSE(Game53Teaching)

namespace {
constexpr const char *kDestroy = "game53.destroy", *kSpare = "game53.spare";
constexpr int kAlone = 2;  // meteorites
bool IsCapsule(int item) { return item == static_cast<int>(Kind::Capsule); }
}  // namespace

Routine Game53Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->isRaining = false;
  Practice(901, kDestroy);
  game->Hang(Kind::Rock);
  missing_ = 1;
  co_await ShowHow();
  Practice(901, "game53.large");
  game->Hang(Kind::Gold);
  missing_ = 1;
  co_await ShowHow();
  game->isRaining = true;
  missing_ = kAlone;
  Practice(902, kSpare);
  co_await Try(kDestroy);
}

void Game53Teaching::RightAction(int resultCount, int targetItemId) {
  // A capsule leaves the count as it is. With kAlone at 2, the first meteorite is kept back and
  // the second is passed on.
  if (!IsCapsule(targetItemId) && --missing_ <= 0)
    BaseTeaching::RightAction(resultCount, targetItemId);
}

void Game53Teaching::WrongAction(int resultCount, int targetItemId) {
  // Set before the base class reacts, so that a hint asked for from there already fits this
  // mistake.
  isCapsuleHit_ = IsCapsule(targetItemId);
  BaseTeaching::WrongAction(resultCount, targetItemId);
}

std::string Game53Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == kDestroy && isCapsuleHit_ ? kSpare : id);
}

}  // namespace game53
