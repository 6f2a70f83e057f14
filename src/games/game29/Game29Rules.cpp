/*
 * Reads and checks the row of a round and deals its exhibits from it. Deal relies on the limits
 * that Fault sets, so that no draw asks for more numbers than there are.
 */
#include "games/game29/Game29Rules.h"

#include "game/kit/Draws.h"

namespace game29 {

EXPOSE(Game29RoundConfig, RoundId, TotalCount, UsingCount, MaxRememberTime, UsingRow, RemainOnShelf)

void Game29RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("TotalCount", TotalCount)("UsingCount", UsingCount);
  row("MaxRememberTime", MaxRememberTime)("UsingRow", UsingRow)("RemainOnShelf", RemainOnShelf);
}

std::string Game29RoundConfig::Fault() const {
  if (TotalCount < 1 || TotalCount > 9) return "1 to 9 exhibits fit onto the tray";
  if (UsingCount < 1 || UsingCount > TotalCount) return "more are shown than there are";
  // At most 3 rows pass, and as UsingCount is at least 1 here, 0 rows fail, too.
  if (UsingRow * 3 > kNiches || UsingCount > UsingRow * 3) return "they don't fit into the rows";
  if (RemainOnShelf < 0 || RemainOnShelf > TotalCount) return "more remain than there are";
  return MaxRememberTime < 1 ? "nobody can look at them" : "";
}

std::vector<Game29ItemModel> Deal(const Game29RoundConfig& round, engine::Random& chance) {
  std::vector<Game29ItemModel> items;
  for (const int type : DrawNumbers(kExhibits, round.TotalCount, chance)) items.push_back({type});
  const auto put = [&](int count, int niches, int Game29ItemModel::* place) {
    const std::vector<int> which = DrawNumbers(round.TotalCount, count, chance);
    const std::vector<int> where = DrawNumbers(niches, count, chance);
    for (size_t i = 0; i < which.size(); ++i)
      items[static_cast<size_t>(which[i])].*place = where[i];
  };
  // The two draws are independent: an exhibit may stand in its own niche from the start, and one
  // that was never shown may stand in a niche.
  put(round.UsingCount, round.UsingRow * 3, &Game29ItemModel::rightIndex);
  put(round.RemainOnShelf, kNiches, &Game29ItemModel::index);
  return items;
}

}  // namespace game29
