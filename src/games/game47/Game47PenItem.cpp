/*
 * Shows what the pan's rules say and decides nothing itself. SetPenByStatus sets all that depends
 * on the state alone, so whoever changes the pan has to call it afterwards; OnFrame draws what
 * moves with time, which is the bar, the scorching and the smoke. AddFood and Serve only move
 * pictures, and the caller changes the rules beforehand.
 */
#include "games/game47/Game47PenItem.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"
#include "games/game47/Game47FoodItem.h"

namespace game47 {

EXPOSE(Game47PenItem, penBody, btnFire, chosen, ready, penClosed, foods, penFailed, smoke,
       timeImage, fireFace, sign, fireTxt, menu, SetPenByStatus, AddFood, Serve)

namespace {

// The opacity is the button's: it is faint in the states in which a tap on it does nothing.
struct Look {
  const char *text, *sign, *face, *ink, *bar;
  float opacity;
};
// By the states of a pan.
constexpr Look kLooks[] = {
    {"game47.light", "fire", "#FFFFFF", "#AE1C54", "#FFD25E", 0.45f},
    {"game47.light", "fire", "#FFFFFF", "#AE1C54", "#FFD25E", 1},
    {"game47.cooking", "fire", "#FFFFFF", "#AE1C54", "#FFD25E", 0.45f},
    {"game47.serve", "serve", "#12965A", "#FFFFFF", "#3FE08F", 1},
    {"game47.serve", "serve", "#12965A", "#FFFFFF", "#3FE08F", 0.45f},
    {"game47.empty", "empty", "#342A52", "#FFFFFF", "#F44D5E", 1},
};

}  // namespace

void Game47PenItem::SetPenByStatus(bool isSelected) {
  HOTFIX(isSelected);
  const Game47PenStatu statu = pen.CurrentStatu();
  // The state is the index, so the table needs a row for each state in the order of the enum.
  const Look& look = kLooks[static_cast<size_t>(statu)];
  fireTxt->SetTextId(look.text);
  fireTxt->SetColor(ColorOf(look.ink));
  sign->SetSprite(btnFire->Game().GetSpriteByDefaultAB(look.sign));
  sign->SetColor(ColorOf(look.ink));
  fireFace->SetColor(ColorOf(look.face));
  btnFire->Host().SetOpacity(look.opacity);
  timeImage->SetColor(ColorOf(look.bar));
  chosen->SetActive(isSelected);
  ready->SetActive(statu == Game47PenStatu::Done);
  penClosed->SetActive(statu == Game47PenStatu::Empty && !isSelected);
  // The pictures go only when the pan has lost its foods, so a served dish can finish its flight
  // first.
  if (pen.Ids().empty()) foods->DestroyChildren();
}

// The first two lie on a diagonal.
void Game47PenItem::AddFood(int id) {
  HOTFIX(id);
  constexpr Vec2 kSlots[] = {{-46, 44}, {46, -44}, {46, 44}, {-46, -44}};
  // The food has to be in the pen already: the first one makes the size 1 and takes slot 0. There
  // are as many slots as a pen holds foods.
  const Vec2 slot = kSlots[pen.Ids().size() - 1];
  SceneObject& food = ShowFood(*foods, id, slot, 0.92f).Host();
  food.SetAngle(btnFire->Game().Chance().Range(-39.f, 40.f));
  Tween::Position(food, slot, 0.18f).From(slot + Vec2{0, -160}).With(Ease::OutQuad);
}

// The foods rest for 0.18 s, fly for 0.28 s and fade over the last 0.08 s, from 0.38 to 0.46 s.
// That has to stay below Game47Pen::kShown, after which the pan is cleared.
void Game47PenItem::Serve(Vec2 world) {
  HOTFIX(world);
  constexpr float kSeen = 0.18f, kFlies = 0.28f, kFades = 0.08f;
  const Vec2 to = foods->ToLocal(world);
  for (SceneObject* food : foods->Children()) {
    Tween::Position(*food, to, kFlies).With(Ease::InQuad).Delay(kSeen);
    Tween::Scale(*food, food->Scale() * 0.7f, kFlies).Delay(kSeen);
    Tween::Opacity(*food, 0, kFades).Delay(kSeen + kFlies - kFades);
  }
}

void Game47PenItem::OnFrame() {
  const Game47PenStatu statu = pen.CurrentStatu();
  const bool isBurning = statu == Game47PenStatu::Done, isBurnt = statu == Game47PenStatu::Failed;
  const bool isCooking = statu == Game47PenStatu::Cooking;
  // The bar fills while the dish cooks and runs down while it waits. One second into the window of
  // 3 s it stands at 2/3, and the burnt look has an opacity of 0.5 / 3, about 0.17.
  timeImage->SetFillAmount(isCooking ? pen.Part() : isBurning ? 1 - pen.Part() : isBurnt ? 1 : 0);
  penFailed->SetOpacity(isBurnt ? 0.8f : isBurning ? 0.5f * pen.Part() : 0);
  if (isCooking || isBurning || isBurnt) Puff(!isCooking);
}

// Called in every frame with something on the fire, but it lets a new puff rise only after a
// random pause of 0.25 to 0.6 s. A puff fades in for 0.6 s and out for 0.8 s, as long as it rises,
// and then removes itself.
void Game47PenItem::Puff(bool isBurning) {
  if (Clock::Time() < nextPuff_) return;
  Random& chance = btnFire->Game().Chance();
  nextPuff_ = Clock::Time() + chance.Range(0.25f, 0.6f);
  SceneObject& puff = btnFire->Game().Make("Game47Smoke", smoke.Get());
  const Vec2 from{chance.Range(-70.f, 70.f), chance.Range(0.f, 60.f)};
  if (isBurning) puff.Get<Image>()->SetColor(ColorOf("#2A2140"));
  Tween::Position(puff, from + Vec2{chance.Range(-30.f, 30.f), 120}, 1.4f).From(from);
  Tween::Scale(puff, chance.Range(0.8f, 1.3f), 1.4f).From(0.4f);
  Tween::Opacity(puff, chance.Range(0.35f, 0.6f), 0.6f)
      .From(0.f)
      .Then(Tween::Opacity(puff, 0, 0.8f))
      .Then(Bind(&puff, [&puff] { puff.Destroy(); }));
}

}  // namespace game47
