/*
 * Works out the next tap of a cook who goes by what he can see. Next first deals with what can't
 * wait, such as a dish that is done or burnt, then picks an open pan and leaves the rest to Fill,
 * which asks OrderFor what that pan is to become. Nothing is planned ahead: a call reads the
 * kitchen afresh, and only isKnown_ is remembered between calls.
 */
#include "games/game47/Game47Cook.h"

#include <algorithm>

#include "games/game47/Game47Node.h"

namespace game47 {

namespace {
constexpr float kTap = 0.6f, kRead = 1;  // seconds
}

// The first known order that asks for all foods of this pan and that no other pan holds complete.
// An empty pan fits the first such order; one with food 3 in it passes over {1, 2} and takes {3,
// 5}.
int Game47Cook::OrderFor(int pan) const {
  const Game47Menus& orders = kitchen_.Menus();
  const auto& pans = kitchen_.Pens();
  const Foods& inside = kitchen_.Pen(pan).pen.Ids();
  for (size_t menu = 0; menu < orders.Menus().size(); ++menu) {
    const Foods& foods = orders.Menus()[menu];
    const auto isAsked = [&](int id) {
      return std::find(foods.begin(), foods.end(), id) != foods.end();
    };
    const auto isMade = [&](const Ref<Game47PenItem>& other) {
      return other != &kitchen_.Pen(pan) && !other->pen.Ids().empty() &&
             orders.CheckMenuDuplicate(other->pen.Ids()) == static_cast<int>(menu);
    };
    if (isKnown_[menu] && !foods.empty() && std::all_of(inside.begin(), inside.end(), isAsked) &&
        std::none_of(pans.begin(), pans.end(), isMade))
      return static_cast<int>(menu);
  }
  return -1;
}

Gesture Game47Cook::Fill(int pan) const {
  Game47PenItem& item = kitchen_.Pen(pan);
  const int menu = OrderFor(pan);
  if (menu < 0 && item.pen.Ids().empty()) return {};
  // The shelf fills only the chosen pan, so choosing comes first. A tap on a pan that is chosen
  // already empties it, which the next line relies on.
  if (kitchen_.SelectPenIndex() != pan) return {*item.penBody, kTap};
  if (menu < 0) return {*item.penBody, kTap};  // nobody wants that: away with it
  const Foods& foods = kitchen_.Menus().Menus()[static_cast<size_t>(menu)];
  for (const auto& food : kitchen_.Shelf())
    if (const Foods& in = item.pen.Ids();
        std::find(foods.begin(), foods.end(), food->Id) != foods.end() &&
        std::find(in.begin(), in.end(), food->Id) == in.end())
      return {*food, in.empty() && !kitchen_.HasViews() ? kTap + kRead : kTap};
  return {*item.btnFire, kTap};
}

Gesture Game47Cook::Next(bool right) const {
  const auto find = [this](Game47PenStatu statu) { return kitchen_.FindPen(statu); };
  const int done = find(Game47PenStatu::Done);
  // To get it wrong he leaves a dish in its pan until it burns; with none on the fire he goes on
  // as usual until there is one.
  if (!right && (done >= 0 || find(Game47PenStatu::Cooking) >= 0))
    return Gesture::Wait(kitchen_, [this] { return kitchen_.HasBurnt() || !kitchen_.IsOpen(); });
  const auto unread = std::count(isKnown_.begin(), isKnown_.end(), false);
  // Two unread orders keep him for 0.6 + 2 * 1 = 2.6 s.
  if (!kitchen_.isKitchen) return {*kitchen_.switchBtn, kTap + kRead * static_cast<float>(unread)};
  if (done >= 0) return {*kitchen_.Pen(done).btnFire, kTap};
  if (const int burnt = find(Game47PenStatu::Failed); burnt >= 0)
    return {*kitchen_.Pen(burnt).btnFire, kTap};
  const int selected = kitchen_.SelectPenIndex();
  // The pan in hand comes first, then one with foods in it, and only then an empty one, so that
  // begun dishes get finished.
  int free = selected >= 0 && kitchen_.Pen(selected).pen.IsOpen() ? selected : -1;
  if (free < 0) free = find(Game47PenStatu::Full);
  if (free < 0) free = find(Game47PenStatu::Empty);
  if (free >= 0)
    if (const Gesture next = Fill(free); !next.fingers.empty()) return next;
  // Nothing that is known can be cooked: look for new orders, or wait for a pan.
  if (unread) return {*kitchen_.switchBtn, kTap};
  return Gesture::Wait(kitchen_, [this, find, free] {
    return !kitchen_.IsOpen() || find(Game47PenStatu::Done) >= 0 || kitchen_.HasBurnt() ||
           (free < 0 ? find(Game47PenStatu::Empty) >= 0 : OrderFor(free) >= 0);
  });
}

}  // namespace game47
