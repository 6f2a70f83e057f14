/*
 * Runs a round in which tiles on a floor and two walls are marked until all three boards show the
 * shadows of a stack. LoadRoundScene picks the stack and its board size, resets the view and lets
 * Build lay out the boards and fit the stack between them. A click on a tile goes to Choose, which
 * turns the view forward, flips the mark and compares the boards; the round is won once all are
 * right together. The marks live in the tiles themselves, and Marked collects them whenever a
 * board is judged.
 */
#include "games/game50/Game50Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"

namespace game50 {

EXPOSE(Game50Node, scene, plate, walls, beams, buttons, view, stack, angleBtn, centerBtn, IsForwald,
       Choose, Turn)

namespace {

using engine::Color;

constexpr Board kAll[]{kDown, kLeft, kRight};
// Around a board, and around one whose shadow is right.
const Color kRimColor = ColorOf("#B9600A80"), kDoneColor = ColorOf("#12965A");
constexpr float kQuarter = 90, kFirstTurn = 45;

// The blocks' own colours; shadows take them, too.
Color BlockColor(int mapId) {
  constexpr const char* kColors[]{"#3D7DF5", "#8A55F3", "#12A08F"};
  // Colours repeat after three stacks: id 5 gives 4 % 3 = 1, the second colour.
  return ColorOf(kColors[static_cast<size_t>(mapId - 1) % std::size(kColors)]);
}

TileColors Plain(Board board) {
  constexpr const char* kColors[][2]{
      {"#FFFDF6", "#C46D0C"}, {"#FFF6E2", "#C46D0C"}, {"#FFEBC6", "#B9620A"}};
  return {ColorOf(kColors[board][0]), ColorOf(kColors[board][1])};
}

TileColors Dyed(Board board, Color color) {
  constexpr float kLight[]{0.38f, 0.18f, 0};
  return {Lerp(color, Color{1, 1, 1, 1}, kLight[board]), Lerp(color, ColorOf("#0D1459"), 0.35f)};
}

}  // namespace

void Game50Node::InitGameDataAndPnl() {
  HOTFIX();
  for (const JsonData& row : GetJsonData("Game50MapDateConfig")) models_.emplace_back(row);
  for (const JsonData& row : GetJsonData("Game50MapSizeConfig")) {
    Game50MapModel& size = sizes_.emplace_back();
    Columns(row)("MapId", size.MapId)("MapSize", size.MapSize)("GridSize", size.GridSize);
  }
  angleBtn->onTap = [this](GamePiece&) { Turn(!IsForwald); };
  centerBtn->onTap = [this](GamePiece&) {
    PlayTempSound("Flop");
    view->Reset();
    Turn(true);
  };
}

// ---- A round

void Game50Node::LoadRoundScene() {
  HOTFIX();
  const auto model = std::find_if(models_.begin(), models_.end(),
                                  [this](const auto& one) { return one.MapId == Row().MapDataID; });
  if (model == models_.end()) throw std::runtime_error("no such stack");
  const auto size = std::find_if(sizes_.begin(), sizes_.end(),
                                 [&](const auto& one) { return one.MapId == model->MapSizeId; });
  if (size == sizes_.end()) throw std::runtime_error("no such board");
  // Points into models_, so that vector must not change while a round uses it.
  model_ = &*model;
  // Set directly, not by Turn, which would play a sound and start a tween.
  IsForwald = true;
  turning_.Stop();
  angleBtn->light->SetOn(false);
  view->Reset();
  Build(*size);
  for (const auto& part : {walls, beams, buttons}) part->SetOpacity(0);
  stack->Host().SetScale(0);
}

// The walls stand at the upper edge and the floor lies at the lower one; the stack between them is
// as large as it can be.
void Game50Node::Build(const Game50MapModel& size) {
  constexpr float kRim = 16, kMargin = 16, kSmall = 1180, kLargest = 140;
  const BlockView first;
  const int count = size.MapSize;
  const float side = static_cast<float>(count) * size.GridSize;
  const Vec2 wide = first.Place({side, 0, 0});  // to the right and down
  const float high = first.Place({0, side, 0}).y;
  const float room = plate->Parent()->Height();
  // Boards of up to 3 tiles a side keep to 1180 at most, larger ones take all the room.
  plate->SetHeight(count > 3 ? room : std::min(room, kSmall));
  // The toys below are seen whole or not at all.
  constexpr float kToys = 190;
  // A room of 1560 leaves (1560 - 1180) / 2 = 190 beside a small plate, just enough; a room of
  // 1500 leaves 160 and the scene is hidden.
  scene->SetActive((room - plate->Height()) / 2 >= kToys);
  // A small one hangs nearer to the task line than to the toys.
  plate->SetOffset({plate->Offset().x, (room - plate->Height()) * 0.15f});

  // How far the walls' inner edges stand from the middle, so that their outer edges keep rim and
  // margin from the plate's sides.
  const float out = plate->Width() / 2 - kRim - kMargin - wide.x;
  const float top = plate->Height() / 2 - kRim - kMargin;
  // wide.y is negative, as x runs down to the right. With top 500 and side 400 the floor's back
  // corner lies near -173 and its front one at -500, the lower limit.
  const Vec2 corners[]{{0, -top - 2 * wide.y}, {-out, top - high}, {out, top - high}};
  const Hollow hollow{top, top - high - kRim, out - kRim, corners[kDown].y + kRim};
  std::vector<Vec3> blocks = model_->ItemPos;
  for (Vec3& block : blocks) block = block - model_->Center;
  const Hollow::Fit fit = hollow.FitIn(blocks, kLargest);

  // In the order of the boards, each pair is right and up of an image that faces into the room:
  // the floor's pair gives a normal straight up.
  constexpr Vec3 kEdges[][2]{
      {{1, 0, 0}, {0, 0, -1}}, {{0, 0, -1}, {0, 1, 0}}, {{1, 0, 0}, {0, 1, 0}}};
  const Color color = BlockColor(model_->MapId);
  walls->DestroyChildren();
  for (const Board board : kAll) {
    const Vec3 angles = first.Angles(kEdges[board][0], kEdges[board][1]);
    const auto place = [&](Vec3 at) { return corners[board] + first.Place(at) * size.GridSize; };
    SceneObject* rim = SceneObject::Create("rim", &*walls);
    rim->SetSize({side + kRim, side + kRim});
    rim->SetAngles(angles);
    const Vec3 last = PlaceOf(board, count, count - 1, count - 1);
    // Half-way between the first and last tiles is the board's middle: with 3 a side, (0.5 + 2.5)
    // / 2 = 1.5.
    rim->SetPosition(place((PlaceOf(board, count, 0, 0) + last) * 0.5f));
    auto* ground = rim->Add<Image>();
    ground->SetRadius(kRim);
    ground->SetColor(kRimColor);
    rims_[board] = ground;

    tiles_[board].clear();
    for (int row = 0; row < count; ++row)
      for (int column = 0; column < count; ++column) {
        auto& tile = static_cast<Game50Item&>(GamePiece::Make(Game50Item::typeInfo, *walls));
        tile.Host().SetPosition(place(PlaceOf(board, count, column, row)));
        tile.ItemType = board;
        tile.itemId = {column, row};
        tile.Init(size.GridSize * 0.86f, angles, Plain(board), Dyed(board, color));
        tile.onClick = [this](Game50Item& touched) { Choose(touched); };
        tiles_[board].emplace_back(&tile);
      }
  }

  stack->Host().SetPosition({0, fit.middle});
  stack->Show(blocks, fit.edge, color);
  beams->DestroyChildren();
  // The light falls on the walls' lower edges.
  for (const Board wall : {kLeft, kRight}) {
    const Vec2 way = first.Place(wall == kLeft ? Vec3{-1, 0, 0} : Vec3{0, 0, -1});
    const Vec2 along = first.Place(wall == kLeft ? Vec3{0, 0, 1} : Vec3{1, 0, 0});
    const Vec2 end = corners[wall] + along * (side * 0.4f) - way * 34;
    for (int i = 0; i < 4; ++i) {
      const auto step = static_cast<float>(i);
      SceneObject* dot = SceneObject::Create("dot", &*beams);
      dot->SetSize(Vec2{10, 10} + Vec2{3, 3} * step);
      // The first dot is the furthest back, by 84 times way, and the last sits at the end; they
      // grow from 10 to 19 in size and from 0.5 to 0.89 in opacity.
      dot->SetPosition(end - way * (28 * (3 - step)));
      auto* image = dot->Add<Image>();
      image->SetRadius(dot->Width() / 2);
      image->SetColor(Color{1, 1, 1, 0.5f + 0.13f * step});
    }
  }
}

Routine Game50Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    Tween::Opacity(*walls, 1, 0.25f);
    co_await Tween::Scale(stack->Host(), 1, 0.4f).With(Ease::OutBack);
    Tween::Opacity(*beams, 1, 0.2f);
    Tween::Opacity(*buttons, 1, 0.2f);
    co_return;
  }
  Tween::Opacity(*buttons, 0, 0.2f);
  // Marks and mistakes are shown in the first view, whichever one the player last looked at.
  view->Reset();
  Turn(true);
  const bool isSolved =
      std::all_of(std::begin(kAll), std::end(kAll), [this](Board board) { return IsRight(board); });
  bool isAnyWrong = false;
  for (const Board board : kAll) {
    const std::vector<Placed> wrong = Strangers(Marked(board), model_->shadows[board]);
    isAnyWrong = isAnyWrong || !wrong.empty();
    for (const auto& tile : tiles_[board]) {
      if (isSolved && tile->isMarked) tile->Glow();
      if (std::find(wrong.begin(), wrong.end(), tile->itemId) != wrong.end()) tile->ShowWrong();
    }
  }
  if (isSolved) {
    Tween::Scale(stack->Host(), 1.12f, 0.2f).PingPong(1);
    co_await Seconds(0.6);
  } else {
    co_await MistakesSeen(isAnyWrong);
  }
  co_await EndSeen();
  PlayTempSound("GameExitScene");
  Tween::Opacity(*beams, 0, 0.15f);
  Tween::Scale(stack->Host(), 0, 0.2f).With(Ease::InBack);
  co_await Tween::Opacity(*walls, 0, 0.2f);
}

