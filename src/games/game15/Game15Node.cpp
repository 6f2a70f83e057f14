#include "games/game15/Game15Node.h"

#include "engine/motion/Tween.h"

namespace game15 {

EXPOSE(Game15Node, board, tray, rim, whole, table, HelpResponse)

void Game15Node::LoadRoundScene() {
  HOTFIX();
  const std::string map = std::to_string(Row().MapID);
  const JsonData row = GetJsonData("Game15MapDataConfig").FindRow("PassID", map);
  if (!row) throw std::runtime_error("Game15MapDataConfig has no row " + map);
  checker_ = Checker(CutPicture(row["Picture"].Text(), Row().itemCount, Chance()));
  lit_.clear();

  board->SetColumns(checker_.Columns());
  board->Fill<CheakerGrid>(checker_.Grids());
  rim->DestroyChildren();
  for (const GridInfo& grid : checker_.Grids()) {
    if (!grid.IsActive) continue;
    SceneObject& edge = Make("Rim", rim.Get());
    edge.SetWorldPosition(
        PlaceOf({static_cast<float>(grid.dim.y), static_cast<float>(grid.dim.x)}));
    edge.SetScale(0);
  }
  tray->fullScale = board->CellScale();
  tray->Fill(GenItems(checker_.Grids(), Chance()), &Game15Node::Aim, &Game15Node::Drop);
}

Routine Game15Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  for (SceneObject* edge : rim->Children()) {
    const Vec2 cell = board->CellsAt(edge->WorldPosition());
    Tween::Scale(*edge, isEnter ? board->CellScale() : 0, isEnter ? 0.18f : CellBoard::kLeaving)
        .Delay(isEnter ? 0.02f * (cell.x + cell.y) : 0);
  }
  co_await GameOf::PlaySceneAnimation(isEnter, isSuccess);
}

void Game15Node::RoundStart() {
  HOTFIX();
  PlayTempSound("GameEnter");
}

// ---- A piece over the board

Vec2 Game15Node::PlaceOf(Vec2 cell) const { return board->Host().ToWorld(board->PlaceAt(cell)); }

Vec2 Game15Node::PlaceOf(const ItemModel& item, Dim corner) const {
  return PlaceOf({static_cast<float>(corner.y) + static_cast<float>(item.size.y - 1) / 2,
                  static_cast<float>(corner.x) + static_cast<float>(item.size.x - 1) / 2});
}

std::optional<Vec2> Game15Node::Aim(Item& item) {
  if (checker_.UnDrop(item.model.GroupID)) item.SetNormal();
  const Vec2 middle = board->CellsAt(item.Host().WorldPosition());
  const std::vector<Dim> under = checker_.Aim(item.model, middle.y, middle.x);
  Light(under);
  if (under.size() != item.model.cells.size()) return {};
  return PlaceOf(item.model, under.front() - item.model.cells.front());
}

void Game15Node::Light(const std::vector<Dim>& cells) {
  if (cells == lit_) return;
  const auto grids = board->All<CheakerGrid>();
  const auto set = [&](const std::vector<Dim>& changed, bool isLit) {
    for (const Dim dim : changed)
      grids[static_cast<size_t>(dim.x * checker_.Columns() + dim.y)].light->SetActive(isLit);
  };
  set(lit_, false);
  set(cells, true);
  lit_ = cells;
}

void Game15Node::Drop(Item& item, bool isPlaced) {
  HOTFIX(item, isPlaced);
  const std::vector<Dim> under = lit_;
  Light({});
  if (isPlaced) {
    Record().set_move_count(Record().move_count() + 1);
    Lay(item, under.front() - item.model.cells.front());
  }
  Record().set_item_count(checker_.RightCount());
  if (!checker_.isFinishAllChecker() || !IsOpen()) return;
  Shine();
  Right(*whole);
}

void Game15Node::Lay(Item& item, Dim corner) {
  checker_.Drop(item.model, corner);
  const std::vector<ItemGrid*> tiles = item.Grids();
  for (size_t i = 0; i < tiles.size(); ++i) {
    const Dim dim = corner + item.model.cells[i];
    tiles[i]->SetState(checker_.GroupOf(dim));
    tiles[i]->Turn(dim);
  }
  PlayTempSound("GameClickRight");
}

void Game15Node::Shine() {
  for (Item* item : tray->All<Item>()) {
    for (ItemGrid* tile : item->Grids()) {
      const Vec2 cell = board->CellsAt(tile->Host().WorldPosition());
      tile->Shine(0.02f * std::max(cell.x + cell.y, 0.f));
    }
  }
}

// ---- How it is done

Item* Game15Node::NextItem() const {
  for (Item* item : tray->All<Item>())
    if (!item->IsPlaced()) return item;
  return nullptr;
}

Item* Game15Node::Blocker(const Item& item) const {
  for (const Dim cell : item.model.cells)
    for (Item* other : tray->All<Item>())
      if (other->IsPlaced() && checker_.CoverOf(item.model.home + cell) == other->model.GroupID)
        return other;
  return nullptr;
}

void Game15Node::TakeBack(Item& item) {
  checker_.UnDrop(item.model.GroupID);
  item.SetNormal();
  tray->Return(item);
}

void Game15Node::SetFinished(bool isFinished) {
  if (isFinished)
    while (NextItem()) HelpResponse();
  else
    for (Item* item : tray->All<Item>()) TakeBack(*item);
}

void Game15Node::HelpResponse() {
  HOTFIX();
  tray->Release();
  Item* item = NextItem();
  if (!item) return;
  while (Item* blocker = Blocker(*item)) TakeBack(*blocker);
  Lay(*item, item->model.home);
  tray->Place(*item, PlaceOf(item->model, item->model.home));
}

Gesture Game15Node::Answer(bool right) {
  Item* item = NextItem();
  if (!item) return {};
  if (Item* blocker = Blocker(*item))
    return Gesture::Stroke({*blocker->Grids().front(), *tray}, 0.5f, 0.3f);
  int waiting = 0;
  for (const Item* other : tray->All<Item>()) waiting += !other->IsPlaced();
  const float thinking = 1.2f + 0.8f * static_cast<float>(waiting - 1);
  // Seen from the whole table, so that a tutorial lights all of it.
  const SceneObject& all = table->Host();
  const Rect plate = board->Host().WorldRect();
  const Vec2 place = right ? PlaceOf(item->model, item->model.home)
                           : Vec2{plate.x, plate.Top()};  // where nothing fits
  return Gesture::Stroke({*item, {*table, all.ToLocal(place) - all.LocalRect().Center()}}, thinking,
                         0.35f);
}

}  // namespace game15
