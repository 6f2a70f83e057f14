#pragma once
#include <string>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

namespace engine {

// A picture, or a plain box without one: tinted, nine-sliced where the picture has a border, partly
// filled, with rounded corners, a line around it and a second colour that it runs into.
class Image : public Graphic {
  COMPONENT(Image, Graphic)
 public:
  enum class Fill { None, FromLeft, FromRight, FromTop, FromBottom, Radial };

  const SpriteRef& GetSprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite);
  void SetSprite(std::nullptr_t) { SetSprite(SpriteRef()); }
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
  // The line around it; none with a width of 0.
  void SetBorder(float width, const Color& color);

  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  void Build(Shape& shape) override;
  Rect Bounds() override { return Area(); }
  float CornerRadius() const override { return radius; }
  bool IsOpaqueAt(Vec2 local) override;
  void Changed() override;
  void CopyFrom(const Component& other) override;

 protected:
  // The colour at a place of something that covers `area`.
  Color ColorAt(Vec2 place, const Rect& area) const;

 private:
  // A rectangle and the piece of the picture that fills it.
  struct Cell {
    Rect place, part;
  };
  // Where the picture is drawn, with its margin outside of the object.
  Rect Area() const;
  // One, or nine for a picture with a border.
  std::vector<Cell> Cells(const Rect& area) const;
  void AddCells(Shape& shape, const Rect& area, uint8_t texture, const Color* plain) const;
  void AddRingEnds(Shape& shape, const Rect& area) const;
  Rect RoundedPart(Rect area) const;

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
  std::string found_;  // the path that `sprite_` was found by
};

}  // namespace engine
