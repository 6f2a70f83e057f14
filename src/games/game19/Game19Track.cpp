/*
 * Places a bus's animals according to the time handed in, and lets them board at its door. Show()
 * makes one hidden actor for each entry of coming_, in the same order, so that one index serves
 * both lists. aboard_ counts those who have boarded and is the index at which Move() goes on, so
 * time must not run backwards.
 */
#include "games/game19/Game19Track.h"

#include <cmath>

#include "engine/motion/Tween.h"

namespace game19 {

EXPOSE(Game19Track, bus, actors)

namespace {
constexpr float kDoor = 252;    // from the left edge
constexpr float kBeyond = 100;  // behind the right one
}  // namespace

void Game19Track::Show(const GenInfo& info, float moveTime) {
  coming_ = info.genConfig;
  moveTime_ = moveTime;
  aboard_ = 0;
  auto& game = *Host().GetAbove<SingleGameBase>();
  for (const ActorInfo& actor : coming_) {
    SceneObject& made = game.Make("Game19Actor", actors.Get());
    made.Find("pic")->Get<Image>()->SetSprite(
        game.GetSpriteByDefaultAB("animal" + std::to_string(actor.type)));
    made.SetActive(false);
  }
}

void Game19Track::Move(float time) {
  const float width = Host().Width();
  const auto animals = actors->Children();
  // They are all as fast, so they arrive in their order.
  for (size_t i = static_cast<size_t>(aboard_); i < coming_.size(); ++i) {
    const float age = time - coming_[i].begins;
    if (age < 0) break;
    SceneObject& actor = *animals[i];
    actor.SetActive(true);
    // With a width of 1000 and a moveTime_ of 4, age 2 gives 1100 - 500 = 600 from the left edge,
    // which is x = 100 from the middle.
    const float left = width + kBeyond - width / moveTime_ * age;
    const float step = std::sin(age * 11);
    actor.SetPosition({std::max(left, kDoor) - width / 2, std::abs(step) * 8});
    actor.Find("pic")->SetAngle(step * 6);
    // Board() raises aboard_, so later calls leave this actor to its tweens.
    if (left <= kDoor) Board(actor);
  }
}

void Game19Track::Board(SceneObject& actor) {
  ++aboard_;
  Tween::Scale(actor, 0.7f, 0.16f);
  Tween::Opacity(actor, 0, 0.16f);
  Host().GetAbove<SingleGameBase>()->PlayTempSound("JionBox");
}

void Game19Track::Leave() {
  // Ends after 0.95 seconds, within the second that Game19Node::Watch() waits before it hides the
  // street.
  Tween::Position(bus->Host(), bus->Host().Position() + Vec2{Host().Width() + 500, 0}, 0.95f)
      .With(Ease::InQuad);
}

}  // namespace game19
