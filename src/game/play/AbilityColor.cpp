/*
 * Colours its object once, at the start, by the ability of the game it lies in. The `part` picks a
 * flat colour, and three of the parts get a gradient on top.
 */
#include "game/play/AbilityColor.h"

#include "engine/draw/Image.h"
#include "game/kit/SingleGameBase.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"

EXPOSE(AbilityColor, part)

void AbilityColor::OnStart() {
  const auto* game = Host().GetAbove<SingleGameBase>();
  // Outside a game 0 is passed on, which `SingleGameManager` takes for the current game, if there
  // is one.
  const int id = game ? game->GameId() : 0;
  const Ability& ability = SingleGameManager::GetAbility(id);
  const auto color = [&]() -> engine::Color {
    switch (part) {
      case Part::Sign:
        return ability.sign;
      case Part::Head:
        return ability.Ground();
      case Part::Text:
        return ability.text;
      case Part::Board:
        return ability.boardTop;
      case Part::Foot:
        return ability.foot;
      case Part::Shadow:
        return ability.foot.WithAlpha(0.28f);
      case Part::Stage:
        return ability.stageTop;
      case Part::Far:
      case Part::Middle:
      case Part::Near:
        break;
    }
    // Far, Middle and Near become 0, 1 and 2, so they must stay neighbours in the enumeration, in
    // the order of `scene`.
    return ability.scene[static_cast<size_t>(part) - static_cast<size_t>(Part::Far)];
  };
  auto* graphic = Host().GetGraphic();
  if (!graphic) return;
  graphic->SetColor(color());
  auto* image = Get<Image>();
  // The parts with a gradient need an Image on the same object; a text will do for the others.
  if (part == Part::Head) image->SetGradient(ability.foot, 160);
  if (part == Part::Board) image->SetGradient(ability.boardBottom, 180);
  if (part == Part::Stage) image->SetGradient(ability.stageBottom, 180);
}
