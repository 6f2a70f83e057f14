/*
 * Draws one cell of the board in one of four guises, which Show picks by the model's type. A
 * number put into a blank arrives later through ChangeNumber, and a result's colours through
 * RightAnswer, which the node repeats after each number.
 */
#include "games/game44/Game44ItemView.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/Shake.h"
#include "game/kit/SingleGameBase.h"

namespace game44 {

EXPOSE(Game44ItemView, txtNumber, rowSign, columnSign, button, label, slot, chosen, heart, stitches,
       SetSelectState, ChangeNumber, RightAnswer, Show)

void Game44ItemView::Show(const Game44ItemModel& model) {
  HOTFIX(model);
  using Type = Game44ItemNumberType;
  const bool isBlank = model.NumType == Type::BlankNumber,
             isResult = model.NumType == Type::ResultNumber;
  SetEnabled(isBlank);
  slot->SetActive(isBlank);
  label->Host().SetActive(isResult);
  button->Host().SetActive(model.NumType == Type::FixedNumber);
  heart->SetActive(model.NumType == Type::NotNumber);
  chosen->SetActive(false);
  stitches->SetActive(false);
  for (const auto& [text, sign] :
       {std::pair(&*rowSign, &model.rowSign), {&*columnSign, &model.columnSign}})
    text->SetText(*sign);
  // The solution of a blank must not reach the text; ChangeNumber fills it in later.
  if (isBlank || model.NumType == Type::NotNumber) return;
  txtNumber->SetText(std::to_string(model.Number));
  if (isResult) txtNumber->SetFontSize(model.Number < 100 ? 70 : 58);
  if (isResult) txtNumber->SetColor(ColorOf("#6B3F0A"));
}

void Game44ItemView::SetSelectState(bool isSelected) {
  HOTFIX(isSelected);
  chosen->SetActive(isSelected);
  if (isSelected) Tween::Scale(*chosen, 1, 0.15f).From(0.8f).With(Ease::OutBack);
}

void Game44ItemView::Beckon() {
  // Show leaves the slot active on blanks alone, so this can be called on the whole board.
  if (slot->IsActive()) Tween::Scale(*slot, 1.14f, 0.12f).From(1.f).PingPong(2);
}

void Game44ItemView::ChangeNumber(int number) {
  HOTFIX(number);
  constexpr float kDropping = 0.16f, kSewing = 0.1f;
  txtNumber->SetText(std::to_string(number));
  button->SetSprite(Game().GetSpriteByDefaultAB("gold"));
  button->Host().SetActive(true);
  Tween::Scale(*face, 1, kDropping).From(1.4f).With(Ease::InQuad);
  stitches->SetActive(true);
  // The first stitch starts when the button has landed, at 0.16 seconds, the next at 0.26. They
  // fade from 0.66 on, so their opacity has to be set back to 1 for the next number.
  float delay = kDropping;
  for (SceneObject* stitch : stitches->Children()) {
    stitch->SetOpacity(1);
    Tween::Scale(*stitch, {1, 1}, kSewing).From(Vec2{0, 1}).Delay(delay);
    Tween::Opacity(*stitch, 0, 0.3f).Delay(kDropping + 0.5f);
    delay += kSewing;
  }
}

void Game44ItemView::RightAnswer(bool isRight, bool isWrong) {
  HOTFIX(isRight, isWrong);
  label->SetSprite(Game().GetSpriteByDefaultAB(isRight ? "right" : isWrong ? "wrong" : "label"));
  txtNumber->SetColor(ColorOf(isRight ? "#FFFFFF" : isWrong ? "#C4263A" : "#6B3F0A"));
  // Judge calls this after every number, so the label bounces only when its line has just become
  // true.
  if (isRight == std::exchange(isRight_, isRight)) return;
  if (isRight) Tween::Scale(*face, 1, 0.25f).From(1.2f).With(Ease::OutBack);
}

void Game44ItemView::Shake() { ::Shake(*face, {}, 14, 0.3f); }

}  // namespace game44
