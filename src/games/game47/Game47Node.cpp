/*
 * Runs the kitchen: it draws the orders, builds tickets, pans and shelf from them, and turns taps
 * into changes of the pans, while OnFrame lets time pass in them. A dish goes from the shelf into
 * the chosen pan, onto the fire and out to its order; the order is then empty, and a new one comes
 * only when the pan has emptied itself, in HasChanged. An index means the same order in menus_,
 * tickets_ and the cook's memory. selected_ is the pan that the shelf fills, or -1. With more than
 * three pans, ShowView slides between orders and pans.
 */
#include "games/game47/Game47Node.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"
#include "game/kit/TallScreen.h"

namespace game47 {

EXPOSE(Game47Node, things, plate, orders, rail, pens, foodSelParent, switchBtn, switchTxt,
       switchSign, switchLight, isKitchen, PenClick, FireClick, ShowView, SelectPenIndex,
       AddFood2Pen)

namespace {
constexpr float kPitch = 316;   // from one pan to the next
constexpr float kThings = 100;  // how far the food has to stand above the edge for them
}  // namespace

void Game47Node::OnStart() {
  things->SetActive(TallScreen::ShiftOf(Host()) >= kThings);
  switchBtn->onTap = [this](GamePiece&) { ShowView(!isKitchen); };
}

// ---- The kitchen

void Game47Node::LoadRoundScene() {
  HOTFIX();
  // These come first, because HasViews and PanScale, and with them the whole layout, go by
  // mapSize_, and the shelf and the tickets go by menus_.
  mapSize_ = Row().MapSize;
  cookingTime_ = Row().CookingTime;
  menus_ = Game47Menus(Row(), Chance());
  selected_ = -1;
  // Only three pans make do with the lower plate: one or two are drawn larger, and four or more
  // stand in two rows.
  plate->SetHeight(HasViews() || PanScale() > 1 ? 940 : 840);
  InitMenu();
  InitPen();
  InitFoodSelection();
  switchBtn->Host().SetActive(HasViews());
  cook_.Begin(tickets_.size());
  // This has to follow Begin, which forgets all orders: where everything is in one view, the cook
  // has read them from the start. With two views the round opens on the orders.
  ShowView(!HasViews(), 0);
}

// Beside each other above the pans, or in rows of their own.
void Game47Node::InitMenu() {
  for (const auto& ticket : tickets_) ticket->Host().Destroy();
  tickets_.clear();
  // The rail is the pattern that the rows are cloned from, so it has to outlast the clearing.
  for (SceneObject* old : orders->Children())
    if (old != rail.Get()) old->Destroy();
  const int count = mapSize_;
  // How many orders hang in each row: five make a row of three and one of two. The sums have to
  // equal the number of pans, since CheckResult finds a ticket by the index of its order.
  const std::vector<int> frames = count < 4    ? std::vector{count}
                                  : count == 4 ? std::vector{2, 2}
                                  : count == 5 ? std::vector{3, 2}
                                               : std::vector{2, 2, 2};
  const float height = plate->Height();
  for (size_t frame = 0; frame < frames.size(); ++frame) {
    const float scale = HasViews() && frames.front() < 3 ? 1.3f : PanScale(), half = 105 * scale;
    const float part = (static_cast<float>(frame) + 0.5f) / static_cast<float>(frames.size());
    // With two views a row is centred in its share of the plate. Four orders at a height of 940
    // have a scale of 1.3 and a half height of 136.5, so the first row's top is at 940 * 0.25 -
    // 136.5 = 98.5.
    const float top = HasViews() ? height * part - half : 32;
    SceneObject* line = rail->Clone(orders.Get());
    line->SetActive(true);
    line->Pin(28, 28, top + 6, NAN);
    for (int i = 0; i < frames[frame]; ++i) {
      auto* ticket = Make("Game47MenuItem", orders.Get()).Get<Game47MenuItem>();
      const float aside = static_cast<float>(i) - static_cast<float>(frames[frame] - 1) / 2;
      ticket->Host().SetScale(scale);
      ticket->Host().SetPosition({aside * kPitch * scale, height / 2 - top - half});
      tickets_.emplace_back(ticket);
    }
  }
}

void Game47Node::InitPen() {
  pens->DestroyChildren();
  pens_.clear();
  // The upper row gets the odd pan: five pans stand as three and two, and the two are centred by
  // themselves at -0.5 and 0.5.
  const int count = mapSize_, upper = HasViews() ? (count + 1) / 2 : count;
  for (int i = 0; i < count; ++i) {
    auto* pen = Make("Game47PenItem", pens.Get()).Get<Game47PenItem>();
    const int inRow = i < upper ? upper : count - upper;
    const float aside = static_cast<float>(i % upper) - static_cast<float>(inRow - 1) / 2;
    const float top = !HasViews() ? 350.f : i < upper ? 16.f : 472.f;
    const float scale = PanScale(), half = pen->Host().Height() / 2 * scale;
    pen->Host().SetScale(scale);
    pen->Host().SetPosition({aside * kPitch * scale, plate->Height() / 2 - top - half});
    // The taps carry the index, so a pan has to keep its place in pens_ for as long as it stands.
    pen->penBody->onTap = [this, i](GamePiece&) { PenClick(i); };
    pen->btnFire->onTap = [this, i](GamePiece&) { FireClick(i); };
    pens_.emplace_back(pen);
    pen->SetPenByStatus(false);
  }
}

void Game47Node::InitFoodSelection() {
  for (const auto& old : shelf_) old->Host().Destroy();
  shelf_.clear();
  // The switch to the other room stands at the right, so there the tiles are narrower.
  constexpr float kHeight = 200, kWide = 254, kNarrow = 200;
  const float pitch = HasViews() ? kNarrow : kWide;
  const Rect room = foodSelParent->LocalRect();
  const Foods& foods = menus_.Shelf();
  constexpr size_t kInARow = 4;
  for (size_t i = 0; i < foods.size(); ++i) {
    auto* item = Make("Game47FoodItem", foodSelParent.Get()).Get<Game47FoodItem>();
    const float width = pitch - (HasViews() ? 16 : 32);
    // A last row that isn't full stands under the middle of the others.
    const size_t row = i / kInARow,
                 missing = kInARow - std::min(foods.size() - row * kInARow, kInARow);
    // Six foods leave two places free in the second row, so its tiles start at column 1 instead of
    // 0.
    const float column = static_cast<float>(i % kInARow) + static_cast<float>(missing) / 2;
    item->Host().SetWidth(width);
    item->Host().SetPosition(
        {room.x + width / 2 + pitch * column, room.Top() - 90 - kHeight * static_cast<float>(row)});
    item->Init(foods[i]);
    item->onTap = [this](GamePiece& piece) { AddFood2Pen(static_cast<Game47FoodItem&>(piece)); };
    shelf_.emplace_back(item);
  }
}

Routine Game47Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // The tickets drop in one after the other, the first after 0.06 s and the third after 0.18 s.
  // They get their foods here, not in InitMenu.
  if (isEnter) {
    float delay = 0;
    for (size_t i = 0; i < tickets_.size(); ++i)
      tickets_[i]->AnimEnter(menus_.Menus()[i], delay += 0.06f);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// Orders slide out to the left and pans to the right by the width of the plate; in a single view
// the orders stay put. A call with 0 seconds, as at the start of a round, makes no sound.
void Game47Node::ShowView(bool isToKitchen, float seconds) {
  HOTFIX(isToKitchen, seconds);
  isKitchen = isToKitchen;
  // Who comes back has read the orders.
  if (isKitchen) cook_.ReadAll();
  const float way = plate->Width();
  const bool isBoth = !HasViews();
  Tween::Position(*orders, {isKitchen && !isBoth ? -way : 0, 0}, seconds).With(Ease::OutQuad);
  Tween::Position(*pens, {isKitchen ? 0 : way, 0}, seconds).With(Ease::OutQuad);
  for (const auto& food : shelf_) food->Host().SetActive(isKitchen);
  switchTxt->SetTextId(isKitchen ? "game47.orders" : "game47.kitchen");
  switchSign->SetSprite(GetSpriteByDefaultAB(isKitchen ? "orders" : "serve"));
  if (HasViews()) SetTask(isKitchen ? task : "game47.read");
  if (seconds > 0) PlayTempSound("GameSlide");
}

// ---- Cooking

void Game47Node::OnFrame() {
  if (!IsOpen()) return;
  for (int i = 0; i < static_cast<int>(pens_.size()); ++i) {
    // With burns off, a finished dish gets no more time and so stays ready for as long as the
    // tutorial needs it.
    const bool isWaiting = Pen(i).pen.CurrentStatu() == Game47PenStatu::Done && !burns;
    if (!isWaiting && Pen(i).pen.Step(Clock::Delta())) HasChanged(i);
  }
  constexpr double kAgain = 2;
  if (selected_ < 0 && isKitchen && Clock::Time() > beckoned_ + kAgain) Beckon();
  // Out of sight nothing may burn unseen.
  const bool isCalling = !isKitchen && FindPen(Game47PenStatu::Done) >= 0;
  // The lamp blinks three times a second and is lit for 0.6 of each beat, which is 0.2 s.
  const double beat = Clock::Time() * 3;
  switchLight->Host().SetOpacity(isCalling && beat - std::floor(beat) < 0.6 ? 1 : 0);
}

// Called only when a pan has changed by the clock. Besides done and burnt that leaves the pan that
// has emptied itself after its dish was taken out.
void Game47Node::HasChanged(int index) {
  Game47PenItem& item = Pen(index);
  item.SetPenByStatus(selected_ == index);
  switch (item.pen.CurrentStatu()) {
    case Game47PenStatu::Done:
      PlayTempSound("Open");
      break;
    case Game47PenStatu::Failed:
      // Who reads the orders sees it on the way back.
      Wrong(isKitchen ? *item.penBody : *switchBtn);
      break;
    default:
      PlayTempSound("GameExitScene");
      // Taking the index out of the item makes sure that an order is replaced once; it is -1 after
      // a dish that nobody wanted. The new foods have to be drawn before the ticket shows them.
      if (const int menu = std::exchange(item.menu, -1); menu >= 0) {
        menus_.RefreshMenu(menu, Chance());
        const auto at = static_cast<size_t>(menu);
        // The cook knows the new order at once only if he is looking at it.
        cook_.Change(menu, !HasViews() || !isKitchen);
        tickets_[at]->AnimEnter(menus_.Menus()[at]);
      }
      if (selected_ < 0) Select(index);
  }
}

void Game47Node::Select(int index) {
  // An index of -1 is allowed and leaves no pan chosen.
  selected_ = index;
  for (int i = 0; i < static_cast<int>(pens_.size()); ++i) Pen(i).SetPenByStatus(i == index);
}

// First a pan is to be chosen.
void Game47Node::Beckon() {
  beckoned_ = Clock::Time();
  if (const int empty = FindPen(Game47PenStatu::Empty); empty >= 0)
    Tween::Scale(Pen(empty).penBody->Host(), 1.08f, 0.16f).From(1.f).PingPong(2);
}

// When no pan is empty this chooses none, and HasChanged then chooses the next one to become free.
void Game47Node::ChangeSelectPen() { Select(FindPen(Game47PenStatu::Empty)); }

int Game47Node::FindPen(Game47PenStatu statu) const {
  for (size_t i = 0; i < pens_.size(); ++i)
    if (pens_[i]->pen.CurrentStatu() == statu) return static_cast<int>(i);
  return -1;
}

// What is done or burnt comes out, as by the button; else a second tap empties the chosen pan.
void Game47Node::PenClick(int index) {
  HOTFIX(index);
  Game47Pen& pen = Pen(index).pen;
  const Game47PenStatu statu = pen.CurrentStatu();
  // The pan is about to empty itself. Clearing it here would stop its clock, and HasChanged would
  // never bring the next order.
  if (statu == Game47PenStatu::Success) return;
  if (statu == Game47PenStatu::Done || statu == Game47PenStatu::Failed) return FireClick(index);
  // This holds for a pan on the fire too: one tap chooses it, and the next throws its foods away.
  if (selected_ == index && !pen.Ids().empty()) {
    pen.Clear();
    PlayTempSound("GameExitScene");
  } else if (selected_ != index && pen.Ids().empty()) {
    PlayTempSound("Open");
  }
  Select(index);
}

void Game47Node::AddFood2Pen(Game47FoodItem& food) {
  HOTFIX(food);
  // The rules decide first: without a chosen pan, or when that pan is on the fire, has four foods
  // or has this one, the food is refused. The picture below takes its slot from the count after
  // this call.
  if (selected_ < 0 || !Pen(selected_).pen.AddFood(food.Id)) {
    PlayTempSound("GameCantClick");
    if (selected_ < 0) Beckon();
    return food.Refuse();
  }
  PlayTempSound("Push");
  Pen(selected_).AddFood(food.Id);
  Pen(selected_).SetPenByStatus(true);
}

void Game47Node::FireClick(int index) {
  HOTFIX(index);
  Game47Pen& pen = Pen(index).pen;
  if (pen.CurrentStatu() == Game47PenStatu::Failed) {
    pen.Clear();
    PlayTempSound("GameExitScene");
    if (selected_ < 0) selected_ = index;
  } else if (!pen.Fire(static_cast<float>(cookingTime_))) {
    return;
  } else if (pen.CurrentStatu() == Game47PenStatu::Cooking) {
    PlayTempSound("Cooking");
    // The hands are free for the next one, and no tap throws this one away.
    if (selected_ == index || selected_ < 0) return ChangeSelectPen();
  } else {
    CheckResult(index);
  }
  Pen(index).SetPenByStatus(selected_ == index);
}

// A dish that nobody has ordered costs only its time.
void Game47Node::CheckResult(int index) {
  Game47PenItem& item = Pen(index);
  // The lookup has to come before Serve, which empties the order and so keeps a second dish like
  // it from counting.
  item.menu = menus_.CheckMenuDuplicate(item.pen.Ids());
  if (item.menu < 0) {
    Marks().ShowWrong(item.penBody->Host());
    return GiveHint();
  }
  menus_.Serve(item.menu);
  Game47MenuItem& ticket = *tickets_[static_cast<size_t>(item.menu)];
  ticket.AnimExit();
  // When the orders hang in the other room the dish flies to the switch that leads there.
  item.Serve((HasViews() ? switchBtn->Host() : ticket.Host()).WorldPosition());
  Record().set_finish_count(Record().finish_count() + 1);
  Right(*item.penBody);
}

// ---- How to play

void Game47Node::Burn(int index) {
  Game47PenItem& item = Pen(index);
  for (const int id : menus_.Menus().front())
    if (item.pen.AddFood(id)) item.AddFood(id);
  // There have to be foods in the pan, or it never lights and the loop never ends. Two steps of 3
  // s do it: the first outlasts the 1 s of cooking, the second the whole window.
  item.pen.Fire(1);
  while (item.pen.CurrentStatu() != Game47PenStatu::Failed) item.pen.Step(Game47Pen::kWindow);
  item.SetPenByStatus(false);
}

std::vector<Ref<Component>> Game47Node::Seen() const {
  std::vector<Ref<Component>> seen;
  for (const auto& ticket : tickets_) seen.emplace_back(ticket.Get());
  for (const auto& pen : pens_) seen.emplace_back(pen.Get());
  return seen;
}

Gesture Game47Node::Answer(bool right) { return cook_.Next(right); }

}  // namespace game47
