/*
 * Places a dot of one net on the board and turns a drag from it into a line to a neighbour. `Init`
 * sets the dot up and listens to the pointer; `DragStart` claims the page's single `dragged`,
 * `Drag` lets `Aim` choose the neighbour and has the preview drawn, and the end of the drag
 * connects the two or shakes the dot. Whether a line is allowed is for the page to say.
 */
#include "eval/battle/BattleGame1Item.h"

#include <cmath>

#include "eval/battle/BattleGame1Page.h"
#include "foundation/AudioManager.h"
#include "ui/PointerListenerContainDrag.h"

EXPOSE(BattleGame1Item, shade, ground, center, halfSpace, row, column, isWhite)

void BattleGame1Item::Init(BattleGame1Page* page, const Color& color, int _row, int _column) {
  page_ = page;
  color_ = color;
  row = _row;
  column = _column;
  // The name of the parent tells the net. This has to be set before the place is worked out, which
  // asks `Net()`.
  isWhite = Host().Parent()->Name() == "0";
  Host().SetName(std::to_string(row) + "," + std::to_string(column));
  const battle::Board::Place place = battle::Board::PlaceOf(Net(), Dot());
  // One step on the board is `halfSpace`. The column `kColumns - 1` lies at 0 across, the row
  // `kColumns` at 0 in height, and a larger `y` gives a smaller offset.
  Host().SetOffset({halfSpace * static_cast<float>(place.x - battle::Board::kColumns + 1),
                    halfSpace * static_cast<float>(battle::Board::kColumns - place.y)});
  shade->SetColor(BattleGame1Page::Shade(color));
  SetUsed(false);
  auto* listener = PointerListenerContainDrag::Get(&Host());
  listener->onDragStart.Add(
      this, [this](SceneObject&, PointerEvent& event) { DragStart(event.pressPosition); });
  listener->onDrag.Add(this, [this](SceneObject&, PointerEvent& event) { Drag(event); });
  listener->onDragEnd.Add(this, [this](SceneObject&, PointerEvent& event) {
    // A finger that went far enough meant a neighbour, which can't be reached.
    const Vec2 way = Host().Parent()->ToLocal(event.position) - Host().Offset();
    const bool isBlocked = std::hypot(way.x, way.y) > halfSpace;
    // Both are read before `DragEnd`, which clears them.
    const Ref<BattleGame1Item> target = currentConnect;
    const bool isMine = page_->dragged.Get() == this;
    DragEnd();
    // A drag that `DragStart` has turned down still ends here, and must neither connect nor shake.
    if (!isMine) return;
    if (target)
      page_->ConnectAndNote(*this, *target);
    else if (isBlocked)
      BattleGame1Page::Shake(Host());
  });
}

void BattleGame1Item::SetUsed(bool isUsed) {
  constexpr float kUsed = 54, kFree = 40;
  shade->SetActive(isUsed);
  ground->SetColor(color_);
  ground->Host().SetSize(isUsed ? Vec2{kUsed, kUsed} : Vec2{kFree, kFree});
  center->Host().SetScale(isUsed ? 1.3f : 1);
}

void BattleGame1Item::DragStart(Vec2 press) {
  if (!page_->canOperation || page_->dragged) return;
  // Who pulls at a dot of the opponent's draws nothing beside it.
  const auto far = [&](const SceneObject& dot) {
    const Vec2 way = press - dot.WorldPosition();
    return std::hypot(way.x, way.y);
  };
  // A press that is nearer to a dot of the other net is left alone, even if this dot has caught
  // it.
  for (const SceneObject* other :
       page_->playerItemParents[static_cast<size_t>(1 - Net())]->Children())
    if (far(*other) < far(Host())) return;
  page_->dragged = this;
  ground->Host().SetScale(1.3f);
}

void BattleGame1Item::Drag(const PointerEvent& event) {
  if (page_->dragged.Get() != this) return;
  const Vec2 finger = Host().Parent()->ToLocal(event.position);
  BattleGame1Item* target = Aim(finger);
  // Clicks once for each newly chosen neighbour, not with every movement.
  if (target && target != currentConnect.Get()) AudioManager::Instance().PlaySound("Click");
  currentConnect = target;
  page_->ShowPreviewLine(*this, target ? target->Host().Offset() : finger);
}

void BattleGame1Item::DragEnd() {
  currentConnect = nullptr;
  // The choice is forgotten in any case, but only the dot that holds the drag may end it for the
  // page.
  if (page_->dragged.Get() != this) return;
  page_->dragged = nullptr;
  ground->Host().SetScale(1);
  page_->HidePreviewLine();
}

BattleGame1Item* BattleGame1Item::Aim(Vec2 finger) const {
  const Vec2 own = Host().Offset(), way = finger - own;
  BattleGame1Item* nearest = nullptr;
  float farthest = halfSpace;
  for (const auto& [down, right] : {std::pair{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
    BattleGame1Item* neighbour = page_->GetTargetItem(Net(), row + down, column + right);
    if (!neighbour) continue;
    const Vec2 step = neighbour->Host().Offset() - own;
    // How far the finger has gone towards this neighbour, as neighbours are twice `halfSpace`
    // apart. With 80, a finger 100 to the right and 30 up has gone 100 towards the right one,
    // which is enough, and 30 towards the upper one, which is not. When several are far enough,
    // the farthest that can be connected wins.
    const float along = (way.x * step.x + way.y * step.y) / (2 * halfSpace);
    if (along <= farthest || !page_->CanConnect(*this, *neighbour)) continue;
    farthest = along;
    nearest = neighbour;
  }
  return nearest;
}
