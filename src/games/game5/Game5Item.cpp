/*
 * Opens and closes a blossom on its leaf. Show shrinks the petals to nothing, and SetFace
 * remembers the face and lets Look animate towards it, open for Right and Answer and closed for
 * the others.
 */
#include "games/game5/Game5Item.h"

namespace game5 {

EXPOSE(Game5Item, leaf, petals, isTarget, SetFace, Show)

void Game5Item::Show(const Game5ItemModel& model) {
  HOTFIX(model);
  isTarget = model.isTarget;
  for (const auto& ring : petals) ring->SetScale(0);
}

void Game5Item::SetFace(Face face, float delay) {
  HOTFIX(face, delay);
  shown_ = face;
  Look(face, delay);
}

void Game5Item::Look(Face face, float delay) {
  const bool isOpen = face == Face::Right || face == Face::Answer;
  constexpr float kApart = 0.05f;
  // The starts are staggered, so each petal turns for less than kTurning: four petals take off
  // 0.15, and the last one ends at delay + kTurning.
  const float seconds = kTurning - kApart * static_cast<float>(petals.size() - 1);
  // Tweens still running would pull the petals against the new ones.
  for (Tween& turning : turning_) turning.Stop();
  turning_.clear();
  for (size_t i = 0; i < petals.size(); ++i) {
    // The outer petals open first and close last.
    const size_t turn = isOpen ? i : petals.size() - 1 - i;
    const float wait = delay + kApart * static_cast<float>(turn);
    const Ease ease = isOpen ? Ease::OutBack : Ease::InQuad;
    turning_.push_back(Tween::Scale(*petals[i], isOpen ? 1 : 0, seconds).With(ease).Delay(wait));
    turning_.push_back(
        Tween::Angles(*petals[i], {0, 0, isOpen ? 0.f : -50.f}, seconds).Delay(wait));
  }
  // A missed blossom is paler; a wrong leaf lies under the water.
  if (isOpen) petals[0]->Parent()->SetOpacity(face == Face::Answer ? 0.6f : 1);
  const bool isSunk = face == Face::Wrong;
  Tween::Scale(leaf->Host(), isSunk ? 0.86f : 1, 0.2f).Delay(delay);
  Tween::Opacity(leaf->Host(), isSunk ? 0.45f : 1, 0.2f).Delay(delay);
}

}  // namespace game5
