// What the stand shows that the player hasn't done.
#include "games/game4/Game4Node.h"
#include "tests/games/LessonTest.h"

namespace game4 {
namespace {

class Game4StandTest : public LessonTest<Game4Node> {
 protected:
  // Counts the seats on which one of the images is active. The pointer to member says which, so
  // cards and crosses share this helper. It sees what is shown, while the checker knows what the
  // player has done.
  static int Seen(Ref<Image> Game4Grid::* state) {
    int count = 0;
    for (Game4Grid& seat : Game().board->All<Game4Grid>()) count += (seat.*state)->IsActive();
    return count;
  }
};

TEST_F(Game4StandTest, WhatTheFingerDrawsIsSeenUntilThePlayerBegins) {
  OpenLesson(4);
  // Makes a condition for Await, which needs something it can ask again and again.
  const auto raised = [](int count) {
    return [count] { return Seen(&Game4Grid::select) == count; };
  };
  Await(raised(4));
  Pass(0.5);
  EXPECT_EQ(Game().clues->GetBelow<Game4Answer>()->select->Opacity(), 1) << "the number is green";
  EXPECT_TRUE(Game().Checker().IsUntouched());
  Await(raised(0));
  Await(raised(2));
  const Vec2 last = Game().board->All<Game4Grid>()[3].Host().WorldRect().Center();
  Tap(last);
  // Only the player's own card is left: the two that the finger had drawn are gone with the first
  // touch.
  EXPECT_TRUE(raised(1)());
  EXPECT_EQ(Game().Checker().StateOf(3), GRIDSTATE::SELECT);

  Await([] { return Game().bottom->CurOptionState == OPTIONSTATE::DISABLE; }, true);
  Await([] { return Seen(&Game4Grid::locks) == 2; });
  // The two crosses on the stand are the lesson's drawing too and never reach the checker.
  EXPECT_TRUE(Game().Checker().IsUntouched());
}

TEST_F(Game4StandTest, APictureWithoutColoursIsSeenInOne) {
  const auto packaged = GameConfig::tables;
  GameConfig::tables = [packaged](const std::string& name, int game) {
    const JsonData table = packaged(name, game);
    if (name != "Game4MapDataConfig") return table;
    JsonData plain = JsonData::NewArray();
    // Keeps the rows but empties their colours, so the game has to do without them.
    for (JsonData row : table) plain.Add(row.Set("Colors", ""));
    return plain;
  };
  Play(4, 1);
  Person person({"certain", 0.1f, 1000});
  // Ends when the answer has grown to full size; the limit of 5000 rounds keeps a stuck game from
  // running on for ever.
  for (int i = 0; i < 5000 && Game().answer->Scale().x < 1; ++i) {
    person.Play();
    Frames();
  }
  GameConfig::tables = packaged;
  EXPECT_GE(Game().answer->Scale().x, 1);
  const auto seats = Game().board->All<Game4Grid>();
  // Compared with cell 0, which colour is which needn't be known: two seats look alike just when
  // their states are alike.
  for (int cell = 0; cell < Game().Checker().Cells(); ++cell)
    EXPECT_EQ(seats[static_cast<size_t>(cell)].back->GetColor() == seats[0].back->GetColor(),
              Game().Checker().StateOf(cell) == Game().Checker().StateOf(0));
}

}  // namespace
}  // namespace game4
