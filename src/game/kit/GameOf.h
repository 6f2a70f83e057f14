#pragma once
#include "game/kit/SingleGameBase.h"

// The base of a game whose model is known: `Row()` is the round's row of the pass table, `Record()`
// its statistics so far.
//
//   class Game2Node : public GameOf<Game2CheckPointDataModel> {
//     COMPONENT(Game2Node, SingleGameBase)
template <class ModelType>
class GameOf : public SingleGameBase {
 public:
  ModelType& Model() const { return static_cast<ModelType&>(*gameModel); }
  const auto& Row() const { return Model().CurrentRow(); }
  auto& Record() const { return Model().Record(); }

 protected:
  std::unique_ptr<GameCheckPointDataModel> MakeModel() override {
    return std::make_unique<ModelType>();
  }
};
