/*
 * Shows a block and turns its picture by quarters. turns_ goes on counting past 3, so that a
 * fourth tap turns the picture on to 360 degrees and not back to 0.
 */
#include "games/game41/Game41ItemView.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game41 {

EXPOSE(Game41ItemView, groundImage, arcs, Show, ClickRotate)

void Game41ItemView::Show(const Game41ItemModel& model) {
  HOTFIX(model);
  const bool isStraight = model.ItemType == Game41ItemType::Straight;
  groundImage->SetSprite(Game().GetSpriteByDefaultAB((isStraight ? "straight" : "turn") +
                                                     std::to_string(model.ImageIndex)));
  turns_ = model.OriginalRotate;
  Turn(0);
  arcs->SetOpacity(0);
}

void Game41ItemView::Turn(float seconds) {
  const Vec3 angles{0, 0, -90 * static_cast<float>(turns_)};
  if (seconds > 0)
    Tween::Angles(groundImage->Host(), angles, seconds).With(Ease::OutQuad);
  else
    groundImage->Host().SetAngles(angles);
}

void Game41ItemView::ClickRotate() {
  HOTFIX();
  ++turns_;
  Turn(kRotateTime);
  Host().Parent()->SetLast();  // its corners pass over the neighbours
  Tween::Opacity(*arcs, 0, kRotateTime + 0.1f).From(1.f).With(Ease::InQuad);
  Tween::Angles(*arcs, {0, 0, -70}, kRotateTime + 0.1f).From(Vec3{}).With(Ease::OutQuad);
}

void Game41ItemView::TurnTo(int rotateNumber, float seconds) {
  // Quarters still to go, 0 to 3; the second remainder is needed because the first can be
  // negative. From 5 to 0 it is 3, so the block turns one back, to 4.
  const int further = ((rotateNumber - turns_) % 4 + 4) % 4;
  turns_ += further == 3 ? -1 : further;
  Turn(seconds);
}

}  // namespace game41
