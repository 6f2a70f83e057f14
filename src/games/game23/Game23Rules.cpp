/*
 * Turns round and maze rows into data, refuses those that nobody could play, and works out ways
 * and times. `GetTargetMapData` lets `Fault` judge a maze before it hands it out, so the other
 * methods index cells without checks. The maze's checks, its hedges and the way home all ask
 * `Next` whether a step is open. `Chase` needs no maze, only the time, the delay and the number of
 * cells.
 */
#include "games/game23/Game23Rules.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

#include "foundation/JsonData.h"

namespace game23 {

EXPOSE(Game23RoundConfig, RoundId, MapConfigId, EnemyGridSpeed, PlayerGridSpeed, EnemyDelayed)
EXPOSE_RECORD(Game23MapDataModel, MapId, Width, Height, TargetPath, SpriteNum)

namespace {

struct Side {
  Vec2 way;
  // `opposite` is the same edge seen from the neighbour: the right side 4 of one cell is the left
  // side 1 of the next.
  int bit, opposite;
};
constexpr std::array<Side, 4> kSides{
    {{{-1, 0}, 1, 4}, {{0, 1}, 2, 8}, {{1, 0}, 4, 1}, {{0, -1}, 8, 2}}};

std::vector<int> Numbers(const JsonData& list) {
  std::vector<int> numbers;
  for (const JsonData& number : list) numbers.push_back(std::atoi(number.Text().c_str()));
  return numbers;
}

}  // namespace

void Game23RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapConfigId", MapConfigId)("EnemyGridSpeed", EnemyGridSpeed);
  row("PlayerGridSpeed", PlayerGridSpeed)("EnemyDelayed", EnemyDelayed);
}

std::string Game23RoundConfig::Fault() const {
  if (PlayerGridSpeed < 0.1f || PlayerGridSpeed > 1) return "nobody can steer at that speed";
  if (EnemyDelayed < 0) return "the fox can't set off before the play";
  return {};
}

// ---- The maze

Game23MapDataModel::Game23MapDataModel(const JsonData& row)
    : MapId(row.TryGetInt("MapId")),
      Width(row.TryGetInt("Width")),
      Height(row.TryGetInt("Height")),
      TargetPath(Numbers(row["TargetPath"])),
      SpriteNum(Numbers(row["SpriteNum"])) {
  const JsonData& events = row["Barrier"];
  for (size_t i = 0; i < events.Size(); ++i)
    Barrier[std::atoi(events.Name(i).c_str())] = std::atoi(events[i].Text().c_str());
}

// The order matters: `Next` reads `SpriteNum` by cell, so its size and the cells of the way have
// to be checked first.
std::string Game23MapDataModel::Fault() const {
  const int cells = Width * Height;
  const auto isCell = [cells](int cell) { return cell >= 0 && cell < cells; };
  // A quarter turn has to fit between the task and the arrows.
  if (Width < 1 || Height < 1 || Height * 7 > Width * 6) return "the maze is too high";
  if (static_cast<int>(SpriteNum.size()) != cells) return "a cell has no sides";
  if (TargetPath.size() < 5) return "the way is too short";
  if (!std::all_of(TargetPath.begin(), TargetPath.end(), isCell)) return "the way leaves the maze";
  for (int cell = 0; cell < cells; ++cell) {
    const int mask = SpriteNum[static_cast<size_t>(cell)];
    if (mask <= 0 || mask > 15) return "nobody can leave cell " + std::to_string(cell);
    // An open side needs a neighbour whose facing side is open, too: a 4 in the last column fails.
    for (const Side& side : kSides)
      if (mask & side.bit && Next(cell, side.way) < 0)
        return "only one side of a hedge is open at cell " + std::to_string(cell);
  }
  // Only single steps pass: a jump or a repeated cell matches none of `kSides`, so `Next` gives
  // -1.
  for (size_t i = 1; i < TargetPath.size(); ++i)
    if (Next(TargetPath[i - 1], PlaceOf(TargetPath[i]) - PlaceOf(TargetPath[i - 1])) < 0)
      return "a hedge stands in the way";
  for (const auto& [cell, code] : Barrier)
    if (!isCell(cell)) return "something happens outside the maze";
  return {};
}

