#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A kitchen: foods go from the shelf into pans, and dishes out of them to whoever ordered them.
namespace game47 {

using Foods = std::vector<int>;  // their numbers, from 0 to 7
inline constexpr int kFoodKinds = 8;

// A row of "Game47PassConfig".
struct Game47RoundConfig : RoundRow {
  OBJECT(Game47RoundConfig, RoundRow)
  int RoundId = 0;
  int MapSize = 2;                         // pans, and as many orders
  int FoodCategory = 4;                    // kinds on the shelf
  std::vector<int> MenuIngredients{2, 2};  // the fewest and the most foods of an order
  int CookingTime = 5;                     // seconds

  int Least() const { return MenuIngredients.front(); }
  int Most() const { return MenuIngredients.size() > 1 ? MenuIngredients[1] : Least(); }
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// The shelf and the orders, of which no two ask for the same foods.
class Game47Menus {
 public:
  Game47Menus() = default;
  Game47Menus(const Game47RoundConfig& row, engine::Random& chance);

  const Foods& Shelf() const { return shelf_; }
  // A served order is empty until the next one comes.
  const std::vector<Foods>& Menus() const { return menus_; }
  // The order for just these foods, in whatever sequence; -1: nobody wants that.
  int CheckMenuDuplicate(Foods dish) const;
  void Serve(int menu) { menus_.at(static_cast<size_t>(menu)).clear(); }
  void RefreshMenu(int menu, engine::Random& chance);

 private:
  void Fill(Foods& menu, int size, engine::Random& chance) const;

  Foods shelf_;
  std::vector<Foods> menus_;
  int least_ = 0, most_ = 0;
};

enum class Game47PenStatu { Empty, Full, Cooking, Done, Success, Failed };

// A pan: it cooks by itself, and what isn't taken out in time burns.
class Game47Pen {
 public:
  static constexpr size_t kMost = 4;  // foods that fit
  static constexpr float kWindow = 3, kShown = 1;

  Game47PenStatu CurrentStatu() const { return statu_; }
  const Foods& Ids() const { return foods_; }
  bool IsOpen() const { return statu_ == Game47PenStatu::Empty || statu_ == Game47PenStatu::Full; }
  // How much of the present state is over, from 0 to 1.
  float Part() const { return whole_ > 0 ? 1 - left_ / whole_ : 0; }

  // False when it takes no more, or has that one.
  bool AddFood(int id);
  // Lights the fire below foods, or takes out a dish that is done.
  bool Fire(float cookingTime);
  void Clear();
  // Whether something has happened by itself: done, burnt, or empty again after the dish was seen.
  bool Step(float seconds);

 private:
  void Enter(Game47PenStatu statu, float seconds);

  Game47PenStatu statu_ = Game47PenStatu::Empty;
  Foods foods_;
  float left_ = 0, whole_ = 0;
};

}  // namespace game47
