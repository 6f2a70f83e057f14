#include "games/game53/Game53Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game53 {

EXPOSE(Game53Item, go, tail, icon, parachute, kind, HP, Show)

namespace {
struct Look {
  const char* sprite;
  const char* glow;
  float size, tail;  // the tail's width goes with the body
};
constexpr Look kLooks[] = {{"rock", "#C79BFF", 1, 1},
                           {"ice", "#7FE3FF", 0.9f, 0.62f},
                           {"gold", "#FFC84D", 1.2f, 1.1f},
                           {"capsule", "#8DF5E2", 0.9f, 0}};
// By the hits that are left.
constexpr float kSizes[kMostHits] = {0.72f, 0.86f, 1};

const Look& LookOf(Kind kind) { return kLooks[static_cast<size_t>(kind)]; }
}  // namespace

engine::Color Game53Item::Glow() const { return ColorOf(LookOf(kind).glow); }

void Game53Item::Show(const Game53ItemModel& model) {
  HOTFIX(model);
  kind = model.kind;
  HP = model.hits;
  // A rock that takes more than one hit wears an armour of metal.
  const bool isHard = kind == Kind::Rock && HP > 1;
  icon->SetSprite(Game().GetSpriteByDefaultAB(isHard ? "hard" : LookOf(kind).sprite));
  icon->SetNativeSize();
  tail->SetColor(Glow());
  tail->SetActive(kind != Kind::Capsule);
  tail->Host().SetScale({LookOf(kind).tail, 1});
  parachute->SetActive(kind == Kind::Capsule);
  go->SetScale(LookOf(kind).size);
  // Nothing hides a capsule, and only a touch on itself hits it.
  if (kind == Kind::Capsule)
    Host().SetTouchMargin(0);
  else
    Host().SetFirst();
}

bool Game53Item::Hit() {
  if (--HP <= 0) return true;
  const float size = LookOf(kind).size * kSizes[HP - 1];
  Tween::Scale(*go, size * 0.85f, 0.05f).Then(Tween::Scale(*go, size, 0.1f));
  return false;
}

}  // namespace game53
