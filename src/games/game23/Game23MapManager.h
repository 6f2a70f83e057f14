#pragma once
#include <vector>

#include "game/kit/CellBoard.h"
#include "games/game23/Game23Figure.h"
#include "games/game23/Game23Rules.h"

namespace game23 {

// What stands on the cells of a maze and turns with them: hedges, trail, hare and fox. Hedges are
// drawn in layers, so that they join without seams.
class Game23MapManager : public Component {
  COMPONENT(Game23MapManager, Component)
 public:
  Ref<SceneObject> path, hedges;
  std::vector<Ref<SceneObject>> layers;  // shade, foot, leaves, blossoms; each holds its pattern
  Ref<Game23Figure> Player, Enemy;

  void InitMap(const Game23MapDataModel& maze, CellBoard& board);
  // Half of a step leaves its prints.
  void ShowPath(Vec2 cell, Vec2 way, bool isSecondHalf);
  // The hedge on that side of a cell shakes and loses three blossoms.
  void Knock(Vec2 cell, Vec2 way);
  // Hides the hedges, which stand there all the same, and shows them again.
  void WallVanish(bool isHidden);
  // After each turn, and while the maze turns.
  void StandUpright();

 private:
  struct Hedge {
    Vec2 at;
    std::vector<Ref<SceneObject>> parts;
  };
  SceneObject& Add(size_t layer, Vec2 at, float angle);
  void Plant(Vec2 at, bool isUpright);
  // As the player sees it.
  Vec2 Down() const;

  Ref<CellBoard> board_;
  std::vector<Hedge> hedges_;
  std::vector<Vec2> trail_;  // halves of steps that have their prints
};

}  // namespace game23
