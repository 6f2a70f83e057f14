#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Tickets of birds: their mark, where and when they set off, and where and when they arrive.
namespace game22 {

// A row of "Game22PassConfig".
struct Game22RoundConfig : RoundRow {
  OBJECT(Game22RoundConfig, RoundRow)
  int RoundId = 0, TpyeId = 0;  // the kind of bird, with its own places and times
  int TotalCount = 0;           // tickets
  // Of places and of times: which list, how many to choose from, how many stand on tickets.
  int Sub1DataId = 0, Sub1TotalCount = 0, Sub1UsingCount = 0;
  int Sub2DataId = 0, Sub2TotalCount = 0, Sub2UsingCount = 0;
  int Sub3DataId = 0;  // marks
  // How likely a field stays to be read, and how many of a ticket at most.
  float KnownProbability = 0;
  int MaxKnown = 0;
  int RightCount = 0;

  void Read(Columns& row) override;
  int TargetCount() const override { return RightCount; }
  std::string Fault() const override;
};

// A row of "Game22DataConfig".
struct Game22MapDataModel {
  int TpyeId = 0, SubTypeId = 0, DataId = 0;  // the sub types: places, times in their order, marks
  std::vector<std::string> DataArray;
};

enum Field { kMark, kFrom, kStart, kTo, kArrival, kFields };

struct Game22Ticket {
  std::array<std::string, kFields> TextList;
  std::array<bool, kFields> IsShows{};  // when it is asked for; the mark always
};

struct Game22Journeys {
  std::vector<std::string> sites, times;  // to choose from
  std::vector<Game22Ticket> tickets;
  std::vector<int> order;  // in which they are asked for
};
// Throws when the lists are too short.
Game22Journeys MakeJourneys(const Game22RoundConfig& row,
                            const std::vector<Game22MapDataModel>& data, engine::Random& chance);

}  // namespace game22
