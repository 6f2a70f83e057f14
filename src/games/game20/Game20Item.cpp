/*
 * Draws one cell as ground, hole and digit, and animates it. `Show` sets the field and the digit
 * and hides the text, which `NumFadeOut` brings in later. The other setters store a flag or the
 * digit and let `Refresh` derive the colours from the whole state, so that a clash, a match and a
 * given digit don't overwrite each other.
 */
#include "games/game20/Game20Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game20 {

EXPOSE(Game20Item, ground, furrows, hole, numTxt, isInnate, chengeTime, Num, SetNum,
       ChangeItemStatu, ChangeClashStatu, SetSameNumStatu, Show)

namespace {

struct FieldLook {
  const char *ground, *furrow, *hole, *pattern;
};
constexpr FieldLook kFields[]{
    {"#FFD35C", "#F2B930", "#C07A00", "field0"}, {"#8FDB74", "#70C556", "#2F8F35", "field1"},
    {"#D9AE84", "#C6966A", "#7A4A22", "field2"}, {"#C0ACFF", "#A78EF7", "#6B48D6", "field3"},
    {"#74D6E4", "#4FC0D2", "#0F7F95", "field0"}, {"#F3E3A8", "#DDC679", "#94742A", "field1"},
    {"#FFB6DC", "#F596C8", "#B83A86", "field2"}};

}  // namespace

void Game20Item::Show(const Game20ItemModel& model) {
  HOTFIX(model);
  field_ = model.field;
  num_ = model.num;
  isInnate = num_ > 0;
  const FieldLook& look = kFields[field_];
  ground->SetColor(ColorOf(look.ground));
  furrows->SetSprite(Game().GetSpriteByDefaultAB(look.pattern));
  furrows->SetColor(ColorOf(look.furrow).WithAlpha(isInnate ? 0.42f : 0.8f));
  numTxt->Host().SetOpacity(0);
  Refresh();
}

void Game20Item::Refresh() {
  const engine::Color dark = ColorOf(kFields[field_].hole), white{1, 1, 1, 1};
  numTxt->SetText(num_ ? std::to_string(num_) : "");
  // A given cell keeps its dark digit even when it clashes. Its hole is invisible until the digit
  // is looked for, then it turns white.
  if (isInnate) {
    numTxt->SetColor(ColorOf("#14101C"));
    hole->SetColor(white.WithAlpha(isSame_ ? 1 : 0));
    hole->SetBorder(0, white);
    return;
  }
  // A clash is the other way round: red on white, so that no field's colour hides it.
  const engine::Color wrong = ColorOf("#D6243A");
  numTxt->SetColor(isClashing_ ? wrong : white);
  hole->SetColor(isClashing_ ? white : dark.WithAlpha(num_ ? 1 : 0.36f));
  hole->SetBorder(isSame_ || isClashing_ ? 9 : 0, isClashing_ ? wrong : white);
}

void Game20Item::SetNum(int num) {
  HOTFIX(num);
  num_ = num;
  Refresh();
  // An emptied cell has no text to pop, so 0 skips the tween.
  if (num) Tween::Scale(numTxt->Host(), 1, 0.15f).From(0.5f).With(Ease::OutBack);
}

void Game20Item::ChangeItemStatu(bool isGiven) {
  isInnate = isGiven;
  Refresh();
}

void Game20Item::ChangeClashStatu(bool isClashing) {
  // `std::exchange` stores the new flag and returns the old one. Without the early return, each
  // check of the board would shake a digit that already clashed.
  if (std::exchange(isClashing_, isClashing) == isClashing) return;
  Refresh();
  if (isClashing)
    Tween::Angles(numTxt->Host(), {0, 0, 12}, 0.06f)
        .From(Vec3{0, 0, -12})
        .PingPong(3)
        .Then(Tween::Angles(numTxt->Host(), {}, 0.06f));
}

void Game20Item::SetSameNumStatu(bool isSame) {
  if (std::exchange(isSame_, isSame) != isSame) Refresh();
}

void Game20Item::NumFadeOut(float delay) {
  Tween::Opacity(numTxt->Host(), 1, 0.2f).From(0.f).Delay(delay);
}

void Game20Item::ShowAnswer(int num) {
  // Both marks go before `SetNum` refreshes, so the answer is drawn without red.
  isClashing_ = isSame_ = false;
  SetNum(num);
  Tween::Opacity(numTxt->Host(), 0.75f, 0.15f).From(0.f);
}

void Game20Item::Wave(float delay) {
  Tween::Scale(hole->Host(), 1.12f, 0.12f).Delay(delay).PingPong(1);
  Tween::Scale(numTxt->Host(), 1.25f, 0.12f).Delay(delay).PingPong(1);
}

}  // namespace game20
