/*
 * Draws the cells of the board and the pieces that are dragged onto them. Item::Show builds a
 * piece from its model: each cell gets a print, a shadow and a tile at the same place. The tiles
 * then change colour, turn their leaf or gleam on their own, and SetNormal turns a whole piece
 * white again.
 */
#include "games/game15/Item.h"

#include <array>

#include "engine/motion/Tween.h"
#include "game/SingleGameBase.h"

namespace game15 {

EXPOSE(CheakerGrid, hollow, light)
EXPOSE(ItemGrid, foot, body, leaf, gleam, SetState)
EXPOSE(Item, tiles, SetNormal)

namespace {

constexpr float kCell = 132;

struct Glaze {
  const char *body, *foot;
};
constexpr Glaze kWhite{"#FFFFFF", "#DDA04C"};
constexpr std::array kGlazes{Glaze{"#FF6B57", "#BF3B22"}, Glaze{"#22BFAE", "#0B7F76"},
                             Glaze{"#8467FF", "#4E34C4"}, Glaze{"#4388FF", "#1B56BC"},
                             Glaze{"#F2578F", "#AE1C54"}, Glaze{"#58B83A", "#33771B"},
                             Glaze{"#2CB1E6", "#0E74A3"}, Glaze{"#C25BDD", "#842BA0"}};

engine::Color Parsed(const char* text, float alpha = 1) {
  engine::Color color;
  engine::Color::Parse(text, color);
  return color.WithAlpha(alpha);
}

// Centres the piece on its parent: y is the column, x the row, and higher rows get a smaller
// height. In a piece of 2 rows and 3 columns, cell (0, 0) lies at (-132, 66).
Vec2 Place(Dim cell, Dim size) {
  return {(static_cast<float>(cell.y) - static_cast<float>(size.y - 1) / 2) * kCell,
          (static_cast<float>(size.x - 1) / 2 - static_cast<float>(cell.x)) * kCell};
}

}  // namespace

void CheakerGrid::Show(const GridInfo& grid) {
  hollow->SetActive(grid.IsActive);
  light->SetActive(false);
}

void ItemGrid::SetState(int groupID) {
  const bool isWhite = groupID < 0;
  // Groups beyond the eighth colour start over, so 9 looks like 1; a negative group never reaches
  // the modulo.
  const Glaze& glaze = isWhite ? kWhite : kGlazes[static_cast<size_t>(groupID) % kGlazes.size()];
  Tween::Tint(*body, Parsed(glaze.body), 0.12f);
  Tween::Tint(*foot, Parsed(glaze.foot), 0.12f);
  Tween::Tint(*leaf, isWhite ? Parsed("#FFC468", 0.62f) : Parsed("#FFFFFF", 0.24f), 0.12f);
}

// Turns every other leaf a quarter, like the fields of a chessboard: (0, 0) stays, (0, 1) turns.
void ItemGrid::Turn(Dim dim) { leaf->Host().SetAngle((dim.x + dim.y) % 2 ? 90 : 0); }

void ItemGrid::Shine(float delay) {
  Tween::Opacity(gleam->Host(), 0.6f, 0.1f)
      .Delay(delay)
      .Then(Tween::Opacity(gleam->Host(), 0, 0.16f));
}

void Item::Show(const ItemModel& item) {
  model = item;
  Host().SetSize(
      {static_cast<float>(item.size.y) * kCell, static_cast<float>(item.size.x) * kCell});
  for (const Dim cell : item.cells) {
    const Vec2 place = Place(cell, item.size);
    Game().Make("ItemPrint", print.Get()).SetPosition(place);
    Game().Make("ItemShadow", shadow.Get()).SetPosition(place);
    SceneObject& tile = Game().Make("ItemGrid", tiles.Get());
    tile.SetPosition(place);
    // Adding the home makes the pattern run on across pieces: cell (0, 0) of a piece at home (1,
    // 2) sums to 3 and turns, though by itself it would not.
    tile.Get<ItemGrid>()->Turn(cell + item.home);
  }
}

void Item::SetNormal() {
  for (ItemGrid* grid : Grids()) grid->SetState(-1);
}

}  // namespace game15
