#include "games/game52/Game52Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game52 {

EXPOSE(Game52Item, pictures)

void Game52Item::Show(const Biscuit& biscuit) {
  Host().SetSize(Vec2{static_cast<float>(biscuit.width), static_cast<float>(biscuit.height)} *
                 kCell);
  Bake(*pictures, biscuit, kCell, Game());
  for (SceneObject* picture : pictures->Children()) picture->SetTouchMode(engine::Touch::Opaque);
}

void Game52Item::Bake(SceneObject& on, const Biscuit& biscuit, float cell, SingleGameBase& game) {
  for (const Biscuit::Picture& picture : biscuit.pictures) {
    SceneObject* made = SceneObject::Create("biscuit" + std::to_string(picture.sprite), &on);
    made->SetSize(Vec2{picture.width, picture.height} * cell);
    made->SetPosition(Vec2{picture.x, picture.y} * cell);
    made->SetAngle(picture.angle);
    made->Add<Image>()->SetSprite(game.GetSpriteByDefaultAB(made->Name()));
  }
}

void Game52Item::Light() {
  for (SceneObject* picture : pictures->Children()) {
    SpriteRef light = Game().FindSprite(picture->Name() + "light");
    if (!light) continue;
    SceneObject* shine = SceneObject::Create("light", picture);
    shine->Fill();
    shine->Add<Image>()->SetSprite(std::move(light));
    Tween::Opacity(*shine, 1, 0.3f).From(0.f);
  }
}

}  // namespace game52
