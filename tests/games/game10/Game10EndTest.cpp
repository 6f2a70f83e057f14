// What is shown to learn from, and after a mistake: which parasols opened says little, the order is
// the answer.
#include "games/game10/Game10Node.h"
#include "tests/games/LessonTest.h"

namespace game10 {
namespace {

class Game10EndTest : public LessonTest<Game10Node> {};

TEST_F(Game10EndTest, WhoLearnsSeesAnOrderOfBlueOnes) {
  OpenLesson(10);
  for (int i = 0; i < 30; ++i) {
    // Repeated 30 times, so that one lucky round is not enough to pass.
    Teaching().Practice(903);
    int blue = 0;
    for (const Game10Item& item : Game().board->All<Game10Item>()) blue += item.isBlue;
    ASSERT_EQ(blue, 2);
  }
}

TEST_F(Game10EndTest, AfterAMistakeTheParasolsOpenAsTheyShouldHaveBeenTapped) {
  Play(10, 9);
  const auto items = Game().board->All<Game10Item>();
  const int count = Game().Row().targetCount;
  // The routine has to be kept while it runs: the loop below waits for it before it looks at any
  // parasol.
  Routine wrong = Person::Do(Game(), false, 0);
  while (Game().IsOpen()) Stage::Frame(0.02);
  // Kept to compare with after one more tap.
  const float ended = Game().Record().round_time(0);
  std::vector<int> opened;
  for (int i = 0; i < 500 && static_cast<int>(opened.size()) < count; ++i) {
    Stage::Frame(0.02);
    if (wrong.IsRunning() || Game().IsOpen()) continue;
    for (const Game10Item& item : items) {
      // Parasols open gradually; past half their size they count as open.
      const bool isOpen = item.parasol->Host().Scale().x > 0.5f;
      const auto at = std::ranges::find(opened, item.index);
      if (isOpen && at == opened.end()) opened.push_back(item.index);
      if (!isOpen && at != opened.end()) opened.erase(at);  // the player's own ones fold first
    }
  }
  // The index of an item is its place in the right order, so the list must read 0, 1, 2 and so on.
  // Parasols that fold are taken out again, which leaves only those shown as the answer.
  std::vector<int> order(static_cast<size_t>(count));
  std::iota(order.begin(), order.end(), 0);
  EXPECT_EQ(opened, order);
  Tap(items[0].Host().WorldPosition());
  EXPECT_EQ(Game().Record().round_time(0), ended) << "the last tap ends it, not what is shown then";
}

}  // namespace
}  // namespace game10