// ---- Play

void Game50Node::Choose(Game50Item& item) {
  HOTFIX(item);
  // A click that comes while the view moves or a button is held must not change a mark.
  if (view->IsMoving() || angleBtn->IsPressed() || centerBtn->IsPressed()) return;
  Turn(true);
  ++Model().chooseNum;
  PlayTempSound("Push");
  // Read before the mark flips: the rim changes only when the board becomes right or stops being
  // so, and the sound comes only with the former.
  const bool wasRight = IsRight(item.ItemType);
  item.SetMarked(!item.isMarked);
  if (const bool isRight = IsRight(item.ItemType); isRight != wasRight) {
    if (isRight) PlayTempSound("GameClickRight");
    Tween::Tint(*rims_[item.ItemType], isRight ? kDoneColor : kRimColor, 0.15f);
  }
  if (!std::all_of(std::begin(kAll), std::end(kAll), [this](Board one) { return IsRight(one); }))
    return;
  // Has to be written for a solved round, as GenDepthData counts a round as solved by its cube
  // size above 0.
  Record().set_cube_size(static_cast<float>(model_->ItemPos.size()));
  Record().set_hard_level(model_->HardLevel());
  Right(plate->Need<Image>("board"));
}

std::vector<Placed> Game50Node::Marked(Board board) const {
  std::vector<Placed> marks;
  for (const auto& tile : tiles_[board])
    if (tile->isMarked) marks.push_back(tile->itemId);
  return marks;
}

