/*
 * Reads the rows of rounds and maps, and works out where engines go and which disc has to be
 * turned. Load fills the cells layer by layer while a map is built; after that Turn alone changes
 * how a disc lies, and the other methods just read. Follow searches a way to the station over the
 * tracks that cells can be turned to, not over those that lie there now. The questions about open
 * ways and urgent discs then compare what such a way needs with what lies there.
 */
#include "games/game1/Game1Rules.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <stdexcept>

#include "foundation/JsonData.h"
#include "game/kit/StepOf.h"

namespace game1 {

EXPOSE(Game1RoundConfig, RoundId, MapID, MoveSpeed, GenCnt, GenGroupCnt, GenGroupTime, GenObjTime)

// ---- Tracks

namespace {

struct Ends {
  FORWARD one, other;
};

Ends EndsOf(FORWARD track) {
  switch (track) {
    case FORWARD::H:
      return {FORWARD::LEFT, FORWARD::RIGHT};
    case FORWARD::V:
      return {FORWARD::UP, FORWARD::DOWN};
    case FORWARD::LU:
      return {FORWARD::LEFT, FORWARD::UP};
    case FORWARD::LD:
      return {FORWARD::LEFT, FORWARD::DOWN};
    case FORWARD::RU:
      return {FORWARD::RIGHT, FORWARD::UP};
    case FORWARD::RD:
      return {FORWARD::RIGHT, FORWARD::DOWN};
    default:
      return {FORWARD::NONE, FORWARD::NONE};
  }
}

FORWARD Back(FORWARD direction) {
  switch (direction) {
    case FORWARD::UP:
      return FORWARD::DOWN;
    case FORWARD::DOWN:
      return FORWARD::UP;
    case FORWARD::LEFT:
      return FORWARD::RIGHT;
    case FORWARD::RIGHT:
      return FORWARD::LEFT;
    default:
      return direction;
  }
}

}  // namespace

FORWARD GetToConterAfterMoveForward(FORWARD direction, FORWARD track) {
  const Ends ends = EndsOf(track);
  // Without a track to bend it, an engine keeps its direction.
  if (ends.one == FORWARD::NONE || direction < FORWARD::UP) return direction;
  const FORWARD from = Back(direction);
  // An engine that drives RIGHT comes in from the LEFT, so on LU it leaves UP. On RD neither end
  // meets it, which gives NONE.
  return from == ends.one ? ends.other : from == ends.other ? ends.one : FORWARD::NONE;
}

// ---- A round

void Game1RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapID", MapID)("MoveSpeed", MoveSpeed);
  row("GenCnt", GenCnt)("GenGroupCnt", GenGroupCnt);
  row("GenGroupTime", GenGroupTime)("GenObjTime", GenObjTime);
}

std::string Game1RoundConfig::Fault() const {
  const auto isRange = [](const std::vector<float>& range) {
    return range.size() == 2 && range[0] <= range[1] && range[0] >= 0;
  };
  // This also keeps GenActorGroup from dividing by zero or getting groups of no engines.
  if (GenGroupCnt < 1 || GenCnt < GenGroupCnt) return "there are more groups than engines";
  if (!isRange(GenGroupTime) || !isRange(GenObjTime)) return "a range needs its two ends";
  if (GenObjTime[0] < 1) return "engines would run into each other";
  if (MoveSpeed < 100) return "one waits too long for the first engine";
  return {};
}

std::vector<float> Game1RoundConfig::GenActorGroup(engine::Random& chance) const {
  const int inGroup = GenGroupCnt > 0 ? GenCnt / GenGroupCnt : 0;
  std::vector<float> gaps;
  if (inGroup < 1) return gaps;
  for (int i = 0; i < GenCnt; ++i) {
    // Those that are left over follow the last group.
    const bool isFirst = i % inGroup == 0 && i / inGroup < GenGroupCnt;
    // With 7 engines in 3 groups, inGroup is 2 and the group pause falls on engines 0, 2 and 4.
    // Engine 6 would open a fourth group, so it gets the short gap alone.
    const float pause = isFirst ? chance.Range(GenGroupTime[0], GenGroupTime[1]) : 0;
    gaps.push_back(pause + chance.Range(GenObjTime[0], GenObjTime[1]));
  }
  return gaps;
}

