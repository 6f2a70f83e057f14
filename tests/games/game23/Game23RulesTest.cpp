/*
 * Checks the data of the mazes, the pace of the fox and whole plays on a small maze. The fixture
 * puts its own maze in place of the packaged ones, starts level 1 and then holds and lifts arrows
 * by finger number while it steps the frames itself. The first two tests need no play; the others
 * follow the hare from cell to cell, once until it is home and once until the fox is.
 */
#include "game/SingleGamePlayer.h"
#include "game/kit/GameMap.h"
#include "games/game23/Game23Node.h"
#include "tests/games/GameTest.h"

namespace game23 {
namespace {

// One way round the edge, from the lower left; the rows beside it are dead ends.
constexpr const char* kMaze = R"({"MapId":31,"Width":5,"Height":4,"Barrier":{"10":0,"1":1003},
  "TargetPath":[15,10,5,0,1,2,3,4],"SpriteNum":[6,5,5,5,1,14,5,5,5,1,10,4,5,5,1,8,4,5,5,1]})";

// Up is negative, as rows are counted from the top: with a width of 5 it leads from cell 15 to 10.
constexpr Vec2 kUp{0, -1}, kLeft{-1, 0}, kRight{1, 0};

class Game23RulesTest : public GameTestOf<Game23Node> {
 protected:
  // Copied when the fixture is made, before Play puts its own function there; that function still
  // asks this one for every other table.
  decltype(GameConfig::tables) packaged = GameConfig::tables;
  // Level 1 with that maze.
  void Play(const JsonData& maze) {
    // The tables are changed before the game starts. The function holds a pointer to the fixture,
    // so TearDown has to take it out again before the fixture is gone.
    GameConfig::tables = [this, maze](const std::string& name, int game) {
      if (name != "Game23MapDataConfig") return packaged(name, game);
      JsonData table = JsonData::NewArray();
      table.Add(maze);
      return table;
    };
    GameTest::Play(23, 1);
  }
  void TearDown() override {
    GameConfig::tables = packaged;
    GameTest::TearDown();
  }
  static bool Until(const std::function<bool()>& condition) {
    // At most 200 frames of 0.02, about four seconds of play, then the condition decides.
    for (int i = 0; i < 200 && !condition(); ++i) Stage::Frame(0.02);
    return condition();
  }
  static void Press(int finger, Vec2 way) {
    // The finger stays down until Lift is called with the same number, so two arrows can be held
    // at once.
    Pointers::Down(finger, Game().operation->Arrow(way).Host().WorldPosition());
    Stage::Frame(0.02);
  }
  // The doors lie below.
  static bool IsInFront(const SceneObject& figure) {
    const auto& pieces = Game().board->Ground().Children();
    return figure.IsInside(*pieces.back());
  }
  static void Lift(int finger) {
    Pointers::Up(finger, {});
    Stage::Frame(0.02);
  }
};