BarrierType Game23MapDataModel::TypeOf(int cell) const {
  const auto found = Barrier.find(cell);
  if (found == Barrier.end()) return BarrierType::None;
  // For example, 3 and 11 both give 3 + 1 = 4, `PadClockwise`, while 7, 15 and -2 are holes.
  const int code = found->second;
  // The other half of the first sixteen means the same.
  const bool isHole = code < 0 || code > 14 || code == 7;
  return isHole ? BarrierType::Transfer : static_cast<BarrierType>(code % 8 + 1);
}

int Game23MapDataModel::TransferNum(int cell) const {
  // The last three digits name the cell: among 20 cells, 1012 leads to 12, but 1025 back to
  // `cell`. A cell without an event throws.
  const int to = Barrier.at(cell) % 1000;
  return to >= 0 && to < Width * Height ? to : cell;
}

Vec2 Game23MapDataModel::PlaceOf(int cell) const {
  return {static_cast<float>(cell % Width), static_cast<float>(cell / Width)};
}

bool Game23MapDataModel::HasHedge(int cell, Vec2 way) const {
  const Vec2 to = PlaceOf(cell) + way;
  const bool isInside = to.x >= 0 && to.y >= 0 && to.x < static_cast<float>(Width) &&
                        to.y < static_cast<float>(Height);
  // `Next` gives -1 for the edge as well as for a hedge, so the edge is ruled out first.
  return isInside && Next(cell, way) < 0;
}

int Game23MapDataModel::Next(int cell, Vec2 way) const {
  for (const Side& side : kSides) {
    if (side.way != way) continue;
    const Vec2 to = PlaceOf(cell) + way;
    const int x = static_cast<int>(to.x), y = static_cast<int>(to.y);
    if (x < 0 || x >= Width || y < 0 || y >= Height) return -1;
    const int next = y * Width + x;
    // Both cells have to agree, so an open step can be taken in both directions. `WayHome` relies
    // on that when it searches backwards.
    const bool isOpen = SpriteNum[static_cast<size_t>(cell)] & side.bit &&
                        SpriteNum[static_cast<size_t>(next)] & side.opposite;
    return isOpen ? next : -1;
  }
  return -1;
}

std::vector<int> Game23MapDataModel::WayHome(int from) const {
  // From home outwards, so that each cell knows the one after it.
  std::vector<int> after(SpriteNum.size(), -1), edge{Home()};
  after[static_cast<size_t>(Home())] = Home();
  // `edge` grows while it is walked, so cells come in the order of their distance, and the first
  // `after` lies on a shortest way.
  for (size_t i = 0; i < edge.size(); ++i)
    for (const Side& side : kSides) {
      const int next = Next(edge[i], side.way);
      if (next < 0 || after[static_cast<size_t>(next)] >= 0) continue;
      after[static_cast<size_t>(next)] = edge[i];
      edge.push_back(next);
    }
  std::vector<int> way;
  // A cell is added after the step into it, so home comes last, and from home itself the way is
  // empty.
  for (int cell = from; cell != Home() && cell >= 0; way.push_back(cell))
    cell = after[static_cast<size_t>(cell)];
  return way;
}

int Game23MapDataModel::TurnCount() const {
  int turns = 0;
  for (size_t i = 2; i < TargetPath.size(); ++i) {
    const Vec2 before = PlaceOf(TargetPath[i - 2]), after = PlaceOf(TargetPath[i]);
    // A straight way keeps its row or column: in a maze 5 wide, 0, 1, 2 doesn't turn, but 0, 1, 6
    // does.
    turns += before.x != after.x && before.y != after.y;
  }
  return turns;
}

Game23MapDataModel GetTargetMapData(const JsonData& table, int mapId) {
  const JsonData& row = table.FindRow("MapId", std::to_string(mapId));
  if (!row) throw std::runtime_error("MapData Error!!");
  Game23MapDataModel maze(row);
  if (const std::string fault = maze.Fault(); !fault.empty())
    throw std::runtime_error("MapData Error!! " + fault);
  return maze;
}

// ---- The fox

Chase::Chase(float seconds, float delay, size_t cells)
    : EnemyDelayTime(std::min(delay, seconds / 3)),
      EnemySpeed(std::max((seconds - EnemyDelayTime - 1) / static_cast<float>(cells - 1), 0.05f)) {}

// 0 while he waits. With 20 seconds, a delay of 3 and 17 cells he takes (20 - 3 - 1) / 16 = 1
// second a cell, so 4.5 cells lie behind him after 7.5 seconds. The result isn't capped at the
// way's length.
float Chase::CellsAfter(float seconds) const {
  return std::max(seconds - EnemyDelayTime, 0.f) / EnemySpeed;
}

}  // namespace game23
