/*
 * Keeps three things in step: the checker, which knows what covers each cell, the tray, which
 * knows which pieces are placed, and the colours of the tiles. While a piece is held, the tray
 * asks `Aim`, which lights the cells below it; `Drop` then enters the piece where the light was
 * and tells the game. Help and the finished picture take the same steps without a finger, through
 * `LayHome`. Whoever takes a piece off the board must both `Lift` it and have the tray return it.
 */
#include "game/kit/FillTable.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "game/kit/SingleGameBase.h"
#include "game/kit/TallScreen.h"

using polyomino::Dim;
using polyomino::GridInfo;
using polyomino::ItemModel;

EXPOSE(FillCell, hollow, light)
EXPOSE(FillTile, foot, body, sign, gleam)
EXPOSE(FillItem, tiles)
EXPOSE(FillTable, board, tray, rim, whole, Help, SetFinished)

namespace {

constexpr float kCell = 132;

// Middle of a cell, seen from the middle of its piece. In a `Dim`, x is the row, counted
// downwards, and y the column: in a piece of 2 rows and 3 columns, cell {0, 0} lies at {-132, 66}.
Vec2 PlaceIn(Dim size, Dim cell) {
  return {(static_cast<float>(cell.y) - static_cast<float>(size.y - 1) / 2) * kCell,
          (static_cast<float>(size.x - 1) / 2 - static_cast<float>(cell.x)) * kCell};
}

}  // namespace

// ---- Cells, tiles and pieces

void FillCell::Show(const GridInfo& grid) {
  hollow->SetActive(grid.IsActive);
  light->SetActive(false);
}

void FillTile::SetColors(const TileColors& colors) {
  Tween::Tint(*body, colors.body, 0.12f);
  Tween::Tint(*foot, colors.foot, 0.12f);
  Tween::Tint(*sign, colors.sign, 0.12f);
}

void FillTile::Turn(Dim dim) { sign->Host().SetAngle((dim.x + dim.y) % 2 ? 90 : 0); }

void FillTile::Shine(float delay) {
  Tween::Opacity(gleam->Host(), 0.6f, 0.1f)
      .Delay(delay)
      .Then(Tween::Opacity(gleam->Host(), 0, 0.16f));
}

void FillItem::Show(const ItemModel& item) {
  model = item;
  Host().SetSize(
      {static_cast<float>(item.size.y) * kCell, static_cast<float>(item.size.x) * kCell});
  for (const Dim cell : item.cells) {
    const Vec2 place = PlaceIn(item.size, cell);
    Game().Make("FillPrint", print.Get()).SetPosition(place);
    Game().Make("FillShadow", shadow.Get()).SetPosition(place);
    SceneObject& tile = Game().Make("FillTile", tiles.Get());
    tile.SetPosition(place);
    // Counted from where the piece was cut, so that its signs stand as they do in the picture.
    tile.Get<FillTile>()->Turn(cell + item.home);
  }
}

// ---- The picture

void FillTable::Show(std::vector<GridInfo> grids) {
  checker_ = polyomino::Checker(std::move(grids));
  lit_.clear();
  auto& game = *Host().GetAbove<SingleGameBase>();
  // A tall screen has room for larger cells.
  constexpr float kHeight = 900, kGap = 48;
  const float height = std::min(kHeight + TallScreen::ShiftOf(game.Host()), board->Host().Width());
  board->minHeight = board->maxHeight = height;
  whole->Host().SetHeight(height);
  tray->Host().Pin(0, 0, height + kGap, 0);
  board->SetColumns(checker_.Columns());
  board->Fill<FillCell>(checker_.Grids());
  rim->DestroyChildren();
  for (const GridInfo& grid : checker_.Grids()) {
    if (!grid.IsActive) continue;
    SceneObject& edge = game.Make("FillRim", rim.Get());
    edge.SetWorldPosition(PlaceOf(grid.dim));
    // Not to be seen until `Frame` lets it grow.
    edge.SetScale(0);
  }
  // Tiles are made for cells of `kCell`, so a piece over the board needs the scale of the board's
  // cells.
  tray->fullScale = board->CellScale();
  tray->Fill(GenItems(checker_.Grids(), game.Chance()), this, &FillTable::Aim, &FillTable::Drop);
}

