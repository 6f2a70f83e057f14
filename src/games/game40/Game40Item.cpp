/*
 * Draws one cell of the board as a stamp, a price or the corner, and decides nothing about the
 * rules: verdicts and sums are handed in. Show comes first, since the other methods use the
 * picture and number it stores. ShowNumber makes a price's look from both the last verdict and the
 * preview, so these two can change in either order.
 */
#include "games/game40/Game40Item.h"

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game40 {

EXPOSE(Game40Item, stamp, price, corner, post, crossed, tick, icon, plate, numText, priceText, num,
       Show)

void Game40Item::Show(const Game40ItemModel& model) {
  HOTFIX(model);
  kind = model.kind;
  num = model.num;
  picture_ = model.picture;
  stamp->SetActive(kind == Game40ItemModel::Playing);
  price->SetActive(kind == Game40ItemModel::Price);
  corner->SetActive(kind == Game40ItemModel::Corner);
  numText->SetText(std::to_string(num));
  priceText->SetText(std::to_string(num));
  tick->SetActive(false);
  SetState(Stamp::Normal);
}

void Game40Item::SetPicture(bool isSelected) {
  icon->SetSprite(
      Game().GetSpriteByDefaultAB((isSelected ? "chosen" : "stamp") + std::to_string(picture_)));
}

void Game40Item::SetState(Stamp state) {
  const bool isSelected = state == Stamp::Selected;
  SetPicture(isSelected);
  numText->SetColor(isSelected ? ColorOf("#FFFFFF") : Styles::ColorOf("ink"));
  crossed->SetActive(state == Stamp::Wrong);
  // IsActive still tells the old state here, so the post shrinks into place only when the stamp
  // has just become selected.
  if (isSelected && !post->IsActive()) Tween::Scale(*post, 1, 0.14f).From(1.8f);
  post->SetActive(isSelected);
}

bool Game40Item::SetTargetRight(bool isRight, bool isTooMuch) {
  if (isRight == isRight_ && isTooMuch == isTooMuch_) return false;
  // Must be worked out before isRight_ is overwritten below.
  const bool isNew = isRight && !isRight_;
  isRight_ = isRight;
  isTooMuch_ = isTooMuch;
  Tween::Tint(*plate,
              isRight     ? Styles::ColorOf("rightText")
              : isTooMuch ? ColorOf("#FFFFFF")
                          : ColorOf("#A52F0C"),
              0.12f);
  ShowNumber();
  tick->SetActive(isRight);
  if (isNew) Tween::Scale(*tick, 1, 0.2f).From(0.f).With(Ease::OutBack);
  if (isTooMuch) Tween::Scale(*price, 1, 0.2f).From(1.15f).With(Ease::OutBack);
  return isNew;
}

void Game40Item::Preview(std::optional<int> sum) {
  sum_ = sum;
  ShowNumber();
}

void Game40Item::ShowNumber() {
  priceText->SetText(std::to_string(sum_.value_or(num)));
  // Asks whether there is a sum, not what it is: a sum of 0 is still a preview.
  if (sum_)
    priceText->SetColor(ColorOf(isTooMuch_ ? "#A52F0C" : "#FFE27A"));
  else
    priceText->SetColor(isTooMuch_ ? Styles::ColorOf("wrongText") : ColorOf("#FFFFFF"));
}

// Narrows the stamp to nothing, changes its look while it can't be seen, and widens it again. An
// active post stands for a selected stamp: it keeps its number and full opacity, the others fade.
Routine Game40Item::Flip(float delay) {
  constexpr float kHalf = 0.12f;
  co_await Tween::Scale(*stamp, Vec2{0, 1}, kHalf).Delay(delay);
  crossed->SetActive(false);
  icon->Host().SetOpacity(post->IsActive() ? 1 : 0.35f);
  numText->Host().SetActive(post->IsActive());
  co_await Tween::Scale(*stamp, Vec2{1, 1}, kHalf);
}

}  // namespace game40
