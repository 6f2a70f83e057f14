/*
 * Runs a sliding puzzle: it cuts a picture into parts, mixes them and lets taps slide them home.
 * `tiles_` holds the order by which moves are judged and `board` shows it, so `Slide` and `Swap`
 * change the first, then animate the second. `sliding_` and `SetOpen` keep slides, swaps and peeks
 * apart. `way_` is the rest of a known solution for `Answer`; a move either shortens it or drops
 * it.
 */
#include "games/game24/Game24Node.h"

#include "engine/input/Pointer.h"
#include "game/Columns.h"
#include "ui/TipManager.h"

namespace game24 {

EXPOSE(Game24Node, board, tray, target, picture, btnTarget, hold, isHelp, LastItem, Tap)

namespace {

// `GenDepthData` adds the same three seconds to the looks, so a new `kShown` has to be changed
// there, too.
constexpr float kSlide = 0.15f, kSwap = 0.3f, kShown = 3;

// A board's part of a picture: as large as fits, from the middle.
SpriteRef Cut(const Sprite& whole, int columns, int rows, int column, int row, int wide, int high) {
  // Cells are square: 800 by 600 on 4 by 4 cells gives min(200, 150) = 150, leaves 100 over at the
  // left and right, and starts column 2 at 100 + 300 = 400.
  const float size =
      std::min(whole.width / static_cast<float>(columns), whole.height / static_cast<float>(rows));
  auto part = std::make_shared<Sprite>(whole);
  part->x +=
      (whole.width - size * static_cast<float>(columns)) / 2 + size * static_cast<float>(column);
  part->y += (whole.height - size * static_cast<float>(rows)) / 2 + size * static_cast<float>(row);
  part->width = size * static_cast<float>(wide);
  part->height = size * static_cast<float>(high);
  return part;
}

}  // namespace

void Game24Node::InitGameDataAndPnl() {
  HOTFIX();
  for (const JsonData& row : GetJsonData("Game24MapDataConfig")) {
    Game24MapDataModel& picture = pictures_.emplace_back();
    Columns(row)("MapConfigId", picture.MapConfigId)("FinalStageTypeId", picture.FinalStageTypeId)(
        "MapData", picture.MapData);
  }
  btnTarget->onTap = [this](GamePiece&) { (void)Start(Peek()); };
}

void Game24Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel& size = board->SetMap(Row().MapConfigId);
  const Game24MapDataModel* chosen = GetTargetMapData(pictures_, Row(), Chance());
  if (!chosen) throw std::runtime_error("MapData Error!!");
  const Game24Board finished(size.mapColumn, size.mapRow, chosen->MapData);
  tiles_ = Mix(finished, Row().PieceCoufusionProbaility, Chance());
  way_.clear();
  isHelp = isAstray_ = false;
  sliding_ = next_ = nullptr;

  // The last digit is the picture's; the same one may lack another part.
  const SpriteRef whole =
      GetSpriteByDefaultAB("picture" + std::to_string(chosen->FinalStageTypeId % 10));
  if (!whole) throw std::runtime_error("no such picture");
  const int columns = tiles_.Columns(), rows = tiles_.Rows();
  std::vector<Game24ItemModel> models;
  for (int cell = 0; cell < columns * rows; ++cell) {
    // The number is that of the part lying here now, but its picture is cut from where it belongs:
    // with 3 columns, home 5 means column 2 of row 1.
    const int home = tiles_.Home(cell);
    models.push_back({tiles_.Now()[static_cast<size_t>(cell)],
                      Cut(*whole, columns, rows, home % columns, home / columns, 1, 1)});
  }
  for (Game24Item& item : board->Fill(models, &Game24Node::Tap))
    item.chip->SetScale(1 / item.Host().Parent()->Scale().x);

  const float step = board->Step();
  const Vec2 picSize = Vec2{static_cast<float>(columns), static_cast<float>(rows)} * step;
  picture->SetSprite(Cut(*whole, columns, rows, 0, 0, columns, rows));
  picture->Host().SetSize(picSize);
  target->SetSize(picSize + Vec2{80, 80});
  constexpr float kRim = 12, kPlate = 18;
  tray->SetWidth(std::min(picSize.x + 2 * kRim, board->Host().Width() - 2 * kPlate));
  MoveTarget(false, 0);
}

// On the shelf it stands on its lower edge.
Tween Game24Node::MoveTarget(bool isToBoard, float seconds) {
  const SceneObject& shelf = btnTarget->Host();
  const Vec2 size = target->Size();
  // A target 400 square on a shelf 100 wide and 200 high shrinks to 0.25 and is moved by (100 -
  // 200) / 2 = -50.
  const float small = std::min(shelf.Width() / size.x, shelf.Height() / size.y);
  const Vec2 onShelf = shelf.Position() + Vec2{0, (size.y * small - shelf.Height()) / 2};
  const float scale = isToBoard ? 1 : small;
  const Vec2 place = isToBoard ? board->Host().Position() : onShelf;
  if (seconds == 0) {  // not only with the next frame
    target->SetScale(scale);
    target->SetPosition(place);
  }
  // Its eye and the words below it would name an empty place.
  for (SceneObject* left : {&btnTarget->Host(), hold.Get()})
    Tween::Opacity(*left, isToBoard ? 0 : 1, seconds);
  Tween::Scale(*target, scale, seconds).With(Ease::InOutQuad);
  // The scale takes equally long, so awaiting the returned tween covers both.
  return Tween::Position(*target, place, seconds).With(Ease::InOutQuad);
}

