// stand-in
#include "game/top/TopBaseOption.h"

#include "game/top/GameTop.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(TopBaseOption, gameTop, btnMenu, titleTxt, gameTimer)

void TopBaseOption::Init(GameTop*) {
  PointerListener::SetClick(
      btnMenu, this, [] { NodeManager::OpenFloatNode("GameMenuNode"); });
}
void TopBaseOption::RefreshTop(const GameTopTemplate*) {}
void TopBaseOption::SetTitle() {}
void TopBaseOption::RefreshTimer(float time) {
  gameTimer->SetText(std::to_string(std::max(static_cast<int>(time), 0)));
}
void TopBaseOption::DisableMenuButton(bool) {}
