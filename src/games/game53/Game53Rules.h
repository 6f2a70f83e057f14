#pragma once
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Meteorites fall in several streams; a supply capsule among them is to be let through.
namespace game53 {

enum class Kind { Rock = 0, Ice = 1, Gold = 2, Capsule = 3 };
inline constexpr int kMostHits = 3;

// A row of "Game53PassConfig". Kinds are written from 1 to 4.
struct Game53RoundConfig : RoundRow {
  OBJECT(Game53RoundConfig, RoundRow)
  std::vector<float> Meteorite1Speed, Meteorite2Speed, Meteorite3Speed, Meteorite4Speed;
  std::vector<int> MeteoriteType;
  std::vector<float> MeteoriteRefresh;
  int Meteorite1HP = 0, ClickSpecialRightScore = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
  bool Brings(Kind kind) const;
  // The least and the greatest seconds of a fall.
  const std::vector<float>& SpeedOf(Kind kind) const;
};

// Meteorites of one kind that follow each other: the seconds until the first one, from each to the
// next, and of every fall.
struct Stream {
  Kind kind = Kind::Rock;
  float first = 0, every = 0, fall = 0;
};
std::vector<Stream> MakeStreams(const Game53RoundConfig& round, engine::Random& chance);

// One fall, as fast all the way.
struct Way {
  engine::Vec2 from, to;
  double begins = 0;
  float seconds = 0;
  engine::Vec2 At(double time) const;
};
// How near the two come to each other while both fall; without that moment, endlessly far.
float Nearest(const Way& one, const Way& other);

// So many touches destroy one.
int HitsOf(Kind kind, const Game53RoundConfig& round);

// How far something that was drawn falling straight down is turned on its way.
float AngleOf(engine::Vec2 from, engine::Vec2 to);

}  // namespace game53
