#pragma once
#include <vector>

#include "game/kit/GameCheckPointDataModel.h"

namespace google::protobuf {
class Message;
}

// The model of a game without statistics: its rounds are rows of this type.
template <class RowType>
class RowModel : public GameCheckPointDataModel {
 public:
  using Row = RowType;
  const Row& CurrentRow() const { return static_cast<const Row&>(*gameConfig->roundConfig.row); }
};

// What all of `RoundModel` does that doesn't depend on its types.
struct DepthRecords {
  // Adds every number of the record to that of the sum.
  static void Add(google::protobuf::Message& sum, const google::protobuf::Message& record);
  // The field "play_time", if there is one, rounded to two decimals.
  static void SetPlayTime(google::protobuf::Message& record, float seconds);
  // Into the container's field of that type. The last field of a record is the charted one.
  static float Put(wire::GameDepthData& data, const google::protobuf::Message& record);
};

// A game's model with one record of statistics for each round. The game adds to `Record()` while it
// is played; what remains to be written is the report:
//
//   struct Game2CheckPointDataModel : RoundModel<Game2RoundConfig, wire::Game2DepthData> {
//     OBJECT(Game2CheckPointDataModel, GameCheckPointDataModel)
//     wire::Game2DepthData GenDepthData() override { auto all = Sum(); …; return all; }
//   };
template <class RowType, class DepthType>
class RoundModel : public RowModel<RowType> {
 public:
  using Depth = DepthType;

  Depth& Record() { return records_.back(); }
  const std::vector<Depth>& Records() const { return records_; }
  // The rounds' records added up, and the play time. With a field that is written when a board is
  // solved, only those of solved boards: the clock may end the last one.
  Depth Sum(int (Depth::*solved)() const = nullptr) const {
    Depth all;
    for (const Depth& record : records_)
      if (!solved || (record.*solved)() > 0) DepthRecords::Add(all, record);
    DepthRecords::SetPlayTime(all, this->playTime);
    return all;
  }
  virtual Depth GenDepthData() { return Sum(); }

  void RefreshRoundData(GameRoundConfig* roundConfig) override {
    GameCheckPointDataModel::RefreshRoundData(roundConfig);
    if (roundConfig) records_.emplace_back();
  }
  bool FillDepthData(wire::GameDepthData& data, float& charted) override {
    charted = DepthRecords::Put(data, GenDepthData());
    return true;
  }

 private:
  std::vector<Depth> records_;
};
