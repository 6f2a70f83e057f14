/*
 * Shows one item for sale and animates it. Show fills in both sides and has to come first;
 * ShowCost then puts num in place of the price, and Right turns the card over and lets the picture
 * drop. Open and Right both work on the width of face, which is zero when the card is seen from
 * its edge.
 */
#include "games/game13/Game13Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game13 {

EXPOSE(Game13Item, normalItem, filpItem, invalidTip, iconBg, icon, drop, numTxt, discountValueTxt,
       label, num, discount, Show, Right, ShowCost)

namespace {

struct Goods {
  const char *picture, *ground;
};
constexpr Goods kAll[] = {{"apple", "#FFE0DC"},    {"pear", "#EAF6C9"},  {"banana", "#FFF1C2"},
                          {"grape", "#E9DEFF"},    {"melon", "#D8F5E3"}, {"berry", "#FFDDE4"},
                          {"carrot", "#FFE6CF"},   {"lemon", "#E3EEFF"}, {"cherry", "#DDF3F0"},
                          {"aubergine", "#F1E3FF"}};
// Show takes a row by model.sprite, so the table must have one for each number below kGoods.
static_assert(std::size(kAll) == kGoods);
constexpr float kHalfTurn = 0.09f;

}  // namespace

void Game13Item::Show(const Game13ItemModel& model) {
  HOTFIX(model);
  num = model.num;
  discount = model.discount;
  // A num of zero hides the item, yet the rest is still filled in, so sprite has to be a valid
  // index even then.
  Host().SetActive(num != 0);
  const bool isSoldOut = num == Game13ItemModel::kSoldOut;
  normalItem->SetActive(!isSoldOut);
  invalidTip->SetActive(isSoldOut);
  filpItem->SetActive(false);

  const Goods& goods = kAll[model.sprite];
  iconBg->SetColor(ColorOf(goods.ground));
  for (const auto& picture : {icon, drop})
    picture->SetSprite(Game().GetSpriteByDefaultAB(goods.picture));
  // The full price stands here until ShowCost: with a price of 10 and a num of 8, 10 becomes 8.
  numTxt->SetText("￥" + std::to_string(model.price));
  discountValueTxt->SetText("−" + std::to_string(discount) + "%");
  label->SetActive(discount > 0);
  constexpr float kAside = 46;  // of the label
  icon->Host().SetOffset({discount > 0 ? kAside : 0, icon->Host().Offset().y});
}

void Game13Item::ShowCost() {
  HOTFIX();
  // Without a discount there is no label to take away, and the icon is in the middle already.
  if (!IsForSale() || !discount) return;
  numTxt->SetText("￥" + std::to_string(num));
  Tween::Scale(numTxt->Host(), 1, 0.25f).From(1.5f).With(Ease::OutBack);
  Tween::Opacity(*label, 0, 0.12f);
  Tween::Offset(icon->Host(), {0, icon->Host().Offset().y}, 0.25f);
}

void Game13Item::Open() {
  Tween::Scale(*face, 1, 3 * kHalfTurn).From(Vec2{0, 1}).With(Ease::OutBack);
}

Routine Game13Item::Right() {
  HOTFIX_ROUTINE();
  co_await Tween::Scale(*face, Vec2{0, 1}, kHalfTurn);
  // The sides change while the card has no width, so nobody sees the swap.
  normalItem->SetActive(false);
  filpItem->SetActive(true);
  foot->SetActive(false);
  // Not awaited, as the drop below takes 0.2 seconds and outlasts these 0.09.
  Tween::Scale(*face, 1, kHalfTurn);
  co_await Tween::Position(drop->Host(), {0, -16}, 0.2f).From(Vec2{0, 92}).With(Ease::InQuad);
  drop->SetActive(false);
}

}  // namespace game13
