/*
 * Shows a card's two lines and keeps its touch state. Take decides whether a touch counts, and
 * Mark then records the outcome, found or wrong for kWrong seconds, which Take and IsOpen go by.
 */
#include "games/game33/Game33Item.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game33 {

EXPOSE(Game33Item, upText, DownText, itemImage, IsWrong, Show)

namespace {

constexpr float kWrong = 1;

}  // namespace

void Game33Item::Show(const Game33ItemModel& model) {
  HOTFIX(model);
  IsWrong = model.up == model.down;
  const bool isEnglish = MultilingualManager::GetLanguageType() == LanguageType::English;
  for (const auto& [text, id] : {std::pair{&*upText, &model.up}, {&*DownText, &model.down}}) {
    text->SetFontSize(isEnglish ? 78.f : 94.f);
    text->SetText(Game().GetLanguage(*id));
  }
}

bool Game33Item::Take() {
  if (state_ != State::Open) return false;
  if (Clock::Time() >= wrongUntil_) return true;
  // Reached only within the red second: for a card wrong at 10.0, a touch at 10.5 closes it, while
  // a first one at 11.0 counts again.
  state_ = State::Closed;
  Tween::Opacity(*face, 0.6f, 0.15f);
  return false;
}

void Game33Item::Mark(bool isRight) {
  itemImage->SetColor(ColorOf(isRight ? "#D3F5E2" : "#FFE3E6"));
  if (isRight) {
    state_ = State::Found;
    return;
  }
  wrongUntil_ = Clock::Time() + kWrong;
  Tween::Tint(*itemImage, ColorOf("#FFFAF2"), 0.15f).Delay(kWrong - 0.15f);
}

}  // namespace game33
