/*
 * Picks a picture for a round, mixes it by slides and keeps the state of the board. A Game24Board
 * holds where the numbers lie and where they belong; gap_ has to follow the gap, since Slide,
 * Scramble and Exchange rely on it. Mix scrambles copies of a finished board and measures each
 * with FindWay. Exchange is the one change that isn't a slide, so it swaps twice to keep the board
 * solvable.
 */
#include "games/game24/Game24Rules.h"

#include <algorithm>
#include <stdexcept>

namespace game24 {

EXPOSE(Game24RoundConfig, RoundId, MapConfigId, PieceCoufusionProbaility, FinalStageTypeId)

namespace {

constexpr int kWalks = 500;  // few boards ask for more than five

size_t At(int cell) { return static_cast<size_t>(cell); }

}  // namespace

void Game24RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapConfigId", MapConfigId);
  row("PieceCoufusionProbaility", PieceCoufusionProbaility)("FinalStageTypeId", FinalStageTypeId);
}

// Scramble cuts ten times this value down to whole cells: 0.09 gives a reach of 0 and the gap
// could go nowhere, while 0.1 gives 1.
std::string Game24RoundConfig::Fault() const {
  if (PieceCoufusionProbaility < 0.1f) return "nothing would be mixed";
  return MapConfigId < 1 ? "it has no size" : "";
}

// The pointer leads into pictures, so it holds only as long as that vector stays unchanged.
const Game24MapDataModel* GetTargetMapData(const std::vector<Game24MapDataModel>& pictures,
                                           const Game24RoundConfig& round, engine::Random& chance) {
  std::vector<const Game24MapDataModel*> fitting;
  const std::vector<int>& ids = round.FinalStageTypeId;
  for (const Game24MapDataModel& picture : pictures)
    if (picture.MapConfigId == round.MapConfigId &&
        std::find(ids.begin(), ids.end(), picture.FinalStageTypeId) != ids.end())
      fitting.push_back(&picture);
  if (fitting.empty()) return nullptr;
  return fitting[At(chance.Range(0, static_cast<int>(fitting.size())))];
}

Game24Board::Game24Board(int columns, int rows, std::vector<int> picture)
    : columns_(columns), now_(picture), target_(std::move(picture)) {
  // Sorting puts equal numbers side by side. With none equal, finding kGap once proves that there
  // is just one gap.
  std::vector<int> sorted = target_;
  std::sort(sorted.begin(), sorted.end());
  const auto gap = std::find(target_.begin(), target_.end(), kGap);
  if (columns < 2 || rows < 2 || target_.size() != At(columns * rows) || gap == target_.end() ||
      std::adjacent_find(sorted.begin(), sorted.end()) != sorted.end())
    throw std::runtime_error("the picture doesn't fit its board");
  gap_ = static_cast<int>(gap - target_.begin());
}

std::vector<int> Game24Board::Beside(int cell) const {
  std::vector<int> beside;
  if (cell >= columns_) beside.push_back(cell - columns_);
  if (cell % columns_ > 0) beside.push_back(cell - 1);
  if (cell + columns_ < static_cast<int>(now_.size())) beside.push_back(cell + columns_);
  if (cell % columns_ < columns_ - 1) beside.push_back(cell + 1);
  return beside;
}

// Each walk goes on from the board that the last one left. With the gap in the middle of 3 by 3
// cells and an extent of 0.1, near is 9 and wanted is 7 of the 8 numbers. After kWalks walks it
// settles for less.
void Game24Board::Scramble(float extent, engine::Random& chance) {
  const int reach = static_cast<int>(extent * 10), home = gap_;
  const auto isNear = [&](int cell) {
    return std::abs(cell / columns_ - home / columns_) <= reach &&
           std::abs(cell % columns_ - home % columns_) <= reach;
  };
  int near = 0;
  for (int cell = 0; cell < static_cast<int>(now_.size()); ++cell) near += isNear(cell);
  const int wanted = static_cast<int>(near * 0.8);
  int moved = 0;
  for (int walk = 0; walk < kWalks && moved < wanted; ++walk) {
    int before = -1;
    do {
      // Stepping straight back would undo the last slide. With a reach of at least 1 each cell has
      // two neighbours or more, so one is left when before is dropped.
      std::vector<int> next = Beside(gap_);
      next.erase(std::remove_if(next.begin(), next.end(),
                                [&](int cell) { return cell == before || !isNear(cell); }),
                 next.end());
      before = gap_;
      Slide(next.at(At(chance.Range(0, static_cast<int>(next.size())))));
    } while (gap_ != home);
    moved = 0;
    for (size_t cell = 0; cell < now_.size(); ++cell) moved += now_[cell] != target_[cell];
  }
}

bool Game24Board::Slide(int cell) {
  const std::vector<int> beside = Beside(gap_);
  if (std::find(beside.begin(), beside.end(), cell) == beside.end()) return false;
  std::swap(now_[At(cell)], now_[At(gap_)]);
  gap_ = cell;
  return true;
}

int Game24Board::Home(int cell) const {
  return static_cast<int>(std::find(target_.begin(), target_.end(), now_.at(At(cell))) -
                          target_.begin());
}

// One swap flips the parity of the arrangement, which slides can't mend; the second flips it back.
// Neither cell may be the gap, as gap_ isn't moved along. On 2 by 2 cells only one other cell is
// free, so best stays the touched pair and the second swap undoes the first.
std::pair<int, int> Game24Board::Exchange(int one, int other) {
  std::swap(now_.at(At(one)), now_.at(At(other)));
  const int cells = static_cast<int>(now_.size());
  const auto isFree = [&](int cell) { return cell != one && cell != other && cell != gap_; };
  // Best a pair of which one comes home, then two that are both astray, then any.
  std::pair<int, int> best{one, other};
  int worth = 0;
  for (int a = 0; a < cells; ++a)
    for (int b = 0; b < cells; ++b) {
      if (a == b || !isFree(a) || !isFree(b)) continue;
      const bool areAstray = Home(a) != a && Home(b) != b;
      const int now = areAstray ? (Home(a) == b ? 3 : 2) : 1;
      if (now > worth) best = {a, b}, worth = now;
    }
  std::swap(now_[At(best.first)], now_[At(best.second)]);
  return best;
}

Game24Board Mix(const Game24Board& picture, float extent, engine::Random& chance) {
  constexpr size_t kBoards = 9;
  std::vector<std::pair<size_t, Game24Board>> mixed;
  for (size_t i = 0; i < kBoards; ++i) {
    Game24Board board = picture;
    board.Scramble(extent, chance);
    mixed.emplace_back(FindWay(board).size(), board);
  }
  // Index 4 of 9: four boards need no more slides than this one, and four need no fewer.
  const auto middle = mixed.begin() + kBoards / 2;
  std::ranges::nth_element(mixed, middle, {}, &std::pair<size_t, Game24Board>::first);
  return middle->second;
}

}  // namespace game24
