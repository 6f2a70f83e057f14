/*
 * Runs a round on the stamp board. LoadRoundScene fills the board in the order of the model's
 * cells, so one index serves both the items and the model. Tap changes the model first, then the
 * stamp and the two prices it counts towards, and ends the board once all lines fit. OnFrame
 * watches the two buttons and shows sums in place of prices while one is held. Answer works out
 * the next tap from the model's answer.
 */
#include "games/game40/Game40Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"

namespace game40 {

EXPOSE(Game40Node, board, tools, addBtn, allAddBtn, bottom, tip, van, Tap)

void Game40Node::InitGameDataAndPnl() {
  HOTFIX();
  home_ = van->Position();
  tools->onChoose = [this](int) { PlayTempSound("ChangeRoad"); };
}

// ---- A round

void Game40Node::LoadRoundScene() {
  HOTFIX();
  const std::string id = std::to_string(Row().DataId);
  const JsonData row = GetJsonData("Gme40MapDateConfig").FindRow("mapDateId", id);
  if (!row) throw std::runtime_error("Gme40MapDateConfig has no board " + id);
  model_ = Game40Model::Read(row);
  const GameMapModel& map = board->SetMap(model_.mapSizeId);
  if (map.mapRow != model_.Side() || map.mapColumn != model_.Side())
    throw std::runtime_error("board " + id + " has another size");

  std::vector<Game40ItemModel> items;
  for (const int num : model_.itemNums) {
    const int cell = static_cast<int>(items.size());
    // The last value picks one of three pictures. On a side of 4, cells 0, 1 and 2 get 0, 1 and 2,
    // and the next row starts at cell 4 with (4 + 1) % 3 = 2.
    items.push_back({model_.IsStamp(cell) ? Game40ItemModel::Playing : Game40ItemModel::Price, num,
                     (cell + cell / model_.Side()) % 3});
  }
  // Completes the square: a side of 4 has 15 numbers but 16 cells.
  items.push_back({Game40ItemModel::Corner});
  board->Fill(items, &Game40Node::Tap);
  tools->Choose(0);
  // The new prices have no preview yet. A button that is still pressed then counts as a change in
  // OnFrame and brings the sums up again.
  held_ = nullptr;
  // It comes back empty from the left.
  if (van->Position().x > home_.x)
    Tween::Position(*van, home_, 1).From(home_ - Vec2{1300, 0}).With(Ease::OutQuad);
}

Routine Game40Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    PlayTempSound("GameEnter");
    Tween::Opacity(*bottom, 1, 0.2f).From(0.f);
  } else if (isSuccess && model_.IsSolved()) {
    // What was chosen is sent.
    constexpr float kApart = 0.02f;
    // Counts stamps only, so prices leave no gaps in the wave. With 9 stamps the last one starts
    // after 0.16 seconds and the van after 0.28.
    int turned = 0;
    for (Game40Item& item : board->All<Game40Item>())
      if (item.kind == Game40ItemModel::Playing)
        (void)item.Start(item.Flip(kApart * static_cast<float>(turned++)));
    PlayFanfare();
    co_await Seconds(kApart * static_cast<float>(turned) + 0.1f);
    // Leaves the van to the right of home_, by which LoadRoundScene knows that it has to bring it
    // back.
    Tween::Position(*van, home_ + Vec2{1300, 0}, 1).With(Ease::InQuad);
    co_await Seconds(0.5);
  } else {
    co_await MistakesSeen(ShowMistakes());
  }
  if (!isEnter) PlayTempSound("GameExitScene");
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// ---- Play