Routine Game24Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    co_await MoveTarget(true, 0.3f);
    co_await Seconds(kShown);
    PlayTempSound("GameExitScene");
    MoveTarget(false, 0.3f);
    if (isPeekTaught) SetTask("game24.peek");
  } else if (isSuccess) {
    for (Game24Item& item : board->All<Game24Item>()) item.Join(board->Step());
    // Longer than the 0.2 seconds of `Join`, so that the parts have met before the whole picture
    // takes their place at once.
    co_await Seconds(0.3);
    MoveTarget(true, 0);
    co_await Tween::Scale(*target, 1.03f, 0.1f).Then(Tween::Scale(*target, 1, 0.1f));
    co_await Seconds(0.4);
    co_await EndSeen();
    board->Leave();
    co_await MoveTarget(false, 0.35f);
    co_return;
  } else {
    MoveTarget(true, 0.3f);
    co_await SolutionSeen();
    co_await EndSeen();
    MoveTarget(false, 0.3f);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

void Game24Node::Tap(Game24Item& item) {
  HOTFIX(item);
  if (Pointers::Fingers().size() > 1) return;
  if (sliding_) {
    // One tap is kept during a slide, and a later one replaces it; `Slide` plays it afterwards.
    if (sliding_ != &item) next_ = &item;
  } else if (!isHelp) {
    (void)Start(Slide(&item));
  } else if (!LastItem) {
    LastItem = &item;
    item.SetChosen(true);
  } else if (LastItem == &item) {
    LastItem = nullptr;
    item.SetChosen(false);
  } else {
    (void)Start(Swap(board->IndexOf(*LastItem), board->IndexOf(item)));
  }
}

Routine Game24Node::Slide(Ref<Game24Item> item) {
  const int cell = board->IndexOf(*item), gap = tiles_.Gap();
  if (!tiles_.Slide(cell)) co_return;
  // Whoever follows the known way only shortens it. Another move makes its remaining slides wrong
  // for this board, so `Answer` has to search anew.
  if (!way_.empty() && way_.front() == cell)
    way_.erase(way_.begin());
  else
    way_.clear();
  Record().set_total_move_count(Record().total_move_count() + 1);
  PlayTempSound("Click");
  sliding_ = item;
  co_await board->Exchange(cell, gap, kSlide);
  sliding_ = nullptr;
  CheckWin();
  // Emptied before the tap, which may start another slide that collects a tap of its own. After a
  // win the kept tap is dropped, as the game is no longer open.
  const Ref<Game24Item> next = std::exchange(next_, nullptr);
  if (next && IsOpen()) Tap(*next);
}

Routine Game24Node::Swap(int one, int other) {
  SetOpen(false);
  board->All<Game24Item>()[static_cast<size_t>(other)].SetChosen(true);
  // Exchanging just two parts flips the parity of a sliding puzzle, which slides alone can't undo.
  // So a second pair changes places as well, at the same time and just as long.
  const auto [third, fourth] = tiles_.Exchange(one, other);
  way_.clear();
  board->Exchange(third, fourth, kSwap);
  co_await board->Exchange(one, other, kSwap);
  for (Game24Item& item : board->All<Game24Item>()) item.SetChosen(false);
  LastItem = nullptr;
  isHelp = false;
  SetOpen(true);
  CheckWin();
}

void Game24Node::CheckWin() {
  if (tiles_.IsFinished()) Right();
}

Routine Game24Node::Peek() {
  co_await Until([this] { return !sliding_; });
  if (!IsOpen()) co_return;  // that was the last one
  const double since = peekedAt_ = Clock::Time();
  SetOpen(false);
  MoveTarget(true, 0.12f);
  co_await Until([this] { return !btnTarget->IsPressed(); });
  Record().set_look_total_time(Record().look_total_time() +
                               static_cast<float>(Clock::Time() - since));
  SetOpen(true);  // also for the next look, which may follow at once
  MoveTarget(false, 0.12f);
}

void Game24Node::RequestHelp() {
  HOTFIX();
  if (IsOpen())
    SingleGameBase::RequestHelp();
  else
    TipManager::Toast(GetLanguage("450100055"));
}

Gesture Game24Node::Answer(bool right) {
  if (isPeekTaught)
    return Gesture::Hold(*btnTarget, [this, before = peekedAt_] {
      // Holds on until a new peek has begun and lasted more than a second; an earlier peek doesn't
      // count, as `before` remembers its time.
      return peekedAt_ > before && Clock::Time() > peekedAt_ + 1;
    });
  const bool isNew = way_.empty();
  if (isNew) way_ = FindWay(tiles_);
  const std::vector<int> beside = tiles_.Beside(tiles_.Gap());
  // A finished board has an empty way, so a neighbour of the gap stands in.
  int cell = way_.empty() ? beside[0] : way_.front();
  // There is no wrong answer, only a slide in vain, and then on.
  isAstray_ = !right && !isAstray_;
  // Astray means another neighbour of the gap: with 3, 5 and 7 beside it, a way by 5 becomes 3,
  // and a way by 3 becomes 5. That slide clears `way_`, and the next answer follows a fresh one.
  if (isAstray_) cell = cell == beside[0] ? beside[1] : beside[0];
  return {board->All<Game24Item>()[static_cast<size_t>(cell)], isNew ? 2 : 1.2f};
}

}  // namespace game24
