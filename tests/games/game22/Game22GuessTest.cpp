// Nobody gets far without looking at the tickets, not even who leaves out what can't be.
#include <map>

#include "game/Columns.h"
#include "games/game22/Game22Node.h"
#include "tests/games/GameTest.h"

namespace game22 {
namespace {

// Plays like somebody who never looks at the tickets: Guess fills the hidden fields at random from
// the words that CanBe leaves, and the test counts how often that reaches the score of a level.
class Game22GuessTest : public GameTestOf<Game22Node> {
 protected:
  // Nobody flies to where they are, or arrives before they set off.
  static bool CanBe(const Game22Journeys& made, const Game22Ticket& known, size_t field,
                    const std::string& word) {
    const auto& words = known.TextList;
    // Odd fields are places, even ones times. While the other place is still blank, nothing is
    // ruled out.
    if (field % 2) return word != words[field == kFrom ? kTo : kFrom];
    const auto at = [&](const std::string& time) { return std::ranges::find(made.times, time); };
    // The start has to be filled by now: a blank one is found at the end of the times, and no
    // arrival could lie behind that.
    if (field == kArrival) return at(word) > at(words[kStart]);
    // A blank arrival is found at the end, behind every time, so it rules out nothing. The last
    // time is left out by itself, since no arrival could follow it.
    return word != made.times.back() && at(word) < at(words[kArrival]);
  }
  static bool Guess(const Game22Journeys& made, const Game22Ticket& ticket, Random& chance) {
    Game22Ticket guessed = ticket;
    // Hidden words are cleared before any guess, so CanBe sees only what is shown or guessed
    // already, not the answers.
    for (size_t field = kFrom; field < kFields; ++field)
      if (!ticket.IsShows[field]) guessed.TextList[field].clear();
    for (size_t field = kFrom; field < kFields; ++field) {
      if (ticket.IsShows[field]) continue;
      std::vector<std::string> can;
      for (const std::string& word : field % 2 ? made.sites : made.times)
        if (CanBe(made, guessed, field, word)) can.push_back(word);
      guessed.TextList[field] = chance.Pick(can);
    }
    // One wrong field makes the whole ticket wrong.
    return guessed.TextList == ticket.TextList;
  }
};

TEST_F(Game22GuessTest, WinsNoLevel) {
  ASSERT_NO_FATAL_FAILURE(Play(22, 1));
  std::vector<Game22MapDataModel> data;
  for (const JsonData& row : Game().NeedTable("Game22DataConfig")) {
    Game22MapDataModel& list = data.emplace_back();
    Columns(row)("TpyeId", list.TpyeId)("SubTypeId", list.SubTypeId)("DataId", list.DataId)(
        "DataArray", list.DataArray);
  }
  std::map<int, std::pair<Game22RoundConfig, int>> rounds;
  for (const JsonData& row : Game().NeedTable("Game22PassConfig")) {
    auto& [round, points] = rounds[std::stoi(row["RoundId"].Text())];
    Columns columns(row);
    // The same columns serve the round first and then its points, which are kept beside it under
    // the id.
    round.Read(columns);
    columns("ClickRightScore", points);
  }
  Random chance(7);
  for (const JsonData& row : Game().NeedTable("Game22Config")) {
    int level = 0, target = 0;
    std::vector<int> types;
    std::vector<int> played;
    Columns(row)("Level", level)("LevelUpScore", target)("SceneType", types)("PassRound", played);
    if (types != std::vector{1}) continue;  // challenges
    constexpr int kPlays = 2000;
    int won = 0;
    for (int play = 0; play < kPlays; ++play) {
      int score = 0;
      for (const int id : played) {
        const auto& [round, points] = rounds.at(id);
        const Game22Journeys made = MakeJourneys(round, data, chance);
        for (const Game22Ticket& ticket : made.tickets)
          score += Guess(made, ticket, chance) ? points : 0;
      }
      won += score >= target;
    }
    // Fewer than 200 of the 2000 plays may win. The seed is fixed, so the number is the same on
    // every run.
    EXPECT_LT(won, kPlays / 10) << "level " << level;
  }
}

}  // namespace
}  // namespace game22
