/*
 * Holds the choice between the two tools and shows it with a slider and colours. Taps and
 * LoadRound both go through Choose, and strokes read the result from CurOptionState.
 */
#include "games/game4/Game4Bottom.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game4 {

EXPOSE(Game4Bottom, Select, Disabled, slider)

void Game4Bottom::OnStart() {
  for (const auto& [piece, state] :
       {std::pair{&*Select, OPTIONSTATE::SELECT}, {&*Disabled, OPTIONSTATE::DISABLE}})
    piece->onTap = [this, state = state](GamePiece& tapped) {
      if (CurOptionState == state) return;
      tapped.Game().PlayTempSound("GameExitScene");
      Choose(state, 0.15f);
    };
}

void Game4Bottom::LoadRound() {
  // No seconds, so the slider is in place before ShowOption fades the switch in.
  Choose(OPTIONSTATE::SELECT, 0);
  Host().SetOpacity(0);
}

void Game4Bottom::ShowOption(bool isShown) { Tween::Opacity(Host(), isShown ? 1 : 0, 0.2f); }

void Game4Bottom::Choose(OPTIONSTATE state, float seconds) {
  // The state changes at once, ahead of the slider, so a stroke begun during the slide already
  // uses the new tool.
  CurOptionState = state;
  const GamePiece& chosen = state == OPTIONSTATE::SELECT ? *Select : *Disabled;
  Tween::Position(*slider, chosen.Host().Position(), seconds).With(Ease::OutQuad);
  for (GamePiece* piece : {&*Select, &*Disabled}) {
    const engine::Color color = ::ColorOf(piece == &chosen ? "#FFFFFF" : "#656B8F");
    for (Graphic* part : piece->Host().GetAllBelow<Graphic>()) part->SetColor(color);
  }
}

}  // namespace game4
