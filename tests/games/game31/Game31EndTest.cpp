// What is seen of a number that nobody has typed in time.
#include "games/game31/Game31Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game31 {
namespace {

class Game31EndTest : public GameTestOf<Game31Node> {
 protected:
  // A number counts as seen when the shutters of all its windows are as good as folded up. With no
  // windows at all this would be true as well.
  bool IsNumberSeen() {
    const auto windows = Game().targetText->Host().GetAllBelow<Game31Window>();
    return std::ranges::all_of(windows,
                               [](const auto* one) { return one->shutter->Scale().y < 0.01f; });
  }
};

TEST_F(Game31EndTest, OnlyANumberThatIsStillAskedForIsShown) {
  for (const bool isAnswered : {false, true}) {
    SCOPED_TRACE(isAnswered);
    Play(31, 1);
    EXPECT_FALSE(IsNumberSeen());
    // After the right answer the shutters open and shut again by themselves. Both are waited for,
    // so that whatever is seen after the time is up comes from that alone.
    if (isAnswered) {
      while (Game().IsOpen()) {
        const Routine typing = Person::Do(Game(), true, 0);
        while (typing.IsRunning()) Stage::Frame(0.02);
      }
      while (!IsNumberSeen()) Stage::Frame(0.02);
      while (IsNumberSeen()) Stage::Frame(0.02);
      for (int i = 0; i < 10; ++i) Stage::Frame(0.02);
    }
    SingleGameManager::Instance().TimeUpGameOver();
    for (int i = 0; i < 20; ++i) Stage::Frame(0.02);
    EXPECT_EQ(IsNumberSeen(), !isAnswered);
    // The players outlive the round, so they are cleared before the next turn.
    SingleGamePlayerManager::ClearAllGamePlayer();
  }
}

}  // namespace
}  // namespace game31