TEST_F(Game23RulesTest, EveryMazeLeadsHomeAndFaultyOnesAreFound) {
  const JsonData mazes = GameConfig::tables("Game23MapDataConfig", 23);
  const GameMap sizes(GameConfig::tables("Game23MapSizeConfig", 23));
  for (const JsonData& round : GameConfig::tables("Game23PassConfig", 23)) {
    SCOPED_TRACE(round[0].Text());
    const Game23MapDataModel maze = GetTargetMapData(mazes, round.TryGetInt("RoundId"));
    const GameMapModel& size = sizes.GetTargetMapData(round.TryGetInt("MapConfigId"));
    EXPECT_EQ(maze.Width, size.mapColumn);
    EXPECT_EQ(maze.Height, size.mapRow);
    const std::vector<int>& way = maze.TargetPath;
    // The way home leaves out the cell it starts from: from 15 in the small maze it would be 10,
    // 5, 0 and so on to 4.
    EXPECT_EQ(maze.WayHome(way.front()), std::vector(way.begin() + 1, way.end()));
    for (const auto& [cell, code] : maze.Barrier) {
      if (maze.TypeOf(cell) != BarrierType::Transfer) continue;
      // It leads on, and nothing waits there.
      EXPECT_LT(maze.WayHome(maze.TransferNum(cell)).size(), maze.WayHome(cell).size());
      EXPECT_EQ(maze.TypeOf(maze.TransferNum(cell)), BarrierType::None);
    }
  }
  EXPECT_ANY_THROW(GetTargetMapData(mazes, 999));

  const Game23MapDataModel sound(JsonData::Parse(kMaze));
  ASSERT_EQ(sound.Fault(), "");
  // Of the two barriers only the one on cell 10 turns the maze; that on cell 1 is a hole which
  // leads to cell 3.
  EXPECT_EQ(sound.TurnCount(), 1);
  const std::function<void(Game23MapDataModel&)> faults[] = {
      [](auto& maze) { maze.SpriteNum[15] = 9; },  // open to the left, where the maze ends
      [](auto& maze) { maze.SpriteNum[1] = 7; },  // open below, but not from there
      [](auto& maze) { maze.SpriteNum[7] = 0; },
      [](auto& maze) { maze.SpriteNum.pop_back(); },
      [](auto& maze) { maze.TargetPath[1] = 16; },
      [](auto& maze) { maze.TargetPath[1] = 20; },
      [](auto& maze) { maze.Barrier[20] = 1003; },
      [](auto& maze) { std::swap(maze.Width, maze.Height); },
  };
  for (size_t i = 0; i < std::size(faults); ++i) {
    // Every fault gets a fresh copy, so each is found by itself. Swapped sides still make 20
    // cells, so the count alone can't give that one away.
    Game23MapDataModel maze = sound;
    faults[i](maze);
    EXPECT_NE(maze.Fault(), "") << i;
  }
  Game23MapDataModel maze = sound;
  for (const auto& [code, type] :
       {std::pair{0, 1}, {8, 1}, {5, 6}, {13, 6}, {14, 7}, {7, 8}, {1012, 8}}) {
    maze.Barrier[3] = code;
    EXPECT_EQ(static_cast<int>(maze.TypeOf(3)), type) << code;
  }
  // A hole that leads nowhere lets the hare out where it fell in.
  for (const auto& [code, to] : {std::pair{1019, 19}, {1020, 3}, {-1001, 3}}) {
    // 1019 leads to cell 19, the last of 5 x 4. 1020 would be cell 20, which the maze doesn't
    // have, so the hole answers with its own cell 3.
    maze.Barrier[3] = code;
    EXPECT_EQ(maze.Fault(), "") << code;
    EXPECT_EQ(maze.TransferNum(3), to) << code;
  }
}

TEST_F(Game23RulesTest, TheFoxIsHomeASecondBeforeHisTimeIsOver) {
  // With 60 seconds the fox waits the full delay of 5, with 9 only 3. Twelve cells are eleven
  // steps, which he has to finish at 59 and at 8.
  for (const auto& [seconds, delay, waits] : {std::tuple{60.f, 5.f, 5.f}, {9.f, 5.f, 3.f}}) {
    const Chase chase(seconds, delay, 12);
    EXPECT_EQ(chase.CellsAfter(waits), 0);
    EXPECT_GT(chase.CellsAfter(waits + 0.1f), 0);
    EXPECT_NEAR(chase.CellsAfter(seconds - 1), 11, 0.001);
  }
  // A second before the end would lie at -0.5 here, and he has to get on all the same.
  EXPECT_GT(Chase(0.5f, 2, 12).CellsAfter(1), 0);  // hardly any time is left
}

