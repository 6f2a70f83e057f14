/*
 * Builds the picture of a map cell and turns it to the cell's direction. BaseGrid::Show makes a
 * piece by the cell's type and keeps hold of a disc or a station, so that the game can reach it
 * later. Tracks and discs share ShowTrack, which needs a SingleGameBase above the track to find
 * the sprite. A disc gets its tracks through SetProperty and is turned afterwards through
 * SetForward.
 */
#include "games/game1/BaseGrid.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"
#include "games/game1/TargetGrid.h"

namespace game1 {

EXPOSE(BaseGrid, disc, station, Show)
EXPOSE(SwitchGrid, Pic, rest, SetForward, SetProperty)

namespace {

// Degrees count counter-clockwise from a picture that stands upright or joins the left side to the
// top. A quarter turn takes left to down and top to left, so LU becomes LD at 90.
float AngleOf(FORWARD track) {
  switch (track) {
    case FORWARD::H:
    case FORWARD::LD:
    case FORWARD::LEFT:
      return 90;
    case FORWARD::RU:
    case FORWARD::RIGHT:
      return -90;
    case FORWARD::RD:
    case FORWARD::DOWN:
      return 180;
    default:
      return 0;
  }
}

}  // namespace

void ShowTrack(SceneObject& track, const std::string& sprite, FORWARD shape) {
  const bool isStraight = shape == FORWARD::H || shape == FORWARD::V;
  auto* game = track.GetAbove<SingleGameBase>();
  track.Get<Image>()->SetSprite(
      game->GetSpriteByDefaultAB(sprite + (isStraight ? "_V" : "_Curved")));
  track.SetAngle(AngleOf(shape));
}

void BaseGrid::Show(const Game1Cell& cell) {
  HOTFIX(cell);
  switch (cell.Type) {
    case ITEMTYPE::STARTPOINT:
      Game().Make("StartGrid", &Host()).Find("exit")->SetAngle(AngleOf(cell.forward));
      break;
    case ITEMTYPE::TRACK:
      ShowTrack(Game().Make("TrackGrid", &Host()), "sprite", cell.forward);
      break;
    case ITEMTYPE::SWITCH:
      disc = Game().Make("SwitchGrid", &Host()).Get<SwitchGrid>();
      disc->SetProperty(cell);
      break;
    case ITEMTYPE::TARGET:
      station = Game().Make("TargetGrid", &Host()).Get<TargetGrid>();
      station->SetProperty(cell);
      break;
    case ITEMTYPE::ENV: {
      if (cell.forward == FORWARD::NONE) break;
      SceneObject& picture = Game().Make("EnvGrid", &Host());
      picture.Get<Image>()->SetSprite(Game().GetSpriteByDefaultAB(cell.TargetID));
      picture.Get<Image>()->SetNativeSize();
      // Its lower left corner stands on the cell.
      picture.SetPosition((picture.Size() - Host().Size()) / 2);
      picture.SetAngle(AngleOf(cell.forward));
      break;
    }
    case ITEMTYPE::NONE:
      break;
  }
}

void SwitchGrid::SetProperty(const Game1Cell& cell) {
  HOTFIX(cell);
  for (size_t i = 0; i < rest.size(); ++i) {
    const bool isUsed = i < cell.SwitchStateArray.size();
    rest[i]->SetActive(isUsed);
    if (isUsed) ShowTrack(rest[i]->Host(), "way", cell.SwitchStateArray[i]);
  }
  ShowTrack(Pic->Host(), "way", cell.forward);
  forward_ = cell.forward;
}

void SwitchGrid::SetForward(FORWARD track) {
  HOTFIX(track);
  // A disc with a single track is turned to where it lies already, and must not swing.
  if (track == forward_) return;
  forward_ = track;
  ShowTrack(Pic->Host(), "way", track);
  const float angle = AngleOf(track);
  // The new picture is set by now and swings in over its last 80 degrees: for H from 10 to 90.
  Tween::Angles(Pic->Host(), {0, 0, angle}, 0.1f).From(Vec3{0, 0, angle - 80}).With(Ease::OutQuad);
}

}  // namespace game1