// ---- The railway

int Game1Cell::Color() const { return std::atoi(TargetID.c_str()); }

Game1Map::Game1Map(const JsonData& row) : cells_(static_cast<size_t>(kSize * kSize)) {
  // Order matters: where two layers name the same cell, the later one replaces it whole.
  Load(row, "StartMap", ITEMTYPE::STARTPOINT);
  Load(row, "TrackMap", ITEMTYPE::TRACK);
  Load(row, "SwitchMap", ITEMTYPE::SWITCH);
  Load(row, "TargetMap", ITEMTYPE::TARGET);
  Load(row, "EnvMap", ITEMTYPE::ENV);
  if (Search(ITEMTYPE::STARTPOINT).empty() || Search(ITEMTYPE::TARGET).empty())
    throw std::runtime_error("the map has no tunnel or no station");
}

void Game1Map::Load(const JsonData& row, const char* layer, ITEMTYPE type) {
  if (!row.Has(layer)) throw std::runtime_error(std::string("the map has no ") + layer);
  const auto read = [](const JsonData& cell) {
    // Keeps the number within the values of FORWARD, from NONE to RIGHT.
    return static_cast<FORWARD>(std::clamp(cell.TryGetInt("Forward"), 0, 10));
  };
  for (const JsonData& from : row[layer]) {
    const std::string& place = from["Dim"].Text();
    const size_t line = place.find('-');
    if (line == std::string::npos) continue;
    // Row before column: "2-3" gives y 2 and x 3, which is cell 17. Reading the row stops at the
    // dash.
    const int y = std::atoi(place.c_str()), x = std::atoi(place.c_str() + line + 1);
    if (x < 0 || y < 0 || x >= kSize || y >= kSize) continue;
    Game1Cell& cell = cells_[static_cast<size_t>(y * kSize + x)];
    cell = {type, read(from), {}, from["TargetID"].Text()};
    // Scenery without a direction stands as it was drawn.
    if (type == ITEMTYPE::ENV && from["Forward"].IsNone()) cell.forward = FORWARD::UP;
    // Gives a plain track one choice, so that Follow can treat it like a disc.
    if (type == ITEMTYPE::TRACK) cell.SwitchStateArray = {cell.forward};
    if (type != ITEMTYPE::SWITCH) continue;
    const JsonData& tracks = from["ForwardDic"];
    // ForwardID sets the order in which a disc turns, whatever the order in the row. An ID that is
    // not below the number of tracks throws.
    std::vector<FORWARD> listed(tracks.Size());
    for (const JsonData& track : tracks)
      listed.at(static_cast<size_t>(track.TryGetInt("ForwardID"))) = read(track);
    // Doubles must go, because Turn looks up the present track by its value. With H, LU, H, RD it
    // would find the first H each time and not get to RD.
    for (const FORWARD track : listed)
      if (track != FORWARD::NONE &&
          std::count(cell.SwitchStateArray.begin(), cell.SwitchStateArray.end(), track) == 0)
        cell.SwitchStateArray.push_back(track);
    // The first listed track outranks the direction given for the disc itself.
    if (!cell.SwitchStateArray.empty()) cell.forward = cell.SwitchStateArray.front();
  }
}

std::vector<int> Game1Map::Search(ITEMTYPE type) const {
  std::vector<int> found;
  for (size_t i = 0; i < cells_.size(); ++i)
    if (cells_[i].Type == type) found.push_back(static_cast<int>(i));
  return found;
}

engine::Vec2 Game1Map::PlaceOf(int cell) {
  return {static_cast<float>(cell % kSize), static_cast<float>(cell / kSize)};
}

int Game1Map::Next(int cell, FORWARD direction) {
  const engine::Vec2 step = StepOf(direction);
  const int x = cell % kSize + static_cast<int>(step.x),
            y = cell / kSize + static_cast<int>(step.y);
  // Column and row are checked apart, so a step to the right from cell 6 leaves the map and does
  // not land on cell 7.
  return x < 0 || y < 0 || x >= kSize || y >= kSize ? -1 : y * kSize + x;
}

