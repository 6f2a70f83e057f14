#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

class JsonData;

// Rings come down several slides. One in the colour of its slide may pass, any other is to be
// stopped by the bar that a finger raises.
namespace game8 {

// What a right answer was, for its points.
enum class Game8RightType { Collision = 1, Omission = 2 };

// A row of "Game8PassConfig".
struct Game8RoundConfig : RoundRow {
  OBJECT(Game8RoundConfig, RoundRow)
  int TrackCnt = 0;
  std::vector<float> PlusSpeed;     // units a second; least and greatest seconds between two rings
  float AckHight = 0, AckPosY = 0;  // of the bar; its place is the height above the screen's edge
  float FanceScal = 0;              // a fence's width as a part of a slide's
  int AckRightScore = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
  float MoveSpeed() const { return PlusSpeed[0]; }
};

// A row of "Game8Trackconfig".
struct Game8Color {
  int TrackID = 0;
  engine::Color TrackColor, BulletColor;
};
std::vector<Game8Color> ReadColors(const JsonData& table);

// Slides and fences take turns from left to right and fill the width.
struct Game8Layout {
  float track = 0, fence = 0;         // widths
  std::vector<float> tracks, fences;  // their middles, seen from the middle of all
};
Game8Layout LayOut(float width, int tracks, float fenceScale);

// The colour of a ring for a slide: any, or only those that may pass, or only those that may not.
const Game8Color& DrawRing(const std::vector<Game8Color>& colors, int trackId,
                           std::optional<bool> passes, engine::Random& chance);

}  // namespace game8
