/*
 * Makes a board, scrambles it and knows the way back. The constructor finds the marble's way
 * through the finished blocks, links the blocks, then scrambles them until at least one is out of
 * place. open_ holds for each block the taps that would undo the scramble, and Tap keeps it in
 * step with the rotations, so TapsLeft and Next need no search. This works because quarter turns
 * add up in any order.
 */
#include "games/game41/Game41Rules.h"

#include <algorithm>
#include <numeric>

#include "game/kit/Draws.h"

namespace game41 {

using engine::Random;
using engine::Vec2;

EXPOSE(Game41RoundConfig, RoundId, InfluenceOne, InfluenceFour, MinRoatationCount,
       MaxRoatationCount)

namespace {

constexpr int kMostTurns = 3;  // of one block, in a scramble
// By side: previous row, next column, next row, previous column. Two sides further is the opposite
// one, and a turned block's openings move up by one side per quarter.
constexpr Vec2 kSides[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

}  // namespace

void Game41RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("InfluenceOne", InfluenceOne)("InfluenceFour", InfluenceFour);
  row("MinRoatationCount", MinRoatationCount)("MaxRoatationCount", MaxRoatationCount);
}

std::string Game41RoundConfig::Fault() const {
  if (RoundId < 1) return "it names no way";
  return MinRoatationCount > MaxRoatationCount ? "the fewest turns are more than the most" : "";
}

bool Game41ItemModel::IsRecover() const {
  // A straight groove looks the same after half a turn. From 1 to 3 the difference is 2, which is
  // right for a straight block but not for a curve.
  const int same = ItemType == Game41ItemType::Straight ? 2 : 4;
  return (RotateNumber - OriginalRotate) % same == 0;
}

bool Game41ItemModel::OpensTo(int side, int rotate) const {
  // Turns the side back to the block as it lies unturned, where a straight one opens to 1 and 3
  // and a curve to 0 and 1. A curve turned once opens to side 2, as (2 - 1 + 4) % 4 = 1.
  const int from = (side - rotate + 4) % 4;
  return ItemType == Game41ItemType::Straight ? from % 2 == 1 : from < 2;
}

Game41Map::Game41Map(int columns, std::vector<Game41ItemModel> items,
                     const Game41RoundConfig& round, Random& chance)
    : columns_(columns), items_(std::move(items)) {
  // With 8 blocks, half is 4 and 5 to 16 turns are allowed. At 16, Scramble has (16 - 4 + 1) / 2 =
  // 6 turns to add, just what three slots can take; with more its loop would never end.
  const int half = static_cast<int>(items_.size()) / 2;
  // Every block that is turned, but the last one, can take two turns more.
  if (round.MinRoatationCount <= half || round.MaxRoatationCount > half + 4 * (half - 1))
    throw std::runtime_error("the scramble's turns don't fit its blocks");
  if (!FindWay(0) && !FindWay(1) && !FindWay(2) && !FindWay(3))
    throw std::runtime_error("the grooves make no way through all blocks");
  Link(round, chance);
  // Each try starts from this copy. Otherwise the turns of several tries would add up, while open_
  // knows only those of the last.
  const std::vector<Game41ItemModel> finished = items_;
  // Link leaves all blocks in place, so the first scramble always takes place. Another follows
  // when turns and links cancel out.
  for (int tries = 0; tries < 100 && IsSolved(); ++tries) {
    items_ = finished;
    Scramble(chance.Range(round.MinRoatationCount, round.MaxRoatationCount + 1), chance);
  }
  if (IsSolved()) throw std::runtime_error("no scramble turns a block");
}

void Game41Map::Link(const Game41RoundConfig& round, Random& chance) {
  const int count = static_cast<int>(items_.size());
  std::vector<int> others(items_.size());  // how many each takes along; 0 for the first ones
  // InfluenceOne blocks turn alone, the next InfluenceFour take three others along, and the rest
  // one or two. The shuffle then spreads these numbers over the board.
  for (int i = round.InfluenceOne; i < count; ++i)
    others[static_cast<size_t>(i)] =
        i < round.InfluenceOne + round.InfluenceFour ? 3 : chance.Range(1, 3);
  chance.Shuffle(others);
  for (int i = 0; i < count; ++i) {
    Game41ItemModel& item = items_[static_cast<size_t>(i)];
    item.RotateNumber = item.OriginalRotate;
    item.LinkedItemList.clear();
    // The block itself stays out, since Turn and ItemClick turn it besides its list. Links run one
    // way: the other block need not take this one along.
    for (int other = 0; other < count; ++other)
      if (other != i) item.LinkedItemList.push_back(other);
    KeepRandom(item.LinkedItemList, others[static_cast<size_t>(i)], chance);
  }
}

// Half of the blocks take a turn each, and half of the other turns go to any of them but the last.
void Game41Map::Scramble(int turns, Random& chance) {
  const int half = static_cast<int>(items_.size()) / 2;
  std::vector<int> slots(static_cast<size_t>(half), 1);
  // With 8 blocks and 9 turns, (9 - 4 + 1) / 2 = 3 turns are added to the first 4, so 7 are made.
  for (int more = (turns - half + 1) / 2; more > 0;) {
    int& slot = slots[static_cast<size_t>(chance.Range(0, std::max(half - 1, 1)))];
    // A fourth turn would bring the block back to where it was. A full slot is drawn again without
    // using up a turn.
    if (slot == kMostTurns) continue;
    ++slot;
    --more;
  }
  std::vector<int> blocks(items_.size());
  std::iota(blocks.begin(), blocks.end(), 0);
  chance.Shuffle(blocks);
  open_.assign(items_.size(), 0);
  for (size_t i = 0; i < slots.size(); ++i) {
    Turn(blocks[i], slots[i]);
    // Three turns leave one tap and one turn leaves three. The full circle brings the linked
    // blocks home too, as they turn by the same number.
    open_[static_cast<size_t>(blocks[i])] = 4 - slots[i];
  }
}

void Game41Map::Turn(int index, int turns) {
  const auto turn = [&](int at) {
    int& rotate = items_.at(static_cast<size_t>(at)).RotateNumber;
    rotate = (rotate + turns) % 4;
  };
  turn(index);
  // Links aren't followed further, so a block linked to a linked one stays as it is.
  for (const int linked : items_[static_cast<size_t>(index)].LinkedItemList) turn(linked);
}

void Game41Map::Tap(int index) {
  Turn(index, 1);
  int& open = open_[static_cast<size_t>(index)];
  // One less, without going below 0: a tap on a block with none open leaves three to go.
  open = (open + 3) % 4;
}

void Game41Map::LeaveOneGroup() {
  const auto isCurve = [this](int index) {
    return items_[static_cast<size_t>(index)].ItemType == Game41ItemType::Turn;
  };
  int leader = 0;
  long most = -1;
  for (int i = 0; i < static_cast<int>(items_.size()); ++i) {
    items_[static_cast<size_t>(i)].RotateNumber = items_[static_cast<size_t>(i)].OriginalRotate;
    // Half a turn can only be seen on curves.
    const auto& linked = items_[static_cast<size_t>(i)].LinkedItemList;
    // A straight block gets -1 and can't lead. On a tie the first block stays, and without any
    // curve it is block 0.
    const long curves = isCurve(i) ? std::ranges::count_if(linked, isCurve) : -1;
    if (curves <= most) continue;
    most = curves;
    leader = i;
  }
  open_.assign(items_.size(), 0);
  // All other blocks are back in place, so two taps on the leader solve the board.
  Turn(leader, 2);
  open_[static_cast<size_t>(leader)] = 2;
}

// Asks the blocks and not open_, since they can all look right while taps are still open.
bool Game41Map::IsSolved() const {
  return std::all_of(items_.begin(), items_.end(),
                     [](const Game41ItemModel& item) { return item.IsRecover(); });
}

int Game41Map::TapsOf(int index) const {
  const Game41ItemModel& item = items_[static_cast<size_t>(index)];
  // Two taps on a lone straight block change nothing to be seen, so 3 open taps count as 1. With
  // links the full number stays, as the others may need it.
  const bool isSame = item.ItemType == Game41ItemType::Straight && item.LinkedItemList.empty();
  return open_[static_cast<size_t>(index)] % (isSame ? 2 : 4);
}

int Game41Map::Next() const {
  for (int i = 0; i < static_cast<int>(items_.size()); ++i)
    if (TapsOf(i) > 0) return i;
  return -1;
}

int Game41Map::TapsLeft() const {
  int taps = 0;
  for (int i = 0; i < static_cast<int>(items_.size()); ++i) taps += TapsOf(i);
  return taps;
}

// Follows the grooves from the start to that side.
bool Game41Map::FindWay(int side) {
  const int count = static_cast<int>(items_.size()), rows = count / columns_;
  const auto start = std::find_if(items_.begin(), items_.end(),
                                  [](const Game41ItemModel& item) { return item.IsStart; });
  if (start == items_.end() || !start->OpensTo(side, start->OriginalRotate)) return false;
  const int first = static_cast<int>(start - items_.begin());
  int column = first % columns_, row = first / columns_;
  Vec2 place{static_cast<float>(column), static_cast<float>(row)};
  way_ = {place};
  for (int blocks = 1;; ++blocks) {
    // The point where the marble leaves the block: from {1, 1} through side 1 it is {1.5, 1}.
    way_.push_back(place + kSides[side] * 0.5f);
    column += static_cast<int>(kSides[side].x);
    row += static_cast<int>(kSides[side].y);
    if (column < 0 || column >= columns_ || row < 0 || row >= rows) return false;
    const Game41ItemModel& item = items_[static_cast<size_t>(row * columns_ + column)];
    const int from = (side + 2) % 4;
    if (!item.OpensTo(from, item.OriginalRotate)) return false;
    place = {static_cast<float>(column), static_cast<float>(row)};
    if (item.IsEnd) {
      way_.push_back(place);
      // The way must use all blocks. The start isn't in the count of steps, so 9 blocks need 8.
      return blocks + 1 == count;
    }
    // Stops a way that runs in a ring and never meets the end.
    if (blocks == count) return false;
    const int before = side;
    // A block opens to exactly two sides, so there is always one besides the side it was entered
    // by.
    for (side = 0; side == from || !item.OpensTo(side, item.OriginalRotate);) ++side;
    if (side == before) continue;
    // A quarter of a circle around the corner between the two sides.
    const Vec2 corner = place + (kSides[from] + kSides[side]) * 0.5f;
    // Cosine and sine of 22.5, 45 and 67.5 degrees, on a radius of half a cell. The pair 1, 0
    // would be the entry and 0, 1 the exit, so the points follow the marble.
    for (const auto& [a, b] : {std::pair{0.924f, 0.383f}, {0.707f, 0.707f}, {0.383f, 0.924f}})
      way_.push_back(corner - kSides[side] * (a * 0.5f) - kSides[from] * (b * 0.5f));
  }
}

}  // namespace game41