void Game1Map::Turn(int disc) {
  Game1Cell& cell = cells_.at(static_cast<size_t>(disc));
  const auto& tracks = cell.SwitchStateArray;
  const auto now = std::find(tracks.begin(), tracks.end(), cell.forward);
  // A cell without listed tracks, such as a station, stays as it is.
  if (now == tracks.end()) return;
  cell.forward = now + 1 == tracks.end() ? tracks.front() : now[1];
}

std::vector<Game1Step> Game1Map::FindWay(const Game1Engine& engine) const {
  std::vector<Game1Step> way;
  (void)Follow(engine.cell, engine.direction, engine.target, way);
  return way;
}

bool Game1Map::IsWayOpen(const Game1Engine& engine) const {
  const auto way = FindWay(engine);
  // An empty way must be ruled out first, since all_of is true for it and would call a missing way
  // open.
  return !way.empty() && std::ranges::all_of(way, [this](const Game1Step& step) {
    return (*this)[step.cell].forward == step.track;
  });
}

int Game1Map::FindUrgent(const std::vector<Game1Engine>& engines) const {
  struct Need {
    float away = 0;
    FORWARD track = FORWARD::NONE;
  };
  std::map<int, Need> first;  // of each cell, what the next engine there needs
  for (const Game1Engine& engine : engines) {
    // Distance is counted in cells from where the engine is now: a quarter of the way along, the
    // next cell is 0.75 away and the one after it 1.75.
    float away = -engine.part;
    for (const Game1Step& step : FindWay(engine)) {
      Need& need = first[step.cell];
      // Of two in the tunnel the older one, which lies in front, goes first.
      if (++away <= need.away || need.track == FORWARD::NONE) need = {away, step.track};
    }
  }
  int urgent = -1;
  float nearest = 0;
  for (const auto& [cell, need] : first) {
    // What counts at a cell is the engine that gets there first; a later one that needs another
    // track has to wait its turn. Plain tracks drop out here, as they lie the one way they can.
    if ((*this)[cell].forward == need.track || (urgent >= 0 && need.away >= nearest)) continue;
    urgent = cell;
    nearest = need.away;
  }
  return urgent;
}

std::optional<Game1Map::LastDisc> Game1Map::FindLastDisc(
    const std::vector<Game1Engine>& engines) const {
  std::optional<LastDisc> found;
  ptrdiff_t nearest = 0;
  for (size_t i = 0; i < engines.size(); ++i) {
    const auto way = FindWay(engines[i]);
    const auto disc = std::find_if(way.rbegin(), way.rend(), [this](const Game1Step& step) {
      return (*this)[step.cell].Type == ITEMTYPE::SWITCH;
    });
    // Counts the steps up to and including the last disc: 3 if it is the third of five. Without a
    // disc the search ends at rend and gives 0.
    const ptrdiff_t away = way.rend() - disc;
    if (away == 0 || (found && away >= nearest)) continue;
    found = {i, *disc};
    nearest = away;
  }
  return found;
}

// Goes depth first and tries tracks in their listed order, so it finds the first way that fits,
// which need not be the shortest. On success the steps stay in way; on failure way is as it was
// before.
bool Game1Map::Follow(int from, FORWARD direction, int target, std::vector<Game1Step>& way) const {
  const int cell = direction == FORWARD::NONE ? -1 : Next(from, direction);
  // A track that is closed on the engine's side has led to NONE and ends here. The limit on the
  // length stops ways that run in a circle.
  if (cell < 0 || way.size() > cells_.size()) return false;
  // Asked before the step is added, so the station is not part of the way.
  if (cell == target) return true;
  for (const FORWARD track : (*this)[cell].SwitchStateArray) {
    way.push_back({cell, track});
    if (Follow(cell, GetToConterAfterMoveForward(direction, track), target, way)) return true;
    way.pop_back();
  }
  return false;
}

}  // namespace game1
