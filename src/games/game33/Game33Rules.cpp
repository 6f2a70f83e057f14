/*
 * Deals the cards of a page from a table of couplets. Deal draws from waiting_, refills it when it
 * runs short, leaves the first two cards true and gives each other card one of its lines twice.
 */
#include "games/game33/Game33Rules.h"

#include <algorithm>
#include <stdexcept>

namespace game33 {

EXPOSE(Game33RoundConfig, RoundId, MapId)

void Game33RoundConfig::Read(Columns& row) { row("RoundId", RoundId)("MapId", MapId); }

std::string Game33RoundConfig::Fault() const { return MapId < 1 ? "it names no page" : ""; }

std::vector<Game33ItemModel> Game33Dealer::Deal(int cards, engine::Random& chance) {
  const auto count = static_cast<size_t>(cards);
  if (cards < 2 || all_.size() < count) throw std::runtime_error("there are too few couplets");
  // With 10 different couplets and 4 cards, the third page finds 2 waiting and 4 in found_, so it
  // draws from the 6 not found. On the fifth only 2 are not in found_, which is then emptied.
  if (waiting_.size() < count) {
    waiting_ = all_;
    std::erase_if(waiting_, [this](const Game33ItemModel& model) {
      return std::find(found_.begin(), found_.end(), model) != found_.end();
    });
  }
  if (waiting_.size() < count) {
    found_.clear();
    waiting_ = all_;
  }
  std::vector<Game33ItemModel> page;
  for (int i = 0; i < cards; ++i) {
    const auto drawn = waiting_.begin() + chance.Range(0, static_cast<int>(waiting_.size()));
    Game33ItemModel card = *drawn;
    waiting_.erase(drawn);
    if (i < 2)
      found_.push_back(card);
    else if (chance.Range(0, 2))
      card.up = card.down;
    else
      card.down = card.up;
    page.push_back(std::move(card));
  }
  // Without this the true cards would be the first two.
  chance.Shuffle(page);
  return page;
}

}  // namespace game33