void FillTable::Frame(bool isEnter) {
  for (SceneObject* edge : rim->Children()) {
    const Vec2 cell = board->CellsAt(edge->WorldPosition());
    // Coming in, the frame grows from one corner: the edge in column 3, row 2 waits 0.1 seconds.
    // Leaving, all shrink at once.
    Tween::Scale(*edge, isEnter ? board->CellScale() : 0, isEnter ? 0.18f : CellBoard::kLeaving)
        .Delay(isEnter ? 0.02f * (cell.x + cell.y) : 0);
  }
}

void FillTable::Shine() {
  for (FillItem* item : tray->All<FillItem>())
    for (FillTile* tile : item->Tiles()) {
      const Vec2 cell = board->CellsAt(tile->Host().WorldPosition());
      // A sum below 0 would give a negative delay.
      tile->Shine(0.05f * std::max(cell.x + cell.y, 0.f));
    }
}

// The board wants the column first, a `Dim` has the row first.
Vec2 FillTable::PlaceOf(Dim cell) const {
  return board->Host().ToWorld(
      board->PlaceAt({static_cast<float>(cell.y), static_cast<float>(cell.x)}));
}

// Halfway between the two outermost cells: with its corner at {1, 2}, a piece of size {2, 3} lies
// between {1, 2} and {2, 4}.
Vec2 FillTable::PlaceOf(const ItemModel& item, Dim corner) const {
  return (PlaceOf(corner) + PlaceOf(corner + item.size - Dim{1, 1})) / 2;
}

// ---- A piece over the board

std::optional<Vec2> FillTable::Aim(FillItem& item) {
  // The piece's old cover has to be out of the checker before that is asked where it would lie
  // now.
  Lift(item);
  const Vec2 middle = board->CellsAt(item.Host().WorldPosition());
  const std::vector<Dim> under = checker_.Aim(item.model, middle.y, middle.x);
  Light(under);
  // Cells light up even when only a part of the piece finds one, but then no place is named.
  if (under.size() != item.model.cells.size()) return {};
  // The first cell need not be in the piece's corner: if it is {0, 1} and lies over {2, 4}, the
  // corner is at {2, 3}.
  return PlaceOf(item.model, under.front() - item.model.cells.front());
}

void FillTable::Light(const std::vector<Dim>& cells) {
  // `Aim` comes here in every frame, mostly with the same cells.
  if (cells == lit_) return;
  const auto grids = board->All<FillCell>();
  const auto set = [&](const std::vector<Dim>& changed, bool isLit) {
    for (const Dim dim : changed)
      grids[static_cast<size_t>(dim.x * checker_.Columns() + dim.y)].light->SetActive(isLit);
  };
  set(lit_, false);
  set(cells, true);
  lit_ = cells;
}

void FillTable::Drop(FillItem& item, bool isPlaced) {
  // Copied, because `Light` empties `lit_`, which is all that tells where the piece was aimed.
  const std::vector<Dim> under = lit_;
  Light({});
  if (isPlaced) {
    Lay(item, under.front() - item.model.cells.front());
    item.Game().PlayTempSound("GameClickRight");
  }
  // Last, so that the game finds the piece already in the checker.
  drop_(isPlaced);
}

void FillTable::Lay(FillItem& item, Dim corner) {
  checker_.Drop(item.model, corner);
  const std::vector<FillTile*> tiles = item.Tiles();
  for (size_t i = 0; i < tiles.size(); ++i) {
    // Tiles and cells go together by index, as `FillItem::Show` makes one tile per cell in their
    // order.
    const Dim dim = corner + item.model.cells[i];
    tiles[i]->SetColors(colors(*checker_.Grid(dim)));
    tiles[i]->Turn(dim);
  }
}

