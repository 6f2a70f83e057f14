/*
 * Runs a round of number sewing: ItemClick remembers a blank, ChooseNumberClick puts a number
 * there, and Judge then recolours the results. Game44Map holds the numbers and decides what is
 * right; the cells are its picture, and both are counted by the same index. A round is won when
 * all lines are true, even with other numbers than the drawn ones.
 */
#include "games/game44/Game44Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game44 {

EXPOSE(Game44Node, board, choices, seam, ItemClick, ChooseNumberClick)

void Game44Node::InitGameDataAndPnl() {
  HOTFIX();
  choices->onChoose = [this](int index) { ChooseNumberClick(index); };
  MakeSeam();
}

// Around the board, which has round corners.
void Game44Node::MakeSeam() {
  constexpr float kRadius = 48, kStitch = 36, kQuarter = std::numbers::pi_v<float> / 2;
  constexpr float kCorner = kRadius * kQuarter;
  const Vec2 half = seam->Size() / 2 - Vec2{kRadius, kRadius};
  const int count = static_cast<int>(4 * (half.x + half.y + kCorner) / kStitch);
  // The count is rounded down, so the step is stretched until the seam closes evenly. A seam of
  // 1000 by 600 is about 3118 long: 86 stitches, 36.25 apart.
  const float step = 4 * (half.x + half.y + kCorner) / static_cast<float>(count);
  float along = 0;  // this side and the corner behind it
  for (int i = 0, side = 0; i < count; ++i, along += step) {
    for (; along >= 2 * (side % 2 ? half.y : half.x) + kCorner; ++side)
      along -= 2 * (side % 2 ? half.y : half.x) + kCorner;
    const Vec2 room = side % 2 ? Vec2{half.y, half.x} : half;  // with this side on top
    // This is 0 on the straight part, then grows to a quarter turn along the arc.
    const float turn = std::max(0.f, along - 2 * room.x) / kRadius;
    const Vec2 place{std::min(along, 2 * room.x) - room.x + kRadius * std::sin(turn),
                     room.y + kRadius * std::cos(turn)};
    // Sides run clockwise from the top. Each is computed as if it were the top one and then turned
    // into place.
    const float corner = -static_cast<float>(side) * kQuarter;
    SceneObject& stitch = Make("Game44Stitch", &*seam);
    stitch.SetPosition({place.x * std::cos(corner) - place.y * std::sin(corner),
                        place.x * std::sin(corner) + place.y * std::cos(corner)});
    stitch.SetAngle((corner - turn) * 90 / kQuarter);
  }
}

void Game44Node::LoadRoundScene() {
  HOTFIX();
  const GameMapModel size = board->SetMap(Row().MapSizeId);
  map_ = Game44Map(size.mapRow, size.mapColumn, Row(), Chance());
  selected_ = -1;
  fills_ = 0;
  board->SetColumns(map_.Columns());
  board->Fill(map_.Items(), &Game44Node::ItemClick);
  // A line whose numbers are all given is true before the first move.
  Judge();

  constexpr float kApart = 188;
  std::vector<std::string> offered;
  for (const int number : map_.Offered()) offered.push_back(std::to_string(number));
  choices->Host().SetWidth(kApart * static_cast<float>(offered.size()));
  choices->Offer(offered);
}

void Game44Node::ItemClick(Game44ItemView& item) {
  HOTFIX(item);
  if (selected_ >= 0) Item(selected_).SetSelectState(false);
  selected_ = board->IndexOf(item);
  item.SetSelectState(true);
  const auto& offered = map_.Offered();
  const auto here =
      std::ranges::find(offered, map_.Items()[static_cast<size_t>(selected_)].TmpNumber);
  // An empty blank has TmpNumber 0, which isn't among the offered 2 to 8, so no choice is marked.
  choices->Choose(here == offered.end() ? -1 : static_cast<int>(here - offered.begin()));
  PlayTempSound("GameClick");
}

void Game44Node::ChooseNumberClick(int index) {
  HOTFIX(index);
  if (selected_ < 0) {
    // First a blank is to be chosen.
    for (Game44ItemView& item : board->All<Game44ItemView>()) item.Beckon();
    return choices->Choose(-1);
  }
  const int number = map_.Offered().at(static_cast<size_t>(index));
  map_.Fill(selected_, number);
  // Replacing a number counts too, so 6 blanks filled in 8 goes are recorded as 8 against 6.
  ++fills_;
  Item(selected_).ChangeNumber(number);
  PlayTempSound("GameClick");
  Judge();
  if (!map_.IsSolved()) {
    // A full board with a false line isn't the end: blanks can still be chosen and filled anew.
    if (map_.IsFull()) ShakeWrongs();
    return;
  }
  Item(selected_).SetSelectState(false);
  Record().set_total_count(fills_);
  Record().set_grid_count(map_.Blanks());
  Right();
}

void Game44Node::Judge() {
  for (int i = 0; i < static_cast<int>(map_.Items().size()); ++i)
    if (map_.Items()[static_cast<size_t>(i)].NumType == Game44ItemNumberType::ResultNumber)
      Item(i).RightAnswer(map_.IsRight(i), map_.IsWrong(i));
}

void Game44Node::ShakeWrongs() {
  PlayTempSound("GameCantClick");
  for (size_t i = 0; i < map_.Items().size(); ++i)
    if (map_.Items()[i].NumType == Game44ItemNumberType::ResultNumber &&
        !map_.IsRight(static_cast<int>(i)))
      Item(static_cast<int>(i)).Shake();
  GiveHint();
}

Routine Game44Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter && map_.IsSolved()) {
    constexpr float kApart = 0.007f;
    float delay = 0;
    for (SceneObject* stitch : seam->Children()) {
      Tween::Scale(*stitch, {1.5f, 2.6f}, 0.1f).Delay(delay).Then(Tween::Scale(*stitch, 1, 0.2f));
      delay += kApart;
    }
    co_await Seconds(delay + 0.2f);
  } else if (!isEnter) {
    // So it would have been.
    if (selected_ >= 0) Item(selected_).SetSelectState(false);
    // The drawn numbers replace those that differ, and as they fit every line, all results can be
    // shown as right without asking the map.
    for (size_t i = 0; i < map_.Items().size(); ++i) {
      const Game44ItemModel& item = map_.Items()[i];
      if (item.NumType == Game44ItemNumberType::BlankNumber && item.TmpNumber != item.Number)
        Item(static_cast<int>(i)).ChangeNumber(item.Number);
      else if (item.NumType == Game44ItemNumberType::ResultNumber)
        Item(static_cast<int>(i)).RightAnswer(true, false);
    }
    co_await SolutionSeen();
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

Gesture Game44Node::Answer(bool right) {
  constexpr float kTap = 0.5f;
  const auto next = map_.Next();
  if (!next) return {};
  // Choosing the blank and choosing the number are two gestures: 3.5 and 0.5 seconds, or 6.5 and
  // 0.5 when a line divides.
  if (selected_ != next->item) return {Item(next->item), (map_.HasDivision() ? 7 : 4) - kTap};
  const auto& offered = map_.Offered();
  // The wrong answer is the neighbour of the right one; behind the last of 4 choices, the
  // remainder leads from 4 back to 0.
  const auto choice =
      static_cast<int>(std::ranges::find(offered, next->number) - offered.begin()) + !right;
  return {choices->At(choice % choices->Count()), kTap};
}

}  // namespace game44