bool Game50Node::IsRight(Board board) const {
  return IsOnlyMoved(model_->shadows[board], Marked(board));
}

// Compares exact places, whereas IsRight also takes a shadow that is only moved.
bool Game50Node::IsShadow(const Game50Item& tile) const {
  const auto& shadow = model_->shadows[tile.ItemType];
  return std::find(shadow.begin(), shadow.end(), tile.itemId) != shadow.end();
}

// The tile explained is the one Answer(true) would touch next; if there is none, no block is lit.
void Game50Node::ShowWhy(bool isShown) {
  if (!model_) return;
  const Gesture next = isShown && IsOpen() ? Answer(true) : Gesture();
  const bool isTouch = !next.fingers.empty() && !next.fingers[0].places.empty();
  const auto* tile = isTouch ? next.fingers[0].places[0].object->Get<Game50Item>() : nullptr;
  std::vector<bool> isLit;
  // The board's size is taken as MapSizeId + 2 here, while Build reads MapSize, so both must
  // agree: id 1 needs a size of 3.
  for (const Vec3& block : model_->ItemPos)
    isLit.push_back(tile && Shades(block, tile->ItemType, model_->MapSizeId + 2, tile->itemId));
  stack->Light(isLit);
}

void Game50Node::Turn(bool isForward) {
  HOTFIX(isForward);
  if (isForward == IsForwald) return;
  IsForwald = isForward;
  PlayTempSound("Flop");
  Tween::Opacity(*beams, IsForwald ? 1 : 0, 0.15f);
  turning_.Stop();  // who taps again turns it back from where it is
  // Starts from the turn the stack has now, so a turn cut short at 80 degrees goes back from 80 to
  // 45 without a jump.
  turning_ = Tween::Number(stack->View().turn, IsForwald ? kFirstTurn : kFirstTurn + kQuarter, 0.3f,
                           Bind(&*stack, [this](float degrees) { stack->SetTurn(degrees); }))
                 .With(Ease::InOutQuad)
                 .Then(Bind(&*stack, [this] { angleBtn->light->SetOn(!IsForwald); }));
}

Gesture Game50Node::Answer(bool right) {
  constexpr float kLooking = 4, kTile = 1.3f;
  bool isFirst = true;
  for (const Board board : kAll)
    for (const auto& tile : tiles_[board]) isFirst = isFirst && !tile->isMarked;
  for (const Board board : kAll) {
    if (IsRight(board)) continue;
    // What lies outside of the shadow goes first.
    for (const bool isMissing : {false, true})
      for (const auto& tile : tiles_[board]) {
        // For a right answer, the first pass takes marks outside the shadow and the second takes
        // unmarked tiles inside it. A wrong answer takes an unmarked tile outside.
        const bool isWanted =
            right ? tile->isMarked != IsShadow(*tile) && isMissing == !tile->isMarked
                  : !tile->isMarked && !IsShadow(*tile);
        if (!isWanted) continue;
        // Out of sight it can't be touched.
        if (!view->Host().WorldRect().Contains(tile->Host().WorldPosition()))
          return {*centerBtn, kTile};
        return {tile->Host(), kTile + (isFirst ? kLooking : 0)};
      }
  }
  return Gesture::Wait(*this, [this] { return !IsOpen(); });
}

}  // namespace game50
