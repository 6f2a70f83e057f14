#pragma once
#include <memory>
#include <string>

#include "engine/draw/Graphic.h"

namespace engine {

class Picture;
class Sprite;
using SpriteRef = std::shared_ptr<const Sprite>;

// A picture, or a plain box without one: tinted, nine-sliced where the picture has a border, partly
// filled, with rounded corners, a line around it and a second colour that it runs into.
class Image : public Graphic {
  COMPONENT(Image, Graphic)
 public:
  enum class Fill { None, FromLeft, FromRight, FromTop, FromBottom, Radial };

  const SpriteRef& GetSprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite);
  // "Common/Button/close": the sheet and the picture's name; an unknown one gives none and a log
  // line.
  void SetSprite(std::string_view path);
  // A picture made or loaded at run time.
  void SetPicture(const Picture& picture);
  // The size of the picture itself.
  void SetNativeSize();

  void SetFill(Fill kind, float amount);
  void SetFillAmount(float amount) { SetFill(fill, amount); }
  float FillAmount() const { return fillAmount; }
  void SetRadius(float value);
  void SetGradient(const Color& end, float degrees = 90);

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  void Build(Shape& shape) override;
  bool IsOpaqueAt(Vec2 local) override;
  void Changed() override;
  void CopyFrom(const Component& other) override;

 private:
  std::string sprite;
  Fill fill = Fill::None;
  float fillAmount = 1;
  // Radial fills start at this angle (0: top) and go clockwise.
  float fillStart = 0;
  bool fillClockwise = true;
  float radius = 0;
  // The colour at the far end; the angle is that of the look: 90 runs from left to right, 180 down.
  Color gradient{0, 0, 0, 0};
  float gradientAngle = 90;
  float border = 0;
  Color borderColor;
  // Keeps the picture's proportions inside the rectangle.
  bool keepAspect = false;

  SpriteRef sprite_;
};

}  // namespace engine
