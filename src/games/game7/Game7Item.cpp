/*
 * Shows one tile of the sea and what may lie on it, a rock or an island. Show notes what the tile
 * holds, Flip turns it to either side, and Reveal brings up the hidden thing for good. At most one
 * of waves, isle and rock should be seen, so the methods that change them check the others.
 */
#include "games/game7/Game7Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"

namespace game7 {

EXPOSE(Game7Item, water, waves, isle, rock, isBomb, isTarget, SetSelected, Reveal)

namespace {
const engine::Color kWater = ColorOf("#55D3C6"), kCourse = ColorOf("#D9FBF4"),
                    kStruck = ColorOf("#FFB3B8");
}  // namespace

void Game7Item::Show(Cell cell) {
  isBomb = cell == Cell::Rock;
  isTarget = cell == Cell::Island;
}

// The routine is kept so that Reveal can stop it halfway.
void Game7Item::Flip(bool isFront) { turning_ = Start(Turn(isFront)); }

Routine Game7Item::Turn(bool isFront) {
  // The tile is squeezed to no width, so that the pictures change while nothing of it can be seen.
  // Both halves together last kTurning, which the board waits for.
  co_await Tween::Scale(*face, Vec2{0, 1}, kTurning / 2).With(Ease::InQuad);
  rock->SetActive(isFront && isBomb);
  isle->SetActive(!isFront && isTarget);
  waves->SetActive(!rock->IsActive() && !isle->IsActive());
  co_await Tween::Scale(*face, Vec2{1, 1}, kTurning / 2).With(Ease::OutQuad);
}

void Game7Item::SetSelected(bool isSelected) {
  water->SetColor(isSelected ? kCourse : kWater);
  // Waves come back only where neither island nor rock is showing.
  waves->SetActive(!isSelected && !isle->IsActive() && !rock->IsActive());
}

void Game7Item::Reveal() {
  // A turn still running would set the pictures again after this and hide the rock.
  turning_.Stop();
  Tween::Scale(*face, Vec2{1, 1}, kTurning / 2);
  SceneObject* hidden = isBomb ? rock.Get() : isTarget ? isle.Get() : nullptr;
  // What is already up stays as it is, so a second call doesn't make it pop up again.
  if (!hidden || hidden->IsActive()) return;
  waves->SetActive(false);
  hidden->SetActive(true);
  // The board may have been turned since the tile was laid, so the picture is righted first.
  StandUpright(*hidden);
  Tween::Scale(*hidden, 1, 0.25f).From(0.3f).With(Ease::OutBack);
}

void Game7Item::SetStruck() { water->SetColor(kStruck); }

}  // namespace game7
