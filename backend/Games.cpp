/*
 * Turns the app's tables into games, grades and training rules, and answers questions about them.
 * Everything is read in one go at the first question: `All()` sets that off, and the other lookups
 * go through it before they touch the vectors. `ReadAll()` builds each game from its row and its
 * own level table, then adds what further tables say about games already in the list. The grades
 * of a game aren't stored but cut from its number of levels at each call.
 */
#include "backend/Games.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>

#include "backend/Bundles.h"

namespace backend {
namespace {

// The tables hold numbers as strings. A missing column gives 0, and so does text that isn't a
// number, so a rule without a column gets 0 and not the default of its struct.
int Number(const nlohmann::json& row, const char* column) {
  const auto found = row.find(column);
  return found == row.end() ? 0 : std::atoi(found->get<std::string>().c_str());
}

// Without a bundle an empty array stands in, so that the loops over the rows simply do nothing.
nlohmann::json Read(const std::string& served, const std::string& table) {
  const auto bytes = ReadBundle(served, table);
  return bytes ? nlohmann::json::parse(bytes->view) : nlohmann::json::array();
}

}  // namespace

// An empty list gives no numbers, but an empty part gives a 0: "1,,3" becomes 1, 0, 3.
std::vector<int> NumbersIn(const std::string& list) {
  std::istringstream parts(list);
  std::vector<int> numbers;
  for (std::string part; std::getline(parts, part, ',');)
    numbers.push_back(std::atoi(part.c_str()));
  return numbers;
}

const std::vector<Game::Level>& Game::Levels(wire::GameMode mode) const {
  if (mode == wire::TRAINING) return training;
  return mode == wire::UN_LIMIT || mode == wire::BRAIN_ACTIVE ? endless : challenge;
}

void Games::ReadAll() {
  isRead_ = true;
  for (const auto& row : Read(bundleFolder_, "commonresources/config/gamegradelanguageconfig"))
    grades_.push_back({.id = Number(row, "GameGradeId"), .nameId = row.value("LanguageId", "")});
  for (const auto& row : Read(bundleFolder_, "commonresources/config/traininggamelevelconfig"))
    rules_.push_back({.scheme = Number(row, "TrainingId"),
                      .minLevel = Number(row, "MinLevel"),
                      .losses = Number(row, "DowngradeCount"),
                      .down = Number(row, "DowngradeLevel"),
                      .wins = Number(row, "UpgradeCount"),
                      .winsLater = Number(row, "MaxUpgradeCount"),
                      .up = Number(row, "UpgradeLevel"),
                      .highestStart = Number(row, "DefaultMaxLevel"),
                      .farthest = Number(row, "MaxIntervalLevel")});
  for (const auto& row : Read(bundleFolder_, "commonresources/config/gameconfig")) {
    const int type = Number(row, "TrainType");
    if (type == 3) continue;  // a test, which nobody trains
    Game game{.id = Number(row, "GameID"),
              .isRest = type == 2,
              .isReading = type == 1,
              .hasReadingLevels = Number(row, "ReadingLevels") == 1};
    // An ability outside the enum leaves the default in place.
    if (const int ability = Number(row, "GameAbilityMainType"); wire::BRAIN_TYPE_IsValid(ability))
      game.ability = static_cast<wire::BRAIN_TYPE>(ability);
    const std::string id = std::to_string(game.id);
    const std::string folder = "game/singlegame/singlegame" + id + "/config/";
    for (const auto& level : Read(bundleFolder_, folder + "game" + id + "config")) {
      const std::vector<int> groups = NumbersIn(level.value("SceneType", ""));
      // A level may belong to several lists: a SceneType of "1,3" puts it into both the challenge
      // and the endless levels.
      const auto isIn = [&groups](int group) { return std::ranges::count(groups, group) > 0; };
      const Game::Level entry{Number(level, "Level"), Number(level, "LevelUpScore")};
      if (isIn(1)) game.challenge.push_back(entry);
      if (isIn(2)) game.training.push_back(entry);
      if (isIn(3)) game.endless.push_back(entry);
    }
    // `LastLevel()` takes the last challenge entry for the highest one, which holds only after
    // this sort.
    for (auto* levels : {&game.challenge, &game.training, &game.endless})
      std::ranges::stable_sort(*levels, {}, &Game::Level::number);
    // Comes after the sort, so that the copies are in order too.
    if (game.training.empty()) game.training = game.challenge;
    if (game.endless.empty()) game.endless = game.challenge;
    all_.push_back(std::move(game));
  }
  // Has to run once `all_` is filled: a row whose game isn't there, such as a skipped test, is
  // dropped. The column is GameId here but GameID in the table of games, and the lookup minds the
  // case.
  const auto rowsOf = [this](const char* table, const auto& take) {
    for (const auto& row : Read(bundleFolder_, std::string("commonresources/config/") + table))
      if (const auto game = std::ranges::find(all_, Number(row, "GameId"), &Game::id);
          game != all_.end())
        take(*game, row);
  };
  rowsOf("unlimitmathconfig", [](Game& game, const nlohmann::json& row) {
    game.steps = NumbersIn(row.value("SelectionPassIds", ""));
  });
  rowsOf("matchconfig", [](Game& game, const nlohmann::json& row) {
    game.match = {Number(row, "Slow"), Number(row, "Steady"), Number(row, "Quick")};
  });
}

const std::vector<Game>& Games::All() {
  if (!isRead_) ReadAll();
  return all_;
}

const Game& Games::Of(int id) {
  const auto found = std::ranges::find(All(), id, &Game::id);
  // An unknown game is kept in a map, whose entries don't move, so the reference stays good when
  // more unknown ones are added.
  return found != all_.end() ? *found : unknown_.try_emplace(id, Game{.id = id}).first->second;
}

const TrainingRule& Games::RuleOf(wire::TrainSchemeEnum scheme) {
  static const TrainingRule kNone;
  All();
  // The scheme's own row wins over the daily one. When neither exists, the defaults of `kNone`
  // move no level at all.
  for (const int each : {int{scheme}, int{wire::DAILY}})
    if (const auto found = std::ranges::find(rules_, each, &TrainingRule::scheme);
        found != rules_.end())
      return *found;
  return kNone;
}

std::vector<Grade> Games::GradesOf(const Game& game) {
  All();
  const int levels = game.LastLevel();
  // With 3 levels and 5 grades only the first 3 grades are used. With no grades the loop below
  // doesn't run, and so doesn't divide by 0.
  const int count = std::min(levels, static_cast<int>(grades_.size()));
  std::vector<Grade> grades(grades_.begin(), grades_.begin() + count);
  // The first ones are the longer ones.
  for (int i = 0, next = 1; i < count; ++i) {
    grades[i].minLevel = next;
    // 10 levels in 4 grades make parts of 3, 3, 2 and 2: levels 1-3, 4-6, 7-8 and 9-10.
    next += levels / count + (i < levels % count);
    grades[i].maxLevel = next - 1;
  }
  return grades;
}

Grade Games::GradeOf(const Game& game, int level) {
  // The first grade that reaches far enough wins, so a level below 1 gets the easiest. One past
  // the last level gets an empty grade with id 0.
  for (const Grade& grade : GradesOf(game))
    if (level <= grade.maxLevel) return grade;
  return {};
}

}  // namespace backend
