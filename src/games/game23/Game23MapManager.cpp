/*
 * Builds the hedges of a maze from its closed passages and keeps them, the trail and the two
 * figures looking right while the board turns. InitMap has to come first, since it sets the board
 * that the other methods use to turn cells into positions. Hedges and prints are remembered by
 * their place in cells, which is how Knock finds a hedge and ShowPath avoids printing twice.
 */
#include "games/game23/Game23MapManager.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/BoardFlip.h"
#include "game/kit/SingleGameBase.h"

namespace game23 {

EXPOSE(Game23MapManager, path, hedges, layers, Player, Enemy, WallVanish, StandUpright, Knock)

namespace {

// The index of the top layer, and so also the number of layers below it that form the body of a
// hedge.
constexpr size_t kBlossoms = 3;
constexpr float kDepths[] = {12, 0, -4, -4};  // of the layers, downwards as the player sees it

}  // namespace

void Game23MapManager::InitMap(const Game23MapDataModel& maze, CellBoard& board) {
  board_ = &board;
  hedges->SetSize(Vec2{static_cast<float>(maze.Width), static_cast<float>(maze.Height)} *
                  board.Step());
  // Each cell looks only right and down, so a hedge between two cells is planted once. The outer
  // edge gets none.
  for (int cell = 0; cell < maze.Width * maze.Height; ++cell) {
    const Vec2 at = maze.PlaceOf(cell);
    const bool isLastColumn = cell % maze.Width == maze.Width - 1;
    const bool isLastRow = cell / maze.Width == maze.Height - 1;
    if (!isLastColumn && maze.Next(cell, {1, 0}) < 0) Plant(at + Vec2{0.5f, 0}, true);
    if (!isLastRow && maze.Next(cell, {0, 1}) < 0) Plant(at + Vec2{0, 0.5f}, false);
    // This one fills the corner where four cells meet. It belongs to no hedge and does not shake
    // with any.
    if (!isLastColumn && !isLastRow) Add(kBlossoms, at + Vec2{0.5f, 0.5f}, 0);
  }
  for (const auto& figure : {Player, Enemy}) figure->Host().SetScale(board.CellScale());
  StandUpright();
}

SceneObject& Game23MapManager::Add(size_t layer, Vec2 at, float angle) {
  // The first child is the pattern and must stay first in its layer.
  SceneObject& made = *layers[layer]->Child(0)->Clone(layers[layer].Get());
  made.SetActive(true);
  made.SetPosition(board_->PlaceAt(at));
  made.SetAngle(angle);
  made.SetScale(board_->CellScale());
  return made;
}

void Game23MapManager::Plant(Vec2 at, bool isUpright) {
  Hedge& hedge = hedges_.emplace_back();
  hedge.at = at;
  for (size_t layer = 0; layer < kBlossoms; ++layer)
    hedge.parts.emplace_back(&Add(layer, at, isUpright ? 90 : 0));
  // Two blossoms sit along the hedge, 0.18 of a cell from its middle, tilted by 14.4 degrees to
  // opposite sides.
  for (const float away : {-0.18f, 0.18f})
    hedge.parts.emplace_back(
        &Add(kBlossoms, at + (isUpright ? Vec2{0, away} : Vec2{away, 0}), -away * 80));
}

void Game23MapManager::ShowPath(Vec2 cell, Vec2 way, bool isSecondHalf) {
  // Quarter points match in both directions: the first half from column 3 to 4 is at 3.25, and so
  // is the second half on the way back. Such a repeat adds no prints.
  const Vec2 at = cell + way * (isSecondHalf ? 0.75f : 0.25f);
  if (std::find(trail_.begin(), trail_.end(), at) != trail_.end()) return;
  trail_.push_back(at);
  SceneObject& prints = Host().GetAbove<SingleGameBase>()->Make("Game23Prints", path.Get());
  prints.SetPosition(board_->PlaceAt(at));
  // Right gives 0 degrees, left 180, down the rows -90 and up 90.
  prints.SetAngle(way.x != 0 ? 90 - 90 * way.x : -90 * way.y);
  prints.SetScale(board_->CellScale());
}

void Game23MapManager::Knock(Vec2 cell, Vec2 way) {
  HOTFIX(cell, way);
  // From either side this is the same point: right of column 1 and left of column 2 are both 1.5.
  // Halves are exact in a float, so comparing with == works.
  const Vec2 at = cell + way * 0.5f;
  const auto struck =
      std::find_if(hedges_.begin(), hedges_.end(), [&](const Hedge& one) { return one.at == at; });
  if (struck == hedges_.end()) return;  // the edge of the maze
  for (const auto& part : struck->parts) {
    // Rows count downwards but positions upwards, hence the flipped y. The shake takes 0.2
    // seconds, less than the hare's bump of 0.3, so the next knock finds the parts at rest.
    const Vec2 place = part->Position(), away = Vec2{way.x, -way.y} * 7;
    constexpr float kStep = 0.05f;
    Tween::Position(*part, place + away, kStep)
        .Then(Tween::Position(*part, place - away, kStep))
        .Then(Tween::Position(*part, place + away * 0.5f, kStep))
        .Then(Tween::Position(*part, place, kStep));
  }
  const Vec2 down = Down();
  // The three start side by side across the fall and drop 84, 70 and 56, so they do not land in a
  // line.
  for (const float aside : {-1.f, 0.f, 1.f}) {
    SceneObject& blossom = Host().GetAbove<SingleGameBase>()->Make("Game23Blossom", &Host());
    const Vec2 from = board_->PlaceAt(at) + Vec2{-down.y, down.x} * (aside * 26);
    Tween::Position(blossom, from + down * (70 - 14 * aside), 0.5f).From(from).With(Ease::InQuad);
    Tween::Opacity(blossom, 0, 0.2f).Delay(0.4f).Then(Bind(&blossom, [&blossom] {
      blossom.Destroy();
    }));
  }
}

void Game23MapManager::WallVanish(bool isHidden) {
  HOTFIX(isHidden);
  Tween::Opacity(*hedges, isHidden ? 0 : 1, 0.6f);
}

void Game23MapManager::StandUpright() {
  for (const auto& figure : {Player, Enemy}) ::StandUpright(figure->Host());
  // There is one depth for each of four layers; a further layer would need its own entry in
  // kDepths.
  for (size_t i = 0; i < layers.size(); ++i) layers[i]->SetPosition(Down() * kDepths[i]);
}

// Turns the screen's downward direction into the host's own axes: unturned it is {0, -1}, and
// after a quarter turn counterclockwise {-1, 0}.
Vec2 Game23MapManager::Down() const {
  const Affine& seen = Host().World();
  return {-seen.b, -seen.d};
}

}  // namespace game23