// Bumps, a turn, a corner and a hole, with two thumbs.
TEST_F(Game23RulesTest, AHareRunsAsTheArrowsAreHeld) {
  Play(JsonData::Parse(kMaze));
  Game23Node& game = Game();
  Press(1, kLeft);
  EXPECT_EQ(game.Record().hit_wall_count(), 1);
  Press(2, kUp);  // during the bump
  // The second arrow doesn't break off the bump; the hare goes up only afterwards, while that
  // finger is still held.
  EXPECT_EQ(game.NextItem, 15);
  Lift(1);
  ASSERT_TRUE(Until([&] { return game.NowItem == 10; }));
  EXPECT_TRUE(game.isTran());
  // The barrier on cell 10 turns the maze, and the hare waits until that is over.
  ASSERT_TRUE(Until([&] { return !game.isTran(); }));
  EXPECT_FLOAT_EQ(game.board->Host().Angles().z, -90);
  EXPECT_GT(game.board->Host().WorldRect().y,
            game.operation->Arrow(kUp).Host().WorldRect().Top() + 40);
  Frames(20);
  EXPECT_EQ(game.NextItem, 10) << "the arrow has to be pressed anew";
  Lift(2);
  Press(1, kUp);
  ASSERT_TRUE(Until([&] { return game.NextItem == 0; }));
  // Pressed while the hare is still on its way to 0, so that the next step is known when it gets
  // there.
  Press(2, kRight);
  Lift(1);  // the other one is held
  ASSERT_TRUE(Until([&] { return game.NowItem == 0; }));
  EXPECT_EQ(game.NextItem, 1) << "round the corner without a stop";
  // The hole on cell 1 lets the hare out on 3, so it never runs over 2.
  ASSERT_TRUE(Until([&] { return game.NowItem == 3 && game.IsOpen(); }));
  Lift(2);
  Press(1, kRight);
  ASSERT_TRUE(Until([&] { return game.NowItem == 4; }));
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
  EXPECT_TRUE(IsInFront(game.map->Player->Host()));

  const wire::Game23DepthData report = game.Model().GenDepthData();
  EXPECT_EQ(report.event_count(), 2);
  EXPECT_EQ(report.select_directions_count(), 5);  // two changes, two events, a bump
  EXPECT_EQ(report.right_directions_count(), 1);
  EXPECT_FLOAT_EQ(report.right_directions_rate(), 0.6f);
  EXPECT_FLOAT_EQ(report.miss_recover_rate(), 0.5f);
  Lift(1);
}

// He is there after nine of the thirty seconds, which three mazes share.
TEST_F(Game23RulesTest, WhateverTheHareDoesEndsWhenTheFoxIsHome) {
  const struct {
    const char *what, *barrier;
    Vec2 way;
    double seconds;  // that it has for it
  } cases[] = {{"a step", "{}", kUp, 0.15},
               {"a bump", "{}", kLeft, 0.15},
               {"a turn of the maze", R"({"10":0})", kUp, 0.5},
               {"a fall", R"({"10":1003})", kUp, 0.6}};
  for (const auto& [what, barrier, way, seconds] : cases) {
    SCOPED_TRACE(what);
    JsonData maze = JsonData::Parse(kMaze);
    // Cell 10 is the first one above the start, so a single step up sets off its barrier, if it
    // has one.
    maze.Set("Barrier", JsonData::Parse(barrier));
    Play(maze);
    Game23Node& game = Game();
    const SceneObject& hare = game.map->Player->Host();
    const Vec2 size = hare.Scale();
    // Waits until just before the fox is home: for the fall until 9 - 0.6 = 8.4, so that the end
    // comes in the middle of it.
    for (const double end = Clock::Time() + 9 - seconds; Clock::Time() < end;) Stage::Frame(0.02);
    Press(1, way);
    while (game.isPlaying()) {
      // The hare has to be busy up to the last frame; otherwise its move would be over before the
      // end and nothing would be cut short.
      EXPECT_TRUE(game.isMove());
      Stage::Frame(0.02);
    }
    EXPECT_FALSE(game.isMove());
    EXPECT_TRUE(IsInFront(game.map->Enemy->Host()));
    const int cell = game.NowItem;
    // The end must also stop what the held arrow would set off next, so some more frames run
    // before the cell and the look of the hare are compared.
    Frames(60);
    EXPECT_EQ(game.NowItem, cell) << "the arrow is still held";
    EXPECT_EQ(hare.Scale(), size) << "it can be seen";
    EXPECT_NEAR(hare.World().b, 0, 0.001) << "it stands upright";
    Lift(1);
  }
}

}  // namespace
}  // namespace game23
