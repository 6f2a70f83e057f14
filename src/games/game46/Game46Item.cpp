/*
 * Paints the icing of one share as a stack of plain images under the component's own object. Lay
 * throws away what was there, calls Spread once per layer from the bottom up, and ends with a
 * gloss spot on each piece. Nothing is kept between calls, so a changed share is simply laid
 * again.
 */
#include "games/game46/Game46Item.h"

#include <iterator>

#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game46 {

EXPOSE(Game46Item)
EXPOSE(Game46Icing)

void Game46Icing::Lay(const std::vector<Vec2>& places, float size, int color, Look look) {
  constexpr const char* kIcing[][2]{{"#FF6F9F", "#C42C62"}, {"#4FA3F7", "#1E62B4"},
                                    {"#A57BFF", "#6336C9"}, {"#F5A623", "#AD6A00"},
                                    {"#25BFC4", "#0C7A80"}, {"#F0705A", "#A93722"}};
  constexpr const char* kRight[]{"#27B878", "#0E7D4A"};
  // Colours past the sixth start over: 7 takes the pair at index 1.
  const auto& both =
      look == Look::Right ? kRight : kIcing[static_cast<size_t>(color) % std::size(kIcing)];
  const engine::Color face = ColorOf(both[0]), foot = ColorOf(both[1]);
  Host().DestroyChildren();
  // Later children cover earlier ones, so the wider white layer goes first and shows as a rim
  // around the share.
  if (look == Look::Drawn) Spread(places, size * 1.11f, {}, {1, 1, 1, 1});
  Spread(places, size, {0, -9}, foot);
  Spread(places, size, {}, face);
  for (const Vec2 place : places) {
    SceneObject* gloss = SceneObject::Create("gloss", &Host());
    gloss->SetSize({size * 0.2f, size * 0.2f});
    gloss->SetPosition(place + Vec2{-size, size} * 0.28f);
    auto* image = gloss->Add<Image>();
    image->SetSprite(Host().GetAbove<SingleGameBase>()->GetSpriteByDefaultAB("gloss"));
    image->SetColor({1, 1, 1, 0.5f});
  }
}

// A round spot on each piece, and what joins it to the one before.
void Game46Icing::Spread(const std::vector<Vec2>& places, float size, Vec2 shift,
                         const engine::Color& color) {
  const auto add = [&](Vec2 place, Vec2 area, float radius) {
    SceneObject* spot = SceneObject::Create("spot", &Host());
    spot->SetSize(area);
    spot->SetPosition(place + shift);
    auto* image = spot->Add<Image>();
    image->SetColor(color);
    image->SetRadius(radius);
  };
  for (size_t i = 0; i < places.size(); ++i) {
    add(places[i], {size, size}, size * 0.19f);
    if (i == 0) continue;
    const Vec2 way = places[i] - places[i - 1];
    // At a step of 100 and a size of 94, neighbours side by side get 100 by 94; its square corners
    // fill the notches between the rounded spots.
    add((places[i] + places[i - 1]) / 2,
        {std::max(std::abs(way.x), size), std::max(std::abs(way.y), size)}, 0);
  }
}

}  // namespace game46
