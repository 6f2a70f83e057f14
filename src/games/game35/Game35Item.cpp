/*
 * Fills a card with its word and recolours it after a wrong choice; the flag that SetTried leaves
 * makes the node ignore further taps on it.
 */
#include "games/game35/Game35Item.h"

#include "game/kit/ColorOf.h"

namespace game35 {

EXPOSE(Game35Item, itemImage, itemText, IsWrong, isTried, SetTried, Init)

void Game35Item::Init(const std::string& text, float fontSize, bool isWrong) {
  HOTFIX(text, fontSize, isWrong);
  itemText->SetText(text);
  itemText->SetFontSize(fontSize);
  IsWrong = isWrong;
}

void Game35Item::SetTried() {
  isTried = true;
  itemImage->SetColor(ColorOf("#FFE9EC"));
  itemText->SetColor(ColorOf("#C9364A"));
}

}  // namespace game35