void FillTable::Lift(FillItem& item) {
  if (checker_.UnDrop(item.model.GroupID))
    for (FillTile* tile : item.Tiles()) tile->SetColors(plain);
}

// ---- How it is done

FillItem* FillTable::NextItem() const {
  // Goes by the tray's order, and a held piece counts as waiting.
  for (FillItem* item : tray->All<FillItem>())
    if (!item->IsPlaced()) return item;
  return nullptr;
}

FillItem* FillTable::Blocker(const FillItem& item) const {
  for (const Dim cell : item.model.cells)
    for (FillItem* other : tray->All<FillItem>())
      if (other->IsPlaced() && checker_.CoverOf(item.model.home + cell) == other->model.GroupID)
        return other;
  return nullptr;
}

void FillTable::Help() {
  // First of all, else `NextItem` could choose the piece that is under the finger.
  tray->Release();
  FillItem* item = NextItem();
  if (!item) return;
  LayHome(*item);
  item->Game().PlayTempSound("GameClickRight");
}

void FillTable::LayHome(FillItem& item) {
  // Several pieces may lie in the way, and each turn sends one of them back.
  while (FillItem* blocker = Blocker(item)) {
    Lift(*blocker);
    tray->Return(*blocker);
  }
  Lay(item, item.model.home);
  tray->Place(item, PlaceOf(item.model, item.model.home));
}

// Equal shapes may stand in for each other: when two of them lie in each other's places, neither
// is wrong. Waiting pieces are not wrong either.
bool FillTable::IsWrong(const FillItem& item) const {
  const auto lies = [&](Dim corner) {
    return checker_.CoverOf(corner + item.model.cells.front()) == item.model.GroupID;
  };
  return item.IsPlaced() && std::ranges::none_of(tray->All<FillItem>(), [&](const FillItem* other) {
           return other->model.cells == item.model.cells && lies(other->model.home);
         });
}

bool FillTable::ShowMistakes() {
  tray->Release();
  const TileColors wrong{Styles::ColorOf("wrong"), Styles::ColorOf("wrongText"), {1, 1, 1, 0.5f}};
  const auto isWrong = [this](const FillItem* item) { return IsWrong(*item); };
  // A picture that merely has gaps keeps its colours.
  if (std::ranges::none_of(tray->All<FillItem>(), isWrong)) return false;
  // The right ones may be red, too.
  for (FillItem* item : tray->All<FillItem>())
    for (FillTile* tile : item->Tiles()) tile->SetColors(isWrong(item) ? wrong : plain);
  return true;
}

void FillTable::SetFinished(bool isFinished) {
  if (isFinished) {
    tray->Release();
    while (FillItem* item = NextItem()) LayHome(*item);
    return;
  }
  for (FillItem* item : tray->All<FillItem>()) {
    Lift(*item);
    tray->Return(*item);
  }
}

Gesture FillTable::Answer(bool right) const {
  FillItem* item = NextItem();
  if (!item) return {};
  // What blocks the place is dragged to the tray first, whether the answer is to be right or not.
  if (FillItem* blocker = Blocker(*item))
    return Gesture::Stroke({*blocker->Tiles().front(), *tray}, 0.5f, 0.3f);
  int waiting = 0;
  for (const FillItem* other : tray->All<FillItem>()) waiting += !other->IsPlaced();
  // The next piece counts among the waiting ones, so the last takes 1.2 seconds and the first of
  // four 3.6.
  const float thinking = 1.2f + 0.8f * static_cast<float>(waiting - 1);
  const Rect plate = board->Host().WorldRect();
  const Vec2 place = right ? PlaceOf(item->model, item->model.home)
                           : Vec2{plate.x, plate.Top()};  // where nothing fits
  // Seen from the whole table, so that a tutorial lights all of it.
  const Vec2 from = Host().ToLocal(place) - Host().LocalRect().Center();
  return Gesture::Stroke({*item, {Host(), from}}, thinking, 0.35f);
}
