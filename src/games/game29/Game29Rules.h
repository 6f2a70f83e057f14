#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Exhibits stand in the niches of a cabinet for a while. Then some stand elsewhere, the others lie
// on a tray with some that were never there, and all are to be put back.
namespace game29 {

inline constexpr int kExhibits = 12, kNiches = 9;
// Places that are no niche.
inline constexpr int kStore = 80, kTray = 100;

// A row of "Game29PassConfig".
struct Game29RoundConfig : RoundRow {
  OBJECT(Game29RoundConfig, RoundRow)
  int RoundId = 0;
  int TotalCount = 0, UsingCount = 0;  // exhibits, and how many of them are shown first
  int MaxRememberTime = 0;             // seconds to look at them
  int UsingRow = 0;                    // rows in which they are shown
  int RemainOnShelf = 0;               // exhibits that stand somewhere afterwards
  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Game29ItemModel {
  int itemType = 0;
  int rightIndex = kTray;  // where it was shown
  int index = kTray;       // where it is afterwards
  // Where it belongs.
  int Home() const { return rightIndex == kTray ? kStore : rightIndex; }
};
std::vector<Game29ItemModel> Deal(const Game29RoundConfig& round, engine::Random& chance);

}  // namespace game29
