/*
 * Tests a puzzle in which a closed fence is drawn from post to post around numbered cells. The
 * first part works on the Checker alone: links go in through Connect and cuts through OnClickLine,
 * and the route, the look of each line and the counters are read back. The second part plays the
 * real node, turning posts into world positions and driving them with fingers, and compares the
 * same Checker's route with what was drawn. SmallBoard and CrossingWay supply the boards and ways
 * that both need to be exact.
 */
#include "game/top/GameTop.h"
#include "games/game30/Game30Node.h"
#include "tests/games/GameTest.h"
#include "tests/games/Puzzle.h"
#include "tools/play/Person.h"

namespace game30 {
namespace {

using Step = Checker::Step;
using Look = Checker::Look;

class Game30RulesTest : public PuzzleTest {};

// Whoever builds the made fence wins, in both directions, and nobody finds more than a few others.
TEST_F(Game30RulesTest, TheMadeFenceFitsItsNumbers) {
  ForEachRound<Game30RoundConfig>(30, 30, [](const auto& row, const auto& sizes, auto& chance) {
    const GameMapModel& size = sizes.GetTargetMapData(row.MapId);
    Puzzle puzzle = GenRoute(row, size.mapRow, size.mapColumn, chance);
    const auto shown = [&](auto isCounted) {
      return std::count_if(puzzle.numbers.begin(), puzzle.numbers.end(), isCounted);
    };
    EXPECT_EQ(shown([](int number) { return number == 3; }), row.CountofThree);
    EXPECT_EQ(shown([](int number) { return number == 0; }), row.CountofZero);
    EXPECT_EQ(shown([](int number) { return number == 1 || number == 2; }), row.CountofOthers);
    // From one to four fences may fit the numbers. None would mean that even the made one doesn't,
    // and five or more fail as too many.
    const int fences = CountFences(puzzle, 5);
    EXPECT_TRUE(fences >= 1 && fences < 5) << fences << " fences fit";
    // The second round takes the fence the other way about. The reversal leaves the first post in
    // place, so 0 1 2 5 4 3 becomes 0 3 4 5 2 1, and a new Checker is built from the changed
    // puzzle.
    for (int way = 0; way < 2; ++way) {
      Checker checker(puzzle);
      const std::vector<int>& fence = puzzle.fence;
      for (size_t i = 0; i < fence.size(); ++i) {
        EXPECT_FALSE(checker.IsDone());
        // The remainder leads from the last post back to the first. As IsDone is asked before each
        // link, only this closing one may finish the puzzle.
        checker.Connect(fence[i], fence[(i + 1) % fence.size()]);
      }
      EXPECT_TRUE(checker.IsDone());
      std::reverse(puzzle.fence.begin() + 1, puzzle.fence.end());
    }
  });
}

// Two by two cells with posts 0 to 8. The fence goes round the upper row, from post 0.
Checker SmallBoard() { return Checker({{2, 2}, {0, 1, 2, 5, 4, 3}, {3, -1, 1, -1}}); }

// Lines are numbered with the level ones first, row by row, and then the upright ones: 0 joins
// posts 0 and 1, 3 joins 4 and 5, 6 joins 0 and 3, and 8 joins 2 and 5. The expected values below
// depend on this order.
TEST(Game30RailsTest, TheFenceGrowsGoesBackAndIsCut) {
  // A link that starts at the end of the route builds a rail or takes the last one back, and both
  // count as moves. A link elsewhere leaves a note, shown dotted. Cutting rail 0 of the route 0 1
  // 2 5 is the fourth move and turns the rails behind it, 1 and 8, into notes. Closing too early
  // adds no move, so four links give 3, while the six links of the right fence give 6.
  const struct {
    const char* what;
    std::vector<std::pair<int, int>> drawn;
    std::vector<int> clicked;  // lines, after that
    std::vector<int> route;
    std::vector<int> dotted;
    int moves, notes, foreseen;
  } cases[] = {
      {"forward", {{0, 1}, {1, 2}}, {}, {0, 1, 2}, {}, 2, 0, 0},
      {"and back", {{0, 1}, {1, 2}, {2, 1}}, {}, {0, 1}, {}, 3, 0, 0},
      {"a note, twice", {{4, 5}, {5, 4}}, {}, {0}, {3}, 0, 2, 0},
      {"a note taken away", {{4, 5}}, {3}, {0}, {}, 0, 1, 0},
      {"a note that comes true", {{1, 2}, {0, 1}, {1, 2}}, {}, {0, 1, 2}, {}, 2, 1, 1},
      {"no note on the fence", {{0, 1}, {1, 4}, {0, 1}}, {}, {0, 1, 4}, {}, 2, 0, 0},
      {"cut at its first rail", {{0, 1}, {1, 2}, {2, 5}}, {0}, {0}, {1, 8}, 4, 0, 0},
      {"nothing to cut", {{0, 1}}, {5}, {0, 1}, {}, 1, 0, 0},
      {"closed too early", {{0, 1}, {1, 4}, {4, 3}, {3, 0}}, {}, {0, 1, 4, 3, 0}, {}, 3, 0, 0},
      {"and opened again", {{0, 1}, {1, 4}, {4, 3}, {3, 0}, {0, 3}}, {}, {0, 1, 4, 3}, {}, 4, 0, 0},
      {"done",
       {{0, 1}, {1, 2}, {2, 5}, {5, 4}, {4, 3}, {3, 0}},
       {},
       {0, 1, 2, 5, 4, 3, 0},
       {},
       6,
       0,
       0},
  };
  for (const auto& [what, drawn, clicked, route, dotted, moves, notes, foreseen] : cases) {
    SCOPED_TRACE(what);
    Checker checker = SmallBoard();
    for (const auto& [from, to] : drawn) checker.Connect(from, to);
    for (const int line : clicked) checker.OnClickLine(line);
    EXPECT_EQ(checker.Route(), route);
    // Goes through all lines and not just the expected ones, so a note too many fails as well as a
    // missing one.
    for (int line = 0; line < checker.ThePuzzle().pasture.Lines(); ++line)
      EXPECT_EQ(checker.LookOf(line) == Look::Dotted,
                std::find(dotted.begin(), dotted.end(), line) != dotted.end())
          << "line " << line;
    EXPECT_EQ(checker.moveCount, moves);
    EXPECT_EQ(checker.linkCount, notes);
    EXPECT_EQ(checker.rightCount, foreseen);
    EXPECT_EQ(checker.IsDone(), std::string("done") == what);
  }
}

TEST(Game30RailsTest, WhatCantBeTurnsRed) {
  Checker checker = SmallBoard();
  // Both lambdas hold the checker by reference, so they go on working after another board is
  // assigned to it further down.
  const auto wrong = [&] {
    std::vector<int> lines;
    for (int line = 0; line < checker.ThePuzzle().pasture.Lines(); ++line)
      if (checker.LookOf(line) == Look::Wrong) lines.push_back(line);
    return lines;
  };
  // Each step starts from wherever the route ends now. Naming the post before the last therefore
  // takes a rail back, as 6, 3, 0 does after 3, 6, 7.
  const auto draw = [&](std::vector<int> points) {
    for (const int point : points) checker.Connect(checker.LastPoint(), point);
  };
  // The cell below the 3 has one rail at most.
  draw({3, 6});
  EXPECT_FALSE(checker.IsWrongCell(2));
  draw({7});
  EXPECT_TRUE(checker.IsWrongCell(2));
  EXPECT_EQ(wrong(), (std::vector{4, 9}));
  draw({6, 3, 0});
  EXPECT_EQ(wrong(), std::vector<int>{});

  // Four rails round the 3, and a crossing when it goes on.
  draw({1, 4, 3, 0});
  EXPECT_TRUE(checker.IsClosedTooEarly());
  EXPECT_TRUE(checker.IsWrongCell(0));
  checker.ShowRoute();
  EXPECT_EQ(wrong(), std::vector<int>{});
  EXPECT_FALSE(checker.IsClosedTooEarly()) << "the answer is right";
  // Round a second time: the rails are used twice.
  checker = Checker({{2, 2}, {0, 1, 2, 5, 4, 3}, {-1, -1, -1, 3}});
  draw({1, 4, 3, 0, 1});
  EXPECT_EQ(checker.LookOf(0), Look::MultipleRight);
  EXPECT_FALSE(checker.IsClosedTooEarly());
  // No number stands in the first cell of this second board, so four rails round it break nothing.
  // The red comes from post 1 alone, where the rails to 0, 2 and 4 meet.
  draw({2});
  EXPECT_EQ(wrong(), (std::vector{0, 1, 7})) << "three rails meet at a post";
}

class Game30RoundTest : public GameTestOf<Game30Node> {
 protected:
  // Posts are counted row by row: with three columns, post 5 is in column 2 of row 1.
  static Vec2 Post(int point) {
    const int columns = Game().board->Columns();
    return Game().board->Host().ToWorld(Game().board->PlaceAt(
        {static_cast<float>(point % columns), static_cast<float>(point / columns)}));
  }
};

// Closes the fence so that all numbers fit, and yet isn't right.
std::vector<int> CrossingWay(const Checker& checker) {
  // A search in depth that gives up with an empty way. Wrong cells are dropped before the closed
  // fence is accepted, so a way that is returned breaks no number.
  if (checker.HasWrongCell() || checker.IsDone()) return {};
  if (checker.IsClosedTooEarly()) return checker.Route();
  const Pasture& pasture = checker.ThePuzzle().pasture;
  const int last = checker.LastPoint();
  for (const int next : pasture.PointsAround(last)) {
    // A negative neighbour means there is none on that side. Taking only untouched lines lets a
    // way pass a post twice but no rail twice, and it makes the search end.
    if (next < 0 || checker.LookOf(pasture.LineBetween(last, next)) != Look::Normal) continue;
    // Each branch works on its own copy, so a dead end leaves nothing behind for the next
    // neighbour.
    Checker tried = checker;
    tried.Connect(last, next);
    if (auto way = CrossingWay(tried); !way.empty()) return way;
  }
  return {};
}

TEST_F(Game30RoundTest, AFenceThatCrossesItselfIsToldApartFromWrongNumbers) {
  std::vector<int> way;
  // Not each board has such a way, so up to twenty are dealt until one is found.
  for (int i = 0; i < 20 && way.empty(); ++i) {
    Play(30, 2);
    way = CrossingWay(Game().TheChecker());
  }
  ASSERT_FALSE(way.empty());
  Down(Post(way[0]), 0);
  for (const int post : way) Move(Post(post), 0);
  Up(Post(way[0]), 0);
  EXPECT_EQ(Game().TheChecker().Route(), way);
  EXPECT_EQ(Root().gameTop->task->GetText(), Game().GetLanguage("game30.crossing"));
}

TEST_F(Game30RoundTest, AFingerDrawsRoundCornersWhileAThumbRests) {
  Play(30, 1);
  const auto& checker = Game().TheChecker();
  const std::vector<int> fence = checker.ThePuzzle().fence;
  Down({20, 20}, 1);
  // Drag leaves the finger down, so the moves after it belong to the same stroke until Up is
  // called.
  Drag(Post(fence[0]), Post(fence[1]), 10, 0);
  for (int i = 2; i <= 4; ++i) Move(Post(fence[static_cast<size_t>(i)]), 0);
  EXPECT_EQ(checker.Route(), std::vector(fence.begin(), fence.begin() + 5));
  Move(Post(fence[3]), 0);  // and one back
  Up(Post(fence[3]), 0);
  Up({20, 20}, 1);
  EXPECT_EQ(checker.Route(), std::vector(fence.begin(), fence.begin() + 4));

  // A tap on a post or a number leaves all as it is, one on a rail cuts, a short swipe builds.
  Tap(Post(fence[1]));
  const Vec2 rail = (Post(fence[1]) + Post(fence[2])) / 2, along = Post(fence[2]) - Post(fence[1]);
  // Rails run level or upright, so swapping the two coordinates gives a vector of the same length
  // across the rail. Taps 0.4 of a rail away miss it; 0.2 away still hits it.
  const Vec2 aside{along.y, along.x};
  for (const float away : {-0.4f, 0.4f}) Tap(rail + aside * away);
  EXPECT_EQ(checker.Route().size(), 4u);
  Tap(rail + aside * 0.2f);
  EXPECT_EQ(checker.Route(), std::vector(fence.begin(), fence.begin() + 2));
  const Vec2 from = Post(fence[1]), way = Post(fence[2]) - from;
  Drag(from - way * 0.1f, from + way * 0.45f);
  Up(from + way * 0.45f);
  EXPECT_EQ(checker.Route(), std::vector(fence.begin(), fence.begin() + 3));

  // Whatever stands there, the finger's next moves close the fence.
  for (int i = 0; i < 3; ++i) {
    Routine acting = Person::Do(Game(), false, 0);
    while (acting.IsRunning()) Frames(1);
  }
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // The player is held by reference, so the count is fresh at each turn. The limit of 60 acts
  // makes a fence that never closes fail instead of hanging the test.
  for (int i = 0; i < 60 && player.currentRightCount == 0; ++i) {
    Routine acting = Person::Do(Game(), true, 0);
    while (acting.IsRunning()) Frames(1);
  }
  EXPECT_EQ(player.currentRightCount, 1);
}

}  // namespace
}  // namespace game30
