#pragma once
#include "game/kit/GameOf.h"
#include "games/game47/Game47CheckPointDataModel.h"
#include "games/game47/Game47Cook.h"
#include "games/game47/Game47FoodItem.h"
#include "games/game47/Game47MenuItem.h"
#include "games/game47/Game47PenItem.h"

namespace game47 {

// Cook what was ordered, in several pans at once, and take it out before it burns. With four pans
// and more the orders hang in another room.
class Game47Node : public GameOf<Game47CheckPointDataModel> {
  COMPONENT(Game47Node, SingleGameBase)
 public:
  Ref<SceneObject> things, plate, orders, rail, pens, foodSelParent;
  Ref<GamePiece> switchBtn;
  Ref<Text> switchTxt;
  Ref<Image> switchSign, switchLight;
  bool isKitchen = true;  // pans and shelf can be seen
  bool burns = true;      // not while a tutorial's finger shows how

  void OnStart() override;
  void OnFrame() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void PenClick(int index);
  void FireClick(int index);
  void AddFood2Pen(Game47FoodItem& food);
  void ShowView(bool isToKitchen, float seconds = 0.2f);
  Gesture Answer(bool right) override;

  const Game47Menus& Menus() const { return menus_; }
  Game47PenItem& Pen(int index) const { return *pens_.at(static_cast<size_t>(index)); }
  int SelectPenIndex() const { return selected_; }
  const std::vector<Ref<Game47PenItem>>& Pens() const { return pens_; }
  const std::vector<Ref<Game47FoodItem>>& Shelf() const { return shelf_; }
  bool HasViews() const { return mapSize_ > 3; }
  // One or two pans are larger, and so are their orders.
  float PanScale() const { return mapSize_ < 3 ? 1.2f : 1; }
  // The first pan that is so; below 0: none.
  int FindPen(Game47PenStatu statu) const;
  bool HasBurnt() const { return FindPen(Game47PenStatu::Failed) >= 0; }
  // For the tutorial: a dish that nobody has taken out, and what is lit: pans and orders.
  void Burn(int index);
  std::vector<Ref<Component>> Seen() const;

 private:
  void InitMenu();
  void InitPen();
  void InitFoodSelection();
  void Select(int index);
  void Beckon();
  void ChangeSelectPen();
  void CheckResult(int index);
  void HasChanged(int index);

  // The kitchen stays as the play began with it.
  int mapSize_ = 0, cookingTime_ = 0;
  Game47Menus menus_;
  std::vector<Ref<Game47PenItem>> pens_;
  std::vector<Ref<Game47MenuItem>> tickets_;
  std::vector<Ref<Game47FoodItem>> shelf_;
  Game47Cook cook_{*this};
  int selected_ = -1;  // the pan that the shelf fills
  double beckoned_ = 0;
};

}  // namespace game47
