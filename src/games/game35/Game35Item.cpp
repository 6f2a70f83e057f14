#include "games/game35/Game35Item.h"

namespace game35 {

EXPOSE(Game35Item, itemImage, itemText, IsWrong, isTried, SetTried)

void Game35Item::Init(const std::string& text, float fontSize, bool isWrong) {
  HOTFIX(text, fontSize, isWrong);
  itemText->SetText(text);
  itemText->SetFontSize(fontSize);
  IsWrong = isWrong;
}

void Game35Item::SetTried() {
  isTried = true;
  itemImage->SetColor({1, 0xE9 / 255.f, 0xEC / 255.f, 1});
  itemText->SetColor({0xC9 / 255.f, 0x36 / 255.f, 0x4A / 255.f, 1});
}

}  // namespace game35
