/*
 * Loads a blanket, shows its pieces on the table and ends the round when they fill it. Each drop,
 * and help as well, goes through Drop, which updates the basket, asks the table's checker and,
 * when the blanket is whole, wakes the cat and reports the success.
 */
#include "games/game54/Game54Node.h"

#include "engine/motion/Tween.h"

namespace game54 {

EXPOSE(Game54CheckPointDataModel)
EXPOSE(Game54Node, table, head, asleep, awake, basket, HelpResponse, Drop)

namespace {

using engine::Color;

constexpr int kPiecesInARow = 4;

// White wool has a pattern that can be seen on it, coloured wool a white one.
TileColors Wool(const Color& color) {
  // Pale means that even the weakest channel is above 0.6; a strong red with little blue is not
  // pale.
  const bool isPale = std::min({color.r, color.g, color.b}) > 0.6f;
  // The power darkens weak channels more than strong ones: with most at 0.8, a part of 1 gives
  // 0.8, but 0.25 gives 0.1.
  const auto dark = [](float part, float most) { return most * std::pow(part, 1.5f); };
  return {color,
          {dark(color.r, 0.8f), dark(color.g, 0.72f), dark(color.b, 0.64f), 1},
          isPale ? Color{0.93f, 0.76f, 0.47f, 0.8f} : Color{1, 1, 1, 0.5f}};
}

}  // namespace

void Game54Node::LoadRoundScene() {
  HOTFIX();
  const std::string map = std::to_string(Row().MapID - 1);
  const JsonData row = GetJsonData("Game54MapDateConfig").FindRow("PassID", map);
  if (!row) throw std::runtime_error("Game54MapDateConfig has no row " + map);
  const Blanket blanket(row);
  // The squares are listed row by row, so the last one lies in the last column. If it is (4, 5),
  // there are 6 columns, and square (2, 3) finds its wool at 2 * 6 + 3 = 15.
  const size_t columns = static_cast<size_t>(blanket.grids.back().dim.y) + 1;
  table->plain = Wool({1, 0.98f, 0.94f, 1});
  // The function keeps its own copy of the wool, since blanket is gone when this method returns.
  table->colors = [wool = blanket.wool, columns](const polyomino::GridInfo& grid) {
    return Wool(wool[static_cast<size_t>(grid.dim.x) * columns + static_cast<size_t>(grid.dim.y)]);
  };
  table->Show(blanket.grids, &Game54Node::Drop);
  asleep->SetActive(true);
  awake->SetActive(false);
  ShowBasket();
}

void Game54Node::Drop(bool isPlaced) {
  HOTFIX(isPlaced);
  ShowBasket();
  // A closed round is not reported, even if the blanket is whole.
  if (!table->Checker().isFinishAllChecker() || !IsOpen()) return;
  WakeCat();
  Right(*table->whole);
}

void Game54Node::HelpResponse() {
  HOTFIX();
  table->Help();
  // Help may have laid the last piece, so it takes the same path as a drop by hand.
  Drop(true);
}

void Game54Node::ShowBasket() {
  const auto items = table->tray->All<FillItem>();
  const auto waiting =
      std::count_if(items.begin(), items.end(), [](FillItem* item) { return !item->IsPlaced(); });
  Tween::Opacity(*basket, waiting <= kPiecesInARow, 0.3f);
}

// The blanket is shaken out: a wave runs through it from one corner to the other.
float Game54Node::ShowWhole() {
  table->Shine();
  for (FillItem* item : table->tray->All<FillItem>())
    for (FillTile* tile : item->Tiles()) {
      SceneObject& square = tile->Host();
      const Vec2 cell = table->board->CellsAt(square.WorldPosition());
      // The delay grows along the diagonal: a square at cell (3, 2) starts 0.25 seconds after the
      // corner. A sum below zero is raised to 0, as a delay can't be negative.
      Tween::Position(square, square.Position() + Vec2{0, 26}, 0.13f)
          .With(Ease::OutQuad)
          .Delay(0.05f * std::max(cell.x + cell.y, 0.f))
          .PingPong(1);
    }
  return 1;
}

void Game54Node::WakeCat() {
  asleep->SetActive(false);
  awake->SetActive(true);
  Tween::Scale(*awake, {1, 0.1f}, 0.08f).Delay(0.35f).PingPong(2);
  Tween::Angles(*head, {0, 0, -8}, 0.15f).With(Ease::OutQuad).PingPong(1);
}

Gesture Game54Node::Answer(bool right) {
  Gesture next = FillGame::Answer(right);
  // The more pieces, the longer one looks for the place of each.
  next.thinking = static_cast<float>(table->tray->All<FillItem>().size());
  return next;
}

}  // namespace game54
