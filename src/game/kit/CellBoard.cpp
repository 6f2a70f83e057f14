/*
 * Lays pieces out in a centred grid, finds places and cells in it, and moves it on and off. Begin
 * fixes columns and rows, Make adds the pieces one by one, and Arrange sizes and places them, so
 * they are called in that order. Come and Leave start the motion and return at once with the
 * seconds it takes. A piece's index in `pieces_`, row by row, is its cell, on which places,
 * exchanges and delays all rest.
 */
#include "game/kit/CellBoard.h"

#include <cmath>

#include "game/kit/SingleGameBase.h"

EXPOSE(CellBoard, gap, padding, maxColumns, cellSize, maxHeight, minHeight, hang, isPage, cells,
       SetColumns, Come, Leave, Clear)

void CellBoard::SetColumns(int columns) {
  // 0 lets Begin choose the number again.
  wanted_ = columns;
  map_.reset();
}

const GameMapModel& CellBoard::SetMap(int position) {
  // The table is loaded once and then serves every later position.
  if (maps_.gameMapModels.empty())
    maps_ = GameMap(
        TheGame().GetJsonData("Game" + std::to_string(TheGame().GameId()) + "MapSizeConfig"));
  map_ = maps_.GetTargetMapData(position);
  wanted_ = map_->mapColumn;
  return *map_;
}

SingleGameBase& CellBoard::TheGame() const {
  auto* game = Host().GetAbove<SingleGameBase>();
  if (!game) throw std::runtime_error("the board lies in no game");
  return *game;
}

void CellBoard::Begin(size_t count) {
  Clear();
  if (cells) {
    cells->SetLast();
    cells->SetAngles({});
  }
  const int pieces = static_cast<int>(count);
  const int square = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(pieces))));
  // Seven pieces make a square of 3, so 3 columns if `maxColumns` allows, and 3 rows. Wanted
  // columns are not held to that maximum. At least one column keeps the division below valid when
  // there are no pieces.
  columns_ = std::max(wanted_ ? wanted_ : std::min(square, maxColumns), 1);
  rows_ = (pieces + columns_ - 1) / columns_;
}

GamePiece& CellBoard::Make(const TypeInfo& item) {
  SceneObject* cell = SceneObject::Create("cell", &Ground());
  GamePiece* piece = &GamePiece::Make(item, *cell);
  pieces_.push_back(piece);
  return *piece;
}

// Pieces keep the size that they were drawn in; their cells are scaled.
void CellBoard::Arrange() {
  const auto lower = [this](float by) { Host().SetOffset(Host().Offset() - Vec2{0, by}); };
  // Takes back the last lowering, or the board would sink further with each round and Room would
  // be measured from the wrong edge.
  lower(-std::exchange(hangs_, 0.f));
  const float width = Host().Width();
  const auto columns = static_cast<float>(columns_), rows = static_cast<float>(rows_);
  // The width counted in cells: 4 columns with a gap of 0.1 and a padding of 0.2 make 4.7, so 940
  // across gives cells of 200. The height may make them smaller.
  const float steps = columns + gap * (columns - 1) + 2 * padding;
  const float highSteps = rows + gap * (rows - 1) + 2 * padding;
  const float size = std::min(width / steps, std::min(maxHeight, Room()) / highSteps);
  scale_ = size / cellSize;
  step_ = size * (1 + gap);
  Host().SetHeight(std::max(size * highSteps, minHeight));
  // Only a board wider than high is lowered, by a share of the free room: with `hang` 0.5, room
  // for 900 and a height of 500, by 200.
  if (const float height = Host().Height(); height < width) hangs_ = hang * (Room() - height);
  lower(hangs_);
  for (size_t i = 0; i < pieces_.size(); ++i) {
    SceneObject& cell = *pieces_[i]->Host().Parent();
    cell.SetSize({cellSize, cellSize});
    cell.SetPosition(PlaceOf(static_cast<int>(i)));
    cell.SetScale(scale_);
    // On a page the whole board waits outside the screen, so its cells can be visible; otherwise
    // they wait unseen for Come.
    cell.SetOpacity(isPage ? 1 : 0);
  }
  if (isPage) Host().SetOffset(Beyond(true));
}

// From its upper edge to the scenery.
float CellBoard::Room() const {
  const SceneObject& stage = TheGame().Host();
  // On tablets boards would cover all of it.
  const float scenery = stage.Width() > 1080 ? 260 : 160;
  const float top = Host().ToAbove(stage, {0, Host().LocalRect().Top()}).y;
  return top - stage.LocalRect().y - scenery;
}

Vec2 CellBoard::Beyond(bool right) const {
  const float way = Host().Parent()->Width();
  return {right ? way : -way, Host().Offset().y};
}

