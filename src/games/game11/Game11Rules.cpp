/*
 * Holds the rules of the stall apart from its display. ReadEntities and Read turn tables into
 * values, Fault checks a row by itself and FaultWith checks it against the entities. DrawEntity
 * relies on these checks when it picks what appears next, and TouchOf says what a touch does.
 */
#include "games/game11/Game11Rules.h"

#include <algorithm>

#include "foundation/JsonData.h"

namespace game11 {

EXPOSE(Game11RoundConfig, maxElementCount, refreshSpaceTime, elementStayTime, rightElementId,
       interfereId, interfereRatio)

std::vector<Entity> ReadEntities(const JsonData& table) {
  std::vector<Entity> entities;
  for (const JsonData& row : table) {
    Entity& entity = entities.emplace_back();
    Columns(row)("ID", entity.id)("Score", entity.score)("ClickCount", entity.clickCount)(
        "StayTimeRatio", entity.stayTimeRatio)("Picture", entity.picture);
  }
  return entities;
}

void Game11RoundConfig::Read(Columns& row) {
  row("MaxElementCount", maxElementCount)("RefreshSpaceTime", refreshSpaceTime);
  row("ElementStayTime", elementStayTime)("RightElementId", rightElementId);
  row("InterfereId", interfereId)("InterfereRatio", interfereRatio);
}

std::string Game11RoundConfig::Fault() const {
  // With no more items than places, the game finds a free peg for each new one.
  if (maxElementCount < 1 || maxElementCount > kPlaces) return "there are twelve places";
  if (elementStayTime < 1) return "nothing stays long enough to be touched";
  if (refreshSpaceTime < 0) return "time doesn't run backwards";
  // DrawEntity picks from one of these lists by index, so neither may be empty, even if the share
  // of prizes is 0.
  if (rightElementId.empty() || interfereId.empty()) return "both lists name something";
  if (interfereRatio < 0 || interfereRatio > 1) return "the share of prizes is from 0 to 1";
  return {};
}

// Returns the first fault found, or an empty string if each id exists and stands in the list of
// its kind.
std::string FaultWith(const Game11RoundConfig& round, const std::vector<Entity>& entities) {
  for (const bool isTarget : {true, false}) {
    for (const int id : isTarget ? round.rightElementId : round.interfereId) {
      const auto found = std::ranges::find(entities, id, &Entity::id);
      if (found == entities.end()) return "there is no thing " + std::to_string(id);
      if (found->IsTarget() != isTarget)
        return "thing " + std::to_string(id) + " stands in the wrong list";
    }
  }
  return {};
}

int DrawEntity(const Game11RoundConfig& round, engine::Random& chance) {
  // A ratio of 0.25 makes about every fourth item a prize; with 0 the comparison never holds.
  const bool isPrize = chance.Range(0.f, 1.f) < round.interfereRatio;
  const std::vector<int>& ids = isPrize ? round.interfereId : round.rightElementId;
  // An id that is listed twice is drawn twice as often.
  return ids[static_cast<size_t>(chance.Range(0, static_cast<int>(ids.size())))];
}

Touch TouchOf(const Entity& entity, int touches) {
  // The first touch spoils a prize, whatever its click count.
  if (!entity.IsTarget()) return Touch::Spoilt;
  // With a click count of 3, touches 1 and 2 only begin it and the third bursts it.
  return touches < entity.clickCount ? Touch::Begun : Touch::Burst;
}

}  // namespace game11
