/*
 * Holds the rules without any picture: which rounds are possible, which foods are ordered, and how
 * a pan goes from empty through cooking and done to served or burnt. Game47Menus keeps its orders
 * different from each other, so a dish fits one of them at most. A pan moves on by Fire and Clear
 * when it is tapped, and by Step when its time is up.
 */
#include "games/game47/Game47Rules.h"

#include <algorithm>

#include "game/kit/Draws.h"

namespace game47 {

EXPOSE(Game47RoundConfig, RoundId, MapSize, FoodCategory, MenuIngredients, CookingTime)

void Game47RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("MapSize", MapSize)("FoodCategory", FoodCategory);
  row("MenuIngredients", MenuIngredients)("CookingTime", CookingTime);
}

std::string Game47RoundConfig::Fault() const {
  if (MapSize < 1 || MapSize > 6) return "there is room for one to six pans";
  if (FoodCategory < 1 || FoodCategory > kFoodKinds) return "there are eight kinds of food";
  if (CookingTime < 1) return "nothing is done that fast";
  if (Least() < 1 || Most() < Least() || Most() > static_cast<int>(Game47Pen::kMost))
    return "no pan holds such an order";
  if (Most() >= FoodCategory) return "an order has to leave something on the shelf";
  int orders = 0;
  for (int size = Least(); size <= Most(); ++size) {
    int ways = 1;
    // Counts the choices of this size; the division leaves no remainder at any step. Two of four
    // foods give 4 / 1 = 4, then 4 * 3 / 2 = 6, which is enough for three pans but not for four.
    for (int i = 0; i < size; ++i) ways = ways * (FoodCategory - i) / (i + 1);
    orders += ways;
  }
  if (orders < 2 * MapSize) return "there are too few different orders";
  return {};
}

// ---- Orders

Game47Menus::Game47Menus(const Game47RoundConfig& row, engine::Random& chance)
    : shelf_(DrawNumbers(kFoodKinds, row.FoodCategory, chance)),
      menus_(static_cast<size_t>(row.MapSize)),
      least_(row.Least()),
      most_(row.Most()) {
  // At first there are only small ones and large ones.
  for (Foods& menu : menus_) Fill(menu, chance.Range(0, 2) ? most_ : least_, chance);
}

// Unlike at the start, sizes in between can come up: with 2 and 4, also 3.
void Game47Menus::RefreshMenu(int menu, engine::Random& chance) {
  Fill(menus_.at(static_cast<size_t>(menu)), chance.Range(least_, most_ + 1), chance);
}

void Game47Menus::Fill(Foods& menu, int size, engine::Random& chance) const {
  constexpr int kTries = 301;
  for (int i = 0; i < kTries; ++i) {
    Foods foods = Draw(shelf_, size, chance);
    // The place to be filled is empty by now, so the order just served may come again. A draw that
    // equals another order is thrown away, up to 301 times.
    if (CheckMenuDuplicate(foods) >= 0) continue;
    menu = std::move(foods);
    return;
  }
  // Every order of that size is taken.
  menu.clear();
}

// Sorts copies, so {5, 2} finds {2, 5} and the shown order keeps its sequence. An empty order
// matches nothing, not even an empty dish.
int Game47Menus::CheckMenuDuplicate(Foods dish) const {
  std::sort(dish.begin(), dish.end());
  for (size_t i = 0; i < menus_.size(); ++i) {
    Foods menu = menus_[i];
    std::sort(menu.begin(), menu.end());
    if (!menu.empty() && menu == dish) return static_cast<int>(i);
  }
  return -1;
}

// ---- A pan

bool Game47Pen::AddFood(int id) {
  const bool isThere = std::find(foods_.begin(), foods_.end(), id) != foods_.end();
  if (!IsOpen() || isThere || foods_.size() >= kMost) return false;
  foods_.push_back(id);
  // One food is enough for this state, which means that the pan can be lit, not that it has no
  // room left.
  statu_ = Game47PenStatu::Full;
  return true;
}

bool Game47Pen::Fire(float cookingTime) {
  if (statu_ == Game47PenStatu::Full)
    Enter(Game47PenStatu::Cooking, cookingTime);
  else if (statu_ == Game47PenStatu::Done)
    Enter(Game47PenStatu::Success, kShown);
  else
    return false;
  return true;
}

void Game47Pen::Clear() {
  foods_.clear();
  Enter(Game47PenStatu::Empty, 0);
}

// Zero seconds stand for a state without a clock: Step leaves it alone, and Part stays at 0.
void Game47Pen::Enter(Game47PenStatu statu, float seconds) {
  statu_ = statu;
  left_ = whole_ = seconds;
}

bool Game47Pen::Step(float seconds) {
  // One call makes one change at most, and time left over is dropped: a step of 0.5 s with 0.1 s
  // to go still gives the next state its full length.
  if (whole_ <= 0 || (left_ -= seconds) > 0) return false;
  switch (statu_) {
    case Game47PenStatu::Cooking:
      Enter(Game47PenStatu::Done, kWindow);
      return true;
    case Game47PenStatu::Done:
      Enter(Game47PenStatu::Failed, 0);
      return true;
    // Only a dish that was taken out gets here, as the other states have no clock.
    default:
      Clear();
      return true;
  }
}

}  // namespace game47
