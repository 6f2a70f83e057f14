/*
 * Runs a round with the marble. The map is scrambled as soon as it is made, but the blocks are
 * first shown as in the finished way; after a look at it, the entry animation turns them to where
 * the map has them. From then on ItemClick turns the same blocks in the map and on the board,
 * which share their order and so their index. A solved board lets the marble roll along the map's
 * way, a failed one shows the target.
 */
#include "games/game41/Game41Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/Travel.h"

namespace game41 {

EXPOSE(Game41Node, board, marble, hole, TargetBack, BtnTarget, ItemClick)

namespace {
constexpr float kShown = 2, kShuffle = 0.4f, kRoll = 0.8f;
}  // namespace

void Game41Node::InitGameDataAndPnl() {
  HOTFIX();
  BtnTarget->onTap = [this](GamePiece&) { (void)Start(ExamineTarget()); };
}

void Game41Node::LoadRoundScene() {
  HOTFIX();
  const JsonData ways = GetJsonData("Game41MapDataConfig");
  const JsonData& way = ways[Row().RoundId - 1];
  if (!way) throw std::runtime_error("there is no way " + std::to_string(Row().RoundId));
  std::vector<Game41ItemModel> items;
  for (const JsonData& row : way["items"]) {
    Game41ItemModel& item = items.emplace_back();
    Columns columns(row);
    columns("ItemType", item.ItemType)("OriginalRotate", item.OriginalRotate);
    columns("ImageIndex", item.ImageIndex);
    // Brings -1 to 3, as OpensTo counts on 0 to 3.
    item.OriginalRotate = (item.OriginalRotate + 4) % 4;
    item.IsStart = row.TryGetBool("IsStart");
    item.IsEnd = row.TryGetBool("IsEnd");
  }
  const int size = JsonData::Parse(way["map"].Text()).TryGetInt("MapId");
  map_ = Game41Map(board->SetMap(size).mapColumn, std::move(items), Row(), Chance());
  times_ = 0;
  // Has to be taken before play, since the player's taps change what is left.
  leastTaps_ = map_.TapsLeft();
  board->Fill(map_.Items(), &Game41Node::ItemClick);

  for (const auto& [thing, cell] :
       {std::pair{&*marble, map_.Way().front()}, std::pair{&*hole, map_.Way().back()}}) {
    thing->SetWorldPosition(board->Host().ToWorld(board->PlaceAt(cell)));
    thing->SetScale(board->CellScale());
    thing->SetOpacity(0);
  }
  TargetBack->SetOpacity(0);
  BtnTarget->Host().SetOpacity(0);
  SetTask("game41.goal");
}

Routine Game41Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    Tween::Opacity(*TargetBack, 1, 0.2f);
    co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
    // Read after the base animation, as the place where the marble's fall ends.
    const Vec2 place = marble->Position();
    Tween::Opacity(*hole, 1, 0.2f);
    Tween::Opacity(*marble, 1, 0.15f);
    Tween::Position(*marble, place, 0.3f).From(place + Vec2{0, 120}).With(Ease::OutBounce);
    co_await Seconds(kShown);
    PlayTempSound("Flop");
    ShowTarget(false, kShuffle);
    Tween::Opacity(BtnTarget->Host(), 1, kShuffle);
    co_await Seconds(kShuffle);
    (void)Start(Explain());
    // Explain runs on by itself, so the entry doesn't wait for it.
    co_return;
  }
  Tween::Opacity(BtnTarget->Host(), 0, CellBoard::kLeaving);
  if (isSuccess) {
    co_await Roll();
  } else {
    ShowTarget(true, kShuffle);
    co_await SolutionSeen();
  }
  co_await EndSeen();
  for (SceneObject* thing : {&*marble, &*hole, &*TargetBack})
    Tween::Opacity(*thing, 0, CellBoard::kLeaving);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// In the line over the board: a tip would hide the button that shows the target.
Routine Game41Node::Explain() {
  SetTask("410002");
  co_await Seconds(1.5);
  // While the button is pressed, ExamineTarget has its own text up and puts the task back itself.
  if (!BtnTarget->IsPressed()) SetTask(task);
}

// The whole way, and into the hole.
Routine Game41Node::Roll() {
  // Lets the last tapped blocks finish their turn before the marble rolls over them.
  co_await Seconds(Game41ItemView::kRotateTime);
  PlayTempSound("GameSuccessSettle");
  std::vector<Vec2> way;
  // The way is in units of cells, with halves for the sides, and the marble moves in its parent's
  // space; world space links the two.
  for (const Vec2 cell : map_.Way())
    way.push_back(marble->Parent()->ToLocal(board->Host().ToWorld(board->PlaceAt(cell))));
  co_await Travel(*marble, way, kRoll);
  Tween::Scale(*marble, marble->Scale() * 0.4f, 0.15f).With(Ease::InQuad);
  co_await Tween::Opacity(*marble, 0, 0.15f);
  co_await Seconds(0.3);
}

// ---- The target

void Game41Node::ShowTarget(bool isShown, float seconds) {
  Tween::Opacity(*TargetBack, isShown ? 1 : 0, seconds);
  for (int i = 0; i < static_cast<int>(map_.Items().size()); ++i) {
    const Game41ItemModel& item = map_.Items()[static_cast<size_t>(i)];
    // RotateNumber isn't touched while the target is shown, so hiding it brings back the player's
    // own state.
    Item(i).TurnTo(isShown ? item.OriginalRotate : item.RotateNumber, seconds);
  }
}

Routine Game41Node::ExamineTarget() {
  constexpr float kTurn = 0.15f;
  // While the target is shown the blocks don't lie as the map has them, so taps must not reach
  // them.
  SetOpen(false);
  SetTask("game41.goal");
  ShowTarget(true, kTurn);
  co_await Until([this] { return !BtnTarget->IsPressed(); });
  SetOpen(true);
  if (!IsOpen()) co_return;  // time ran out meanwhile, and the target stays
  ShowTarget(false, kTurn);
  SetTask(task);
}

// ---- Taps

void Game41Node::ItemClick(Game41ItemView& item) {
  HOTFIX(item);
  const int index = board->IndexOf(item);
  map_.Tap(index);
  ++times_;
  PlayTempSound("Click");
  for (const int linked : map_.Items()[static_cast<size_t>(index)].LinkedItemList)
    Item(linked).ClickRotate();
  // Comes last, so that the tapped block ends up above the ones it takes along.
  item.ClickRotate();
  if (!map_.IsSolved()) return;
  // Taps and fewest taps are both noted only on a solved board, so that the two can be compared.
  Record().set_action_count(times_);
  Model().leastTaps += leastTaps_;
  RightAction();
}

Gesture Game41Node::Answer(bool right) {
  constexpr float kThinking = 1.3f, kLooking = 1.5f;
  // The first block that still has taps open. A tap on it takes one off, so repeated right answers
  // solve the board.
  const int next = map_.Next();
  if (next < 0) return {};
  // What turned along is to be seen first, and judged.
  const bool isLinked = !map_.Items()[static_cast<size_t>(next)].LinkedItemList.empty();
  // Nothing is wrong, but it leads astray.
  return {Item(right ? next : (next + 1) % static_cast<int>(map_.Items().size())),
          kThinking + (isLinked ? kLooking : 0)};
}

}  // namespace game41
