/*
 * Starts 30 practices of the lesson and checks that the card with the lowest printed number is
 * never the first one sought, so reading numbers without their labels fails at once.
 */
#include "games/game13/Game13Node.h"
#include "tests/games/LessonTest.h"

namespace game13 {
namespace {

class Game13LessonTest : public LessonTest<Game13Node> {};

TEST_F(Game13LessonTest, WhoIgnoresTheLabelsBeginsWithTheWrongCard) {
  OpenLesson(13);
  for (int i = 0; i < 30; ++i) {
    Teaching().Practice(902);
    const auto shown = [](const Ref<Game13Item>& item) {
      // Skips the currency sign by its length in bytes, as stoi would throw on it.
      return std::stoi(item->numTxt->GetText().substr(std::string_view("￥").size()));
    };
    const auto& items = Game().currentTargetItems;
    ASSERT_NE(std::ranges::min_element(items, {}, shown), items.begin());
  }
}

}  // namespace
}  // namespace game13
