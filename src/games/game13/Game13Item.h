#pragma once
#include "game/kit/GamePiece.h"
#include "games/game13/Game13Rules.h"

namespace game13 {

// A card with goods and what they cost. A taken one turns over, and the goods drop into a basket.
class Game13Item : public GamePiece {
  COMPONENT(Game13Item, GamePiece)
 public:
  Ref<SceneObject> normalItem, filpItem, invalidTip, label;
  Ref<Image> iconBg, icon, drop;
  Ref<Text> numTxt, discountValueTxt;
  int num = 0;  // as in `Game13ItemModel`
  int discount = 0;
  bool IsForSale() const { return Game13ItemModel{num}.IsForSale(); }

  void Show(const Game13ItemModel& model);
  // Turns up from its edge.
  void Open();
  Routine Right();
  // The price less the discount, in place of both.
  void ShowCost();
};

}  // namespace game13
