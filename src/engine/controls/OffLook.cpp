/*
 * Swaps the colors and the sprite of a picture for flat ones and later puts the kept ones back.
 */
#include "engine/controls/OffLook.h"

namespace engine {

EXPOSE(OffLook, offColor, offLabel)

void OffLook::Show(bool isOff) {
  auto* ground = Host().Get<Image>();
  // A repeated call ends here, or the off colors would be kept as the usual ones.
  if (!ground || std::exchange(isOff_, isOff) == isOff) return;
  if (isOff) {
    sprite_ = ground->GetSprite();
    for (Graphic* each : Host().GetAllBelow<Graphic>()) {
      usual_.push_back({each, each->GetColor()});
      each->SetColor(each == ground ? offColor : offLabel);
    }
  } else {
    for (const Usual& each : std::exchange(usual_, {}))
      if (each.graphic) each.graphic->SetColor(each.color);
  }
  if (!sprite_) return;
  ground->SetSprite(isOff ? SpriteRef() : sprite_);
  ground->SetRadius(isOff ? Host().Height() / 2 : 0);
}

}  // namespace engine