// Rows count downwards but places upwards, hence the reversed y. With 3 columns, 2 rows and a step
// of 100, cell {0, 0} lies at {-100, 50} from the centre.
Vec2 CellBoard::PlaceAt(Vec2 cell) const {
  const Vec2 fromMiddle{cell.x - static_cast<float>(columns_ - 1) / 2,
                        static_cast<float>(rows_ - 1) / 2 - cell.y};
  return Host().LocalRect().Center() + fromMiddle * step_;
}

Vec2 CellBoard::PlaceOf(int index) const {
  return PlaceAt({static_cast<float>(index % columns_), static_cast<float>(index / columns_)});
}

// Undoes PlaceAt. The result is neither rounded nor limited to the board.
Vec2 CellBoard::CellAt(Vec2 place) const {
  const Vec2 fromMiddle = (place - Host().LocalRect().Center()) / step_;
  return {fromMiddle.x + static_cast<float>(columns_ - 1) / 2,
          static_cast<float>(rows_ - 1) / 2 - fromMiddle.y};
}

Tween CellBoard::Exchange(int one, int other, float seconds) {
  auto& first = pieces_.at(static_cast<size_t>(one));
  auto& second = pieces_.at(static_cast<size_t>(other));
  // The list changes at once, so IndexOf gives the new cells while the pieces are still moving.
  std::swap(first, second);
  Tween::Position(*first->Host().Parent(), PlaceOf(one), seconds);
  return Tween::Position(*second->Host().Parent(), PlaceOf(other), seconds);
}

int CellBoard::IndexOf(const GamePiece& piece) const {
  for (size_t i = 0; i < pieces_.size(); ++i)
    if (pieces_[i] == &piece) return static_cast<int>(i);
  return -1;
}

// The piece after the last is the first, and one that isn't on the board also gives the first.
GamePiece& CellBoard::OtherThan(const GamePiece& piece) const {
  const size_t next = static_cast<size_t>(IndexOf(piece) + 1) % pieces_.size();
  return *pieces_.at(next);
}

// Brings a page home before its first Come with only its ground showing, and remembers how opaque
// the rest was.
void CellBoard::AwaitPlay() {
  if (!isPage || hasCome_) return;
  Host().SetOffset({0, Host().Offset().y});
  for (SceneObject* part : Host().Children()) {
    if (part->GetGraphic() && part->Children().empty()) continue;  // the board itself
    veiled_.emplace_back(part, part->Opacity());
    part->SetOpacity(0);
  }
}

float CellBoard::Come() {
  hasCome_ = true;
  if (!veiled_.empty()) {
    // The list is emptied here, so a later Come slides the page in instead.
    for (const auto& [part, opacity] : std::exchange(veiled_, {}))
      if (part) Tween::Opacity(*part, opacity, 0.2f);
    return kTurning;
  }
  if (isPage) {
    const Vec2 home{0, Host().Offset().y};
    Tween::Offset(Host(), home, kTurning).From(Beyond(true)).With(Ease::OutBack);
    return kTurning;
  }
  const int diagonals = std::max(columns_ + rows_ - 2, 1);
  // Cells appear diagonal by diagonal, 0.03 seconds apart or less, so that the last still ends
  // within `kComing`. In 4 columns cell 5 is on diagonal 2 and starts after 0.06 at most.
  const float apart = std::min(0.03f, (kComing - 0.18f) / static_cast<float>(diagonals));
  for (size_t i = 0; i < pieces_.size(); ++i) {
    if (!pieces_[i]) continue;
    SceneObject& cell = *pieces_[i]->Host().Parent();
    const int at = static_cast<int>(i);
    const float delay = apart * static_cast<float>(at % columns_ + at / columns_);
    const Vec2 scale = cell.Scale();
    cell.SetScale(scale * 0.6f);
    Tween::Scale(cell, scale, 0.18f).With(Ease::OutBack).Delay(delay);
    Tween::Opacity(cell, 1, 0.18f).Delay(delay);
  }
  return kComing;
}

// Nothing is destroyed here; the pieces stay until Clear or the next Begin.
float CellBoard::Leave() {
  if (isPage) {
    TheGame().PlayTempSound("GameSlide");
    Tween::Offset(Host(), Beyond(false), kTurning).With(Ease::InBack);
    return kTurning;
  }
  for (const auto& piece : pieces_) {
    if (!piece) continue;
    SceneObject& cell = *piece->Host().Parent();
    Tween::Scale(cell, cell.Scale() * 0.8f, kLeaving);
    Tween::Opacity(cell, 0, kLeaving);
  }
  return kLeaving;
}

void CellBoard::Clear() {
  for (const auto& piece : pieces_)
    if (piece) piece->Host().Parent()->Destroy();
  pieces_.clear();
}
