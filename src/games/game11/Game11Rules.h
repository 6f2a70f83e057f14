#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

class JsonData;

// Balloons and prizes pop up in free places for a while; only the balloons are to be touched.
namespace game11 {

inline constexpr int kPlaces = 12;

// A row of "Game11EntityConfig": a balloon brings points, a prize costs some.
struct Entity {
  int id = 0, score = 0;
  int clickCount = 1;       // touches until it bursts
  float stayTimeRatio = 1;  // of the round's time
  std::string picture;
  bool IsTarget() const { return score > 0; }
};
std::vector<Entity> ReadEntities(const JsonData& table);

// A row of "Game11PassConfig".
struct Game11RoundConfig : RoundRow {
  OBJECT(Game11RoundConfig, RoundRow)
  int maxElementCount = 0;     // at once
  float refreshSpaceTime = 0;  // seconds before each one
  int elementStayTime = 0;     // seconds
  std::vector<int> rightElementId, interfereId;
  float interfereRatio = 0;  // the share of prizes
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Why this round can't be played with these things.
std::string FaultWith(const Game11RoundConfig& round, const std::vector<Entity>& entities);
// The next one to come.
int DrawEntity(const Game11RoundConfig& round, engine::Random& chance);

// What touching a thing means. A balloon that was begun wants to be finished first: whoever touches
// something else has given it up.
enum class Touch { None, Begun, Burst, Spoilt };
Touch TouchOf(const Entity& entity, int touches);

}  // namespace game11