void Game40Node::Tap(Game40Item& item) {
  HOTFIX(item);
  if (item.kind != Game40ItemModel::Playing) return;
  Record().set_total(Record().total() + 1);
  const int cell = board->IndexOf(item), side = model_.Side();
  const int row = cell / side, column = side - 1 + cell % side;
  model_.Tap(cell, tools->Chosen() == 1 ? Stamp::Wrong : Stamp::Selected);
  item.SetState(model_.StateOf(cell));
  PlayTempSound("GameClick");
  SetTargetStute(row);
  SetTargetStute(column);
  // In a play people find that out by themselves.
  if (!currentGamePage && model_.StateOf(cell) == Stamp::Selected &&
      (model_.IsTooMuch(row) || model_.IsTooMuch(column)))
    WrongAction();
  if (!model_.IsSolved()) return;
  // GenDepthData reads these fields. Size and group are overwritten, while the count adds to what
  // the record holds.
  Record().set_checkerboard_size(model_.Side());
  Record().set_max_combination_count(model_.maxGroupNum);
  Record().set_right_count(Record().right_count() + model_.CountSelected());
  Right(board->Host().Need<Image>("plate"));
}

void Game40Node::SetTargetStute(int line) {
  if (ItemAt(model_.PriceOf(line)).SetTargetRight(model_.IsRight(line), model_.IsTooMuch(line)))
    PlayTempSound("GameClickRight");
}

bool Game40Node::ShowMistakes() {
  if (held_) ShowSums(nullptr);
  bool isAny = false;
  for (size_t cell = 0; cell < model_.itemType.size(); ++cell) {
    Game40Item& item = ItemAt(static_cast<int>(cell));
    if (item.kind != Game40ItemModel::Playing) continue;
    // The one state that is a mistake for this stamp. A stamp that belongs to the answer but was
    // left alone isn't marked, so the result can be false on an unsolved board.
    const Stamp wrong = model_.itemType[cell] == 1 ? Stamp::Wrong : Stamp::Selected;
    if (model_.StateOf(static_cast<int>(cell)) != wrong) continue;
    Marks().PointOutMistake(item.Host());
    isAny = true;
  }
  return isAny;
}

// The first button wins when both are pressed. A closed board counts as no button, which puts the
// prices back.
void Game40Node::OnFrame() {
  GamePiece* button = nullptr;
  for (GamePiece* one : {&*addBtn, &*allAddBtn})
    if (IsOpen() && one->IsPressed() && !button) button = one;
  if (button != held_.Get()) ShowSums(button);
}

void Game40Node::ShowSums(GamePiece* button) {
  constexpr double kGlance = 0.35;  // nobody reads a sum in that time
  constexpr float kRead = 2;
  // A short press brings the tip. This must come before heldAt_ is set anew, as it measures from
  // the moment the button went down.
  if (!button && IsOpen() && Clock::Time() < heldAt_ + kGlance)
    Tween::Opacity(*tip, 1, 0.15f).Then(Tween::Opacity(*tip, 0, 0.2f).Delay(kRead));
  held_ = button;
  heldAt_ = Clock::Time();
  for (int line = 0; line < model_.Lines(); ++line) {
    Game40Item& price = ItemAt(model_.PriceOf(line));
    price.Preview(button ? std::optional(model_.SumOf(line, button == allAddBtn.Get()))
                         : std::nullopt);
  }
}

// ---- How it is done

Gesture Game40Node::Answer(bool right) {
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  // With the other tool a tap would cross the stamp out, so the first tool is chosen before any
  // stamp.
  if (tools->Chosen() != 0) return {tools->At(0), 0.3f};
  const float thinking = 1.5f * static_cast<float>(model_.Side() - 1);
  // What doesn't belong there goes first.
  for (const bool isSelected : {true, false})
    for (Game40Item& item : board->All<Game40Item>()) {
      if (item.kind != Game40ItemModel::Playing) continue;
      const int cell = board->IndexOf(item);
      const bool isAnswer = model_.itemType[static_cast<size_t>(cell)] == 1;
      if ((model_.StateOf(cell) == Stamp::Selected) != isSelected) continue;
      // A right move takes back a selected stamp outside the answer, or selects one that is
      // missing; a wrong move selects one that doesn't belong. Crossed stamps count as not
      // selected, and one tap selects them.
      if (right ? isAnswer != isSelected : !isAnswer && !isSelected)
        return {item, isSelected ? 0.5f : thinking};
    }
  return Gesture::Wait(*this, [this] { return !IsOpen(); });
}

}  // namespace game40
