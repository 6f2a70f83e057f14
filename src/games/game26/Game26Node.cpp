/*
 * Runs rounds of a deduction puzzle: plants are dragged into the slots of the newest row, and the
 * cloth dyed with them is compared with a sample. LoadRoundScene makes the puzzle, shows the
 * sample in two sizes, fills the tray and lays the first row. Pieces reach the slots through Aim
 * and Drop, and a full row can be confirmed, which closes the round to input and starts Dye. Equal
 * colours end in Right; otherwise MoveUp hands the row to the scroll view and lays a new one.
 * places_ and the last entry of game26OperatingAreaItems_ have to mean the same row throughout.
 */
#include "games/game26/Game26Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"

namespace game26 {

EXPOSE(Game26Node, tray, view, now, vats, TargetBtn, TargetImageGo, TargetImageParent,
       TargetImageParent_1, TargetBtn_1, TargetBtn_2, Drop, OnReuseBtnClick, OnOkBtnClick, Dye)

namespace {
constexpr float kRow = 506, kGap = 14, kRowStep = kRow + kGap;
constexpr float kVats = 470;  // what they need below the tries
}  // namespace

void Game26Node::OnStart() {
  TargetBtn->onTap = [this](GamePiece&) { ShowTarget(!TargetImageGo->Host().IsActive()); };
  TargetImageGo->onTap = [this](GamePiece&) { ShowTarget(false); };
}

void Game26Node::InitGameDataAndPnl() {
  HOTFIX();
  task = AchromatopsiaManger::IsAchromatopsia() ? "game26.numbers" : "game26.task";
}

// ---- A round

void Game26Node::LoadRoundScene() {
  HOTFIX();
  // The puzzle comes first, because the samples, the tray and the name of the cloth are all read
  // from it.
  puzzle_ = MakePuzzle(Row(), Chance());
  SetTask(task);
  ShowTarget(false);
  ShowSample(*TargetImageParent, 0.5f);
  ShowSample(*TargetImageParent_1, 2);
  // Pieces get the scale of the slots they are to lie in, 0.74 when there are more than four, and
  // the tray has to know it before it is filled.
  tray->fullScale = Game26OperatingAreaItem::SlotScale(Row().CellAmount);
  tray->Fill(puzzle_.palette, &Game26Node::Aim, &Game26Node::Drop);
  view->content->DestroyChildren();
  now->DestroyChildren();
  // The list is emptied before the first row is laid, since its size gives the new row its number
  // and its place.
  game26OperatingAreaItems_.clear();
  view->content->SetOffset({});
  CreatGame26OperatingAreaItem();
  main->SetOpacity(0);  // until the clock runs
}

void Game26Node::RoundStart() {
  HOTFIX();
  PlayTempSound("GameEnter");
}

Routine Game26Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // A lost round shows its solution in the newest row: Put fills the slots and the cloth takes the
  // target's colours at once. A won round waves its cloth instead, and entering goes straight to
  // the base class.
  if (!isEnter && !isSuccess) {
    ShowTarget(false);
    tray->Release();
    for (int slot = 0; slot < places_.Count(); ++slot)
      Put(puzzle_.TargetSprites[static_cast<size_t>(slot)], slot);
    game26OperatingAreaItems_.back()->game26ImageItem->Dye(puzzle_.Target());
    co_await SolutionSeen();
  } else if (!isEnter) {
    PlayFanfare();
    co_await game26OperatingAreaItems_.back()->game26ImageItem->Wave();
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

std::string Game26Node::Cloth() const {
  // The prefab's name joins the number of regions and the cloth's number, so 4 regions and cloth 2
  // give "Game26Cloth42".
  return "Game26Cloth" + std::to_string(Row().CellAmount) + std::to_string(puzzle_.cloth);
}

void Game26Node::ShowSample(SceneObject& parent, float size) {
  parent.DestroyChildren();
  SceneObject& cloth = Make(Cloth(), &parent);
  cloth.SetScale(size);
  cloth.Get<Game26ImageItem>()->Dye(puzzle_.Target());
}

void Game26Node::ShowTarget(bool isShown) {
  TargetImageGo->Host().SetActive(isShown);
  TargetBtn_1->SetActive(!isShown);
  TargetBtn_2->SetActive(isShown);
}

// ---- Rows

float Game26Node::Above(size_t rows) const {
  // Earlier rows take 520 each and the newest 506; what exceeds the height of `now` is pushed out
  // at the top. With a height of 1200, one earlier row gives 1026 and no push, two give 1546 and a
  // push of 346.
  return std::max(static_cast<float>(rows) * kRowStep + kRow - now->Height(), 0.f);
}

void Game26Node::ShowEarlier(float height) {
  const auto [left, right, top, bottom] = now->Pinned();
  // The top edge stays, and the bottom edge is moved in by what is left of `now` below the given
  // height.
  view->Host().Pin(left, right, top, bottom + now->Height() - height);
}

void Game26Node::CreatGame26OperatingAreaItem() {
  const size_t earlier = game26OperatingAreaItems_.size();
  auto* row = Make("Game26OperatingAreaItem", &*now).Get<Game26OperatingAreaItem>();
  row->Init(Cloth(), Row().CellAmount, static_cast<int>(earlier) + 1);
  const float top = static_cast<float>(earlier) * kRowStep;
  // With two earlier rows and a height of 1200 this is 346 - 1040 = -694, so the row of 506 ends
  // exactly at the lower edge.
  row->Host().SetOffset({0, Above(earlier) - top});
  // The content ends a gap above the newest row: two earlier rows make 1026, of which 680 stay
  // visible after a push of 346. The first row has nothing above it, hence 0.
  const float shown = earlier ? top - kGap : 0;
  ShowEarlier(shown - Above(earlier));
  view->content->SetHeight(shown);
  // The vats fade out once the space below the newest row is 470 or less. At a height of 1200 the
  // first row leaves 694 and they show, the second leaves 174 and they go.
  const bool isRoom = now->Height() - top - kRow > kVats;
  Tween::Opacity(*vats, isRoom ? 0.8f : 0, 0.2f);
  row->OkBtn->onClick.Add(this, [this] { OnOkBtnClick(); });
  // The plants are read at the click and not now, as the row gets them from Keep after it has been
  // dyed.
  row->ReuseBtn->onClick.Add(this, [this, row] { OnReuseBtnClick(row->sprites); });
  // The row must be in the list before ConfirmOkBtn, which looks at the last entry.
  game26OperatingAreaItems_.push_back(row);
  places_.Begin(*tray, row->Slots());
  Marks().board = &row->game26ImageItem->Host();
  ConfirmOkBtn();
}

Routine Game26Node::MoveUp() {
  // The row that was just dyed is still counted here, so rows - 1 is the number of those above it.
  const size_t rows = game26OperatingAreaItems_.size();
  Game26OperatingAreaItem& last = *game26OperatingAreaItems_.back();
  SceneObject& content = *view->content;
  view->Stop();
  view->SetEnabled(false);
  // For the move the view covers the whole of `now`, and the content starts at the push that
  // already holds. The row can therefore change its parent without a jump.
  ShowEarlier(now->Height());
  content.SetOffset({0, Above(rows - 1)});
  last.Host().SetParent(&content);
  last.Host().SetOffset({0, -static_cast<float>(rows - 1) * kRowStep});
  last.OfferReuse();
  // There is nothing to slide while the rows still fit. At a height of 1200 the second row is the
  // first to need it, from 0 to 346.
  if (Above(rows) > Above(rows - 1))
    co_await Tween::Offset(content, {0, Above(rows)}, 0.3f).With(Ease::OutQuad);
  view->SetEnabled(true);
  PlayTempSound("GameMove");
  CreatGame26OperatingAreaItem();
  // The offset that the new row was just given is where it ends; it comes from 60 below. The fade
  // is not awaited because it is over before the slide.
  SceneObject& row = game26OperatingAreaItems_.back()->Host();
  Tween::Opacity(row, 1, 0.15f).From(0.f);
  co_await Tween::Offset(row, row.Offset(), 0.2f)
      .From(row.Offset() - Vec2{0, 60})
      .With(Ease::OutQuad);
}

// ---- Plants

std::optional<Vec2> Game26Node::Aim(Game26ChooseItem& item) {
  ShowTarget(false);
  const auto place = places_.Aim(item);
  ConfirmOkBtn();
  return place;
}

void Game26Node::Drop(Game26ChooseItem& item, bool isPlaced) {
  HOTFIX(item, isPlaced);
  places_.Drop(item, isPlaced);
  if (isPlaced) PlayTempSound("GameClick");
  ConfirmOkBtn();
}

void Game26Node::Put(int plant, int slot) {
  auto* there = places_.At<Game26ChooseItem>(slot);
  // A slot that has the right plant is left alone; otherwise a copy of a matching tray piece goes
  // in, so the tray keeps its own. A plant that the tray lacks changes nothing.
  if (there && there->plant == plant) return;
  for (Game26ChooseItem* item : tray->All<Game26ChooseItem>())
    if (item->plant == plant) return places_.Put(tray->Copy(*item), slot);
}

void Game26Node::ConfirmOkBtn() {
  game26OperatingAreaItems_.back()->OkBtn->SetInteractable(places_.IsFull());
}

void Game26Node::OnReuseBtnClick(const std::vector<int>& plants) {
  HOTFIX(plants);
  // Nothing may be exchanged during the dyeing or while a finger holds a piece.
  if (!IsOpen() || tray->IsHolding()) return;
  Record().set_reuse_count(Record().reuse_count() + 1);
  PlayTempSound("GameClick");
  // The row must have been kept, because `at` throws when it has fewer plants than there are
  // slots.
  for (int slot = 0; slot < places_.Count(); ++slot)
    Put(plants.at(static_cast<size_t>(slot)), slot);
  ConfirmOkBtn();
}

void Game26Node::OnOkBtnClick() {
  HOTFIX();
  if (!IsOpen() || tray->IsHolding() || !places_.IsFull()) return;
  Record().set_try_count(Record().try_count() + 1);
  PlayTempSound("GameClickRight");
  ShowTarget(false);
  // Input is closed before the routine starts, so that a second tap cannot dye the same row again.
  SetOpen(false);
  (void)Start(Dye());
}

std::string Game26Node::Told(const std::vector<int>& colors, const std::vector<int>& sample) {
  int rights = 0;
  // Regions are compared one by one: colours 3, 5, 1, 1 against a sample of 3, 1, 5, 1 make 2 of
  // 4. No match at all has a text of its own.
  for (size_t i = 0; i < sample.size(); ++i) rights += colors.at(i) == sample[i];
  return MultilingualManager::Format(rights ? "game26.told" : "game26.toldNone", rights,
                                     static_cast<int>(sample.size()));
}

Routine Game26Node::Dye() {
  HOTFIX_ROUTINE();
  // Nobody can do anything meanwhile.
  if (currentGamePage) currentGamePage->SetClock(false);
  Game26OperatingAreaItem& row = *game26OperatingAreaItems_.back();
  std::vector<int> plants;
  for (int slot = 0; slot < places_.Count(); ++slot) {
    auto* item = places_.At<Game26ChooseItem>(slot);
    // OnOkBtnClick let only a full row through, so there is an item to read. Its plant is noted
    // before the tray removes it, and Keep then shows the plants in the row itself.
    plants.push_back(item->plant);
    tray->Remove(*item);
  }
  row.Keep(plants);
  const std::vector<int> colors = puzzle_.Dye(plants), sample = puzzle_.Target();
  co_await row.game26ImageItem->Dye(colors, sample);
  if (colors == sample) {
    SetTask(task);
    SetOpen(true);
    Record().set_item_type_count(Row().DisplaySymbolAmount);
    Record().set_grid_count(Row().CellAmount);
    Right(*row.game26ImageItem);
    // A solved cloth leaves here: no new row is laid and the clock is not started again.
    co_return;
  }
  if (referee) referee->SetTask(Told(colors, sample));
  co_await Seconds(0.3);
  co_await MoveUp();
  // Clock and input come back after the new row is in place, so that the next touch meets that row
  // and not the one just dyed.
  if (currentGamePage) currentGamePage->SetClock(true);
  SetOpen(true);
  GiveHint();
}

// ---- How it is done

Gesture Game26Node::Answer(bool right) {
  if (!IsOpen()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  const std::vector<int> plants = right && !isTrying ? puzzle_.TargetSprites : puzzle_.Exchanged();
  const auto is = [&](int slot, int plant) {
    auto* item = places_.At<Game26ChooseItem>(slot);
    return item && item->plant == plant;
  };
  // One call gives one gesture, the next step from whatever lies in the slots now. Four slots make
  // a thinking time of 2.5 * 5 = 12.5, or 0.5 in the tutorial.
  const int slots = places_.Count();
  // Who finds out by reasoning fills one row more than there are regions.
  const float thinking = isTrying ? 0.5f : 2.5f * static_cast<float>(slots + 1);
  bool isEmpty = true;
  for (int slot = 0; slot < slots; ++slot) isEmpty = isEmpty && !places_.At(slot);
  const size_t rows = game26OperatingAreaItems_.size();
  // Behind an empty newest row, the quickest start is to take over the plants of the row before
  // it.
  if (isEmpty && rows > 1) return {*game26OperatingAreaItems_[rows - 2]->ReuseBtn, 0.5f};
  for (int slot = 0; slot < slots; ++slot) {
    const int plant = plants[static_cast<size_t>(slot)];
    if (is(slot, plant)) continue;
    // A plant lying in a later slot where it is not wanted is taken before one from the tray. If
    // 7, 2 is wanted and 2, 7 lies there, the 7 is dragged from slot 1 to slot 0.
    SceneObject* from = nullptr;
    for (int other = slot + 1; other < slots && !from; ++other)
      if (is(other, plant) && !is(other, plants[static_cast<size_t>(other)]))
        from = &places_.At(other)->Host();
    for (Game26ChooseItem* item : tray->All<Game26ChooseItem>())
      if (!from && item->plant == plant) from = &item->Host();
    return Gesture::Stroke({*from, places_.PlaceAt(slot)}, thinking, 0.35f);
  }
  return {*game26OperatingAreaItems_.back()->OkBtn, 0.3f};
}

}  // namespace game26
