#pragma once
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A school of fish that all look alike: each is to be fed once, while they swim on.
namespace game12 {

// Fish of one kind: a row of "Game12ActorConfig", their size and number. Written "1,1.2,5".
struct School {
  std::string actor = "-1";
  float scale = 1;
  int count = 0;
};

// A row of "Game12PassConfig".
struct Game12RoundConfig : RoundRow {
  OBJECT(Game12RoundConfig, RoundRow)
  // Who is hungry, and who only swims about.
  School GenTarget, GenInterferon;
  float CDTime = 1;  // seconds until the next shrimp is ready
  float MoveSpeed = 60, RotateSpeed = 4;
  void Read(Columns& row) override;
  int TargetCount() const override { return GenTarget.count; }
  std::string Fault() const override;
};

// Swims straight to one goal after the other, and turns towards it by and by.
struct Swimmer {
  engine::Vec2 place, goal;
  float angle = 0;  // of one that was drawn looking up
};
// Somewhere in the water, whose half width and height `limit` gives.
engine::Vec2 DrawPlace(engine::Vec2 limit, engine::Random& chance);
// The same as a goal, not too near: on its way there the swimmer stays clear of these others, if it
// can. Where two that are alike lay on each other, nobody could tell any more who has been fed.
engine::Vec2 SearchTarget(const Swimmer& swimmer, const std::vector<Swimmer>& others,
                          engine::Vec2 limit, engine::Random& chance);
// False when it is at its goal and needs another.
bool Swim(Swimmer& swimmer, float seconds, const Game12RoundConfig& round);

// Where a round begins: as far apart as that, or as there is room.
std::vector<engine::Vec2> Spread(int count, float apart, engine::Vec2 limit,
                                 engine::Random& chance);

}  // namespace game12
