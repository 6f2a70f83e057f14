#pragma once
#include <vector>

#include "engine/draw/Image.h"

namespace engine {

// How a picture with a control looks while that is switched off, in place of being dimmed: a flat
// box whose words can be read. Templates and styles write it as `offColor` and `offLabel`.
class OffLook : public Component {
  COMPONENT(OffLook, Component)
 public:
  void Show(bool isOff);

 private:
  Color offColor, offLabel;

  bool isOff_ = false;
  SpriteRef sprite_;
  // What it and all below it look like otherwise.
  struct Usual {
    Ref<Graphic> graphic;
    Color color;
  };
  std::vector<Usual> usual_;
};

}  // namespace engine
