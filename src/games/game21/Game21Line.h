#pragma once
#include <vector>

#include "engine/Engine.h"

class CellBoard;

namespace game21 {

// One railway line on the map: its two stations, the track that is laid so far, and its train.
class Game21Line : public Component {
  COMPONENT(Game21Line, Component)
 public:
  Ref<SceneObject> track, rail, train, first, second;
  Ref<Text> firstNum, secondNum;

  // The lines' colours, by their numbers.
  static engine::Color ColorOf(int line);
  // The stations can't be seen until they come.
  void Show(const CellBoard& board, int line, int from, int to);
  void Come(float delay);
  // It grows thin: faded, each joint would be seen.
  void Leave(float seconds);
  // Lays the track through these cells.
  void Lay(const CellBoard& board, const std::vector<int>& cells);
  // The station in this cell, if it is one, swells: it was pressed or reached.
  void Ring(int cell, const CellBoard& board);
  // A train runs along the track.
  Routine Run(float seconds);

 private:
  Routine RunCar(Ref<SceneObject> car, float seconds);

  std::vector<Vec2> way_;
  engine::Color color_;
  float scale_ = 1;
};

}  // namespace game21
