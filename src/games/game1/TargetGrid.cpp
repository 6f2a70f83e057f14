/*
 * Dresses a station from its map cell and decides which engines it takes in. SetProperty fills in
 * the id, colour and number, then resets the tile to its normal state through RepState. IsHomeOf
 * reads that state and the id, while Welcome is only show and leaves both as they are.
 */
#include "games/game1/TargetGrid.h"

#include <array>

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game1 {

EXPOSE(TargetGrid, Pic, window, halo, OffSet, universal, Bg, chimney, Num, State, TargetID,
       RepState, IsHomeOf, Welcome, SetProperty)

Color ColorOf(int number) {
  constexpr std::array kColors{"#FF5D4F", "#FFC23D", "#3C8DFF", "#16BFA0", "#9BD62E", "#3F3B5E"};
  // Numbers count from 1, so 1 gives the first entry and 6 the last; 0 or 7 gives a default Color.
  if (number < 1 || number > static_cast<int>(kColors.size())) return {};
  return ::ColorOf(kColors[static_cast<size_t>(number - 1)]);
}

void TargetGrid::SetProperty(const Game1Cell& cell) {
  HOTFIX(cell);
  TargetID = cell.TargetID;
  const std::string number = std::to_string(cell.Color());
  // Shown only with a direction and an id that doubles the number, as "3-3" for colour 3.
  OffSet->SetActive(cell.forward != FORWARD::NONE && TargetID == number + "-" + number);
  Pic->SetColor(ColorOf(cell.Color()));
  Num->SetText(number);
  Bg->SetActive(AchromatopsiaManger::IsAchromatopsia());
  RepState(STATETYPE::NORMAL);
}

void TargetGrid::RepState(STATETYPE state) {
  HOTFIX(state);
  State = state;
  Pic->SetActive(state == STATETYPE::NORMAL);
  universal->SetActive(state == STATETYPE::UNIVERSAL);
}

bool TargetGrid::IsHomeOf(const std::string& targetId) const {
  return State == STATETYPE::UNIVERSAL || TargetID == targetId;
}

void TargetGrid::Welcome() {
  HOTFIX();
  constexpr Color kLight{1, 0.88f, 0.3f, 1};
  Tween::Tint(*window, Color{}, 0.4f).From(kLight).Delay(0.8f);
  SceneObject& puff = Host().GetAbove<SingleGameBase>()->Make("Game1Puff", chimney.Get());
  Tween::Scale(puff, 1.1f, 0.8f).From(0.2f).With(Ease::OutQuad);
  Tween::Position(puff, {14, 70}, 0.8f).With(Ease::OutQuad);
  const Ref<SceneObject> gone = &puff;
  // The fade starts at 0.4 s and lasts 0.4 s, so the puff is destroyed just as its growth and rise
  // end at 0.8 s.
  Tween::Opacity(puff, 0, 0.4f).Delay(0.4f).Then(Bind(&puff, [gone] { gone->Destroy(); }));
}

}  // namespace game1
