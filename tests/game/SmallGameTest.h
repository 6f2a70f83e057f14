/*
 * Plays a made-up game, number 990, inside the UI test stage without a server. SetUp redirects the
 * lookup of game tables to `tables` and registers a template that holds a TestGame; Start then
 * builds the reply and the config that a play needs, and AwaitRound runs frames until the player
 * may act. A test therefore writes its tables and templates first, starts, waits, and only then
 * uses Root and Game, which dereference the current play. TearDown must put the static lookup
 * back, because it points into the fixture.
 */
#pragma once
#include <sstream>

#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "net/protocol/games.pb.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"

// A game without a board that does what a test says.
class TestGame : public SingleGameBase {
  COMPONENT(TestGame, SingleGameBase)
 public:
  // The calls in the order they came, for tests that check the sequence.
  std::vector<std::string> steps;
  // A round's data may be wrong, and a board may never go.
  bool isFaulty = false, isFaultyLater = false, isStuck = false;
  void LoadRoundScene() override {
    steps.push_back("load");
    if (isFaulty) throw std::runtime_error("nothing to show");
  }
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override {
    // Waits for something that can't happen, so the animation never ends; otherwise it is over at
    // once.
    if (isStuck) co_await Until([] { return false; });
  }
  void RoundStart() override {
    steps.push_back("start");
    // Fails half a second later, when RoundStart has long returned and a caller can't catch it
    // there.
    if (isFaultyLater) (void)Start(Fail());
  }
  Routine Fail() {
    co_await Seconds(0.5);
    throw std::runtime_error("nothing to ask");
  }
  void RoundOver() override { steps.push_back("over"); }
  void GameStop() override { steps.push_back("stop"); }
};

// A table as it stands in a game's assets.
inline JsonData Table(const std::string& csv) {
  const auto split = [](const std::string& text, char at) {
    std::vector<std::string> parts;
    std::istringstream in(text);
    // An empty cell in the middle is kept, but getline gives nothing after a final separator.
    for (std::string part; std::getline(in, part, at);) parts.push_back(part);
    return parts;
  };
  const std::vector<std::string> lines = split(csv, '\n');
  const std::vector<std::string> columns = split(lines.at(0), '|');
  JsonData table = JsonData::NewArray();
  for (size_t i = 1; i < lines.size(); ++i) {
    const std::vector<std::string> cells = split(lines[i], '|');
    JsonData row = JsonData::NewObject();
    // Short rows are filled up: "1|1" under three columns gets an empty third cell.
    for (size_t at = 0; at < columns.size(); ++at)
      row.Set(columns[at], at < cells.size() ? JsonData(cells[at]) : JsonData(""));
    table.Add(row);
  }
  return table;
}

// With the columns that all games have, as empty cells.
inline JsonData WithCommonColumns(const std::string& name, JsonData table) {
  using Columns = std::vector<const char*>;
  const Columns level{"LevelUpScore",        "ErrorTimes",          "GameTime",
                      "SurplusErrorToScore", "SurplusTimeAddScore", "TimerStartScore"};
  const Columns round{"ClickRightScore", "ClickWrongScore", "PassCorrectScore", "EndTime",
                      "UpScore"};
  // PassConfig is asked first because it ends in Config too. For level tables the character before
  // "Config" must be a digit: in Game990Config it is the 0, in UnLimitMathConfig an h, so that one
  // gets no columns.
  const Columns columns = name.ends_with("PassConfig") ? round
                          : name.ends_with("Config") && std::isdigit(name[name.size() - 7])
                              ? level
                              : Columns();
  JsonData whole = JsonData::NewArray();
  for (JsonData row : table) {
    for (const char* column : columns)
      if (!row.Has(column)) row.Set(column, JsonData(""));
    whole.Add(row);
  }
  return columns.empty() ? table : whole;
}

// Plays of `TestGame`, number 990, whose tables a test writes; without a server.
class SmallGameTest : public UiTest {
 protected:
  TempFolder folder;  // for plays that nobody has settled
  std::map<std::string, JsonData> tables;
  // The lookup as it was before the test, put back in TearDown.
  decltype(GameConfig::tables) packaged;

  void SetUp() override {
    UiTest::SetUp();
    packaged = GameConfig::tables;
    GameConfig::tables = [this](const std::string& name, int) {
      // A table that no test has written comes out as an empty JsonData instead of an error.
      return WithCommonColumns(name, tables[name]);
    };
    templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] = "<TestGame/>";
    tables["Game990TopSetting"] = Table("GameType|OpenGameTime\n0|1\n3|1\n4|1\n6|1\n7|1\n8|1\n9|1");
  }
  void TearDown() override {
    GameConfig::tables = packaged;
    // Players are kept statically, and their counts would reach the next test.
    SingleGamePlayerManager::ClearAllGamePlayer();
    UiTest::TearDown();
  }

  static SingleGameRootNode& Root() { return *SingleGameManager::Instance().singleGameRootNode; }
  static TestGame& Game() {
    return static_cast<TestGame&>(*SingleGameManager::Instance().currentGame);
  }
  // False if the game can't be loaded. The reply and the config must name the same level, mode and
  // type.
  static bool Start(wire::GameMode mode, wire::GameType type = wire::GAME_TYPE_NORMAL,
                    int level = 1, int record = 7) {
    wire::RequestStartGame_S2C start;
    start.set_record_id(record);
    start.set_game_id(990);
    start.set_game_level(level);
    start.set_game_mode(mode);
    start.set_game_type(type);
    start.set_train_id(wire::DAILY);
    return SingleGameRootNode::LoadGame(
        start, std::make_unique<GameConfig>(990, level, mode, type, wire::DAILY));
  }
  // Until the player may act, or the play is over.
  static void AwaitRound() {
    // Bounded, so a game that never opens makes the test fail instead of hanging.
    for (int i = 0; i < 1000 && !Root().Outcome() && !Root().currentSingleGame->IsOpen(); ++i)
      Frames();
  }
};
