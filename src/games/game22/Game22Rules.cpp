/*
 * Checks the numbers of one round and draws its tickets from the word lists. MakeJourneys narrows
 * in two steps, first to the words offered as choices and then to those that may stand on tickets,
 * so each place and time on a ticket is among the choices. Times are cut as unbroken runs to keep
 * their order, on which departure before arrival rests. The drawing relies on the limits that
 * Fault tests.
 */
#include "games/game22/Game22Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game22 {

EXPOSE(Game22RoundConfig, RoundId, TpyeId, TotalCount, Sub1DataId, Sub1TotalCount, Sub1UsingCount,
       Sub2DataId, Sub2TotalCount, Sub2UsingCount, Sub3DataId, KnownProbability, MaxKnown,
       RightCount)

void Game22RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("TpyeId", TpyeId)("TotalCount", TotalCount)("Sub1DataId", Sub1DataId);
  row("Sub1TotalCount", Sub1TotalCount)("Sub1UsingCount", Sub1UsingCount);
  row("Sub2DataId", Sub2DataId)("Sub2TotalCount", Sub2TotalCount);
  row("Sub2UsingCount", Sub2UsingCount)("Sub3DataId", Sub3DataId);
  row("KnownProbability", KnownProbability)("MaxKnown", MaxKnown)("RightCount", RightCount);
}

// Gives the reason for the first limit that is broken, or an empty text when the row keeps them
// all.
std::string Game22RoundConfig::Fault() const {
  if (TpyeId < 1 || TpyeId > 3) return "there are three kinds of birds";
  if (TotalCount < 1 || TotalCount > 3) return "one to three tickets fit on the screen";
  if (RightCount != TotalCount) return "each ticket is an answer";
  // Four fields can be hidden beside the mark, so with at most three known at least one is left to
  // ask for.
  if (MaxKnown > 3) return "a ticket might ask for nothing";
  for (const auto& [offered, used] :
       {std::pair{Sub1TotalCount, Sub1UsingCount}, {Sub2TotalCount, Sub2UsingCount}}) {
    if (offered < 3 || offered > 6) return "there are three to six things to choose from";
    // A ticket takes two different places and two different times from the used ones, and these
    // are taken from the offered ones, so a larger number could not be cut out.
    if (used < 2 || used > offered) return "tickets need two places and times that can be chosen";
  }
  return {};
}

namespace {

// Neighbours of the list, from anywhere in it.
std::vector<std::string> CutListString(const std::vector<std::string>& list, int count,
                                       engine::Random& chance) {
  // The last start that fits is the size less the count: with 8 words and a count of 5 it is 3. A
  // count above the size has no start at all, so callers must rule that out first.
  const int first = chance.Range(0, static_cast<int>(list.size()) - count + 1);
  return {list.begin() + first, list.begin() + first + count};
}

}  // namespace

Game22Journeys MakeJourneys(const Game22RoundConfig& row,
                            const std::vector<Game22MapDataModel>& data, engine::Random& chance) {
  // A matching row with too few words is passed over, and a later one may still serve. The result
  // refers into data and is not a copy.
  const auto list = [&](int subType, int id, int count) -> const std::vector<std::string>& {
    for (const Game22MapDataModel& one : data)
      if (one.TpyeId == row.TpyeId && one.SubTypeId == subType && one.DataId == id &&
          static_cast<int>(one.DataArray.size()) >= count)
        return one.DataArray;
    throw std::runtime_error("too few words for the tickets");
  };
  Game22Journeys made;
  made.sites = Draw(list(1, row.Sub1DataId, row.Sub1TotalCount), row.Sub1TotalCount, chance);
  made.times =
      CutListString(list(2, row.Sub2DataId, row.Sub2TotalCount), row.Sub2TotalCount, chance);
  const auto marks = Draw(list(3, row.Sub3DataId, row.TotalCount), row.TotalCount, chance);
  const auto sites = Draw(made.sites, row.Sub1UsingCount, chance);
  const auto times = CutListString(made.times, row.Sub2UsingCount, chance);
  // Both places in the same direction, or both times, make two tickets alike. A to B and B to A
  // differ, and so do tickets that share just the start.
  const auto isLike = [](const Game22Ticket& one, const Game22Ticket& other) {
    return (one.TextList[kFrom] == other.TextList[kFrom] &&
            one.TextList[kTo] == other.TextList[kTo]) ||
           (one.TextList[kStart] == other.TextList[kStart] &&
            one.TextList[kArrival] == other.TextList[kArrival]);
  };
  for (const std::string& mark : marks) {
    Game22Ticket ticket;
    // With few words some are alike all the same.
    constexpr int kAttempts = 50;
    // The first unlike ticket ends the search; after 50 attempts the last one is kept, alike or
    // not. With two used times there is a single pair of hours, so a second ticket cannot differ
    // there.
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
      const auto places = Draw(sites, 2, chance);
      std::vector<int> hours = DrawNumbers(static_cast<int>(times.size()), 2, chance);
      // These are indexes into times, which keeps the order of the list, so the smaller one is the
      // departure.
      std::sort(hours.begin(), hours.end());
      ticket.TextList = {mark, places[0], times[static_cast<size_t>(hours[0])], places[1],
                         times[static_cast<size_t>(hours[1])]};
      if (std::none_of(made.tickets.begin(), made.tickets.end(),
                       [&](const auto& other) { return isLike(ticket, other); }))
        break;
    }
    ticket.IsShows[kMark] = true;
    int known = 0;
    // Earlier fields use up the limit first: if all four pass the chance and MaxKnown is 2, kFrom
    // and kStart are shown while kTo and kArrival are asked for.
    for (size_t field = kFrom; field < kFields; ++field) {
      const bool isKnown = chance.Value() < static_cast<double>(row.KnownProbability);
      ticket.IsShows[field] = isKnown && known < row.MaxKnown;
      known += ticket.IsShows[field];
    }
    made.tickets.push_back(ticket);
  }
  made.order = DrawNumbers(row.TotalCount, row.TotalCount, chance);
  return made;
}

}  // namespace game22
