/*
 * Collects the attributes of one template element that concern the object itself and then writes
 * them to a SceneObject. Take parses one attribute at a time into an optional, Fill may then close
 * axes that are still free, and Apply comes last. Apply passes on just what was given, except for
 * size, edges and offset, which it sets on every call.
 */
#include "engine/template/Placement.h"

#include "engine/scene/Stage.h"

namespace engine {

// In Reader, a name refused here becomes a field of the component instead.
bool Placement::Take(std::string_view name, const std::string& value) {
  struct NumberName {
    std::string_view name;
    Number Placement::* number;
  };
  static constexpr NumberName kNumbers[] = {{"left", &Placement::left_},
                                            {"right", &Placement::right_},
                                            {"top", &Placement::top_},
                                            {"bottom", &Placement::bottom_},
                                            {"x", &Placement::x_},
                                            {"y", &Placement::y_},
                                            {"width", &Placement::width_},
                                            {"height", &Placement::height_},
                                            {"opacity", &Placement::opacity_},
                                            {"touchMargin", &Placement::touchMargin_},
                                            {"grow", &Placement::grow_},
                                            {"column", &Placement::column_}};
  for (const NumberName& known : kNumbers)
    if (known.name == name) {
      this->*known.number = Value(value).As<float>();
      return true;
    }
  // Angles written as one number turn the object about z alone: "90" gives {0, 0, 90}. A value
  // with a space in it is read as a whole Vec3.
  if (name == "pivot")
    pivot_ = Value(value).As<Vec2>();
  else if (name == "scale")
    scale_ = Value(value).As<Vec2>();
  else if (name == "angles")
    angles_ = value.find(' ') == std::string::npos ? Vec3{0, 0, Value(value).As<float>()}
                                                   : Value(value).As<Vec3>();
  else if (name == "active")
    active_ = Value(value).AsBool();
  else if (name == "clip")
    clip_ = Value(value).AsBool();
  else if (name == "ignoresLayout")
    ignoresLayout_ = Value(value).AsBool();
  else if (name == "touch")
    touch_ = Value(value).As<Touch>();
  else
    return false;
  return true;
}

void Placement::Fill(bool width, bool height) {
  // One given edge is enough to leave the axis alone, since a second one at 0 would stretch the
  // object.
  if (width && !left_ && !right_) left_ = right_ = 0;
  if (height && !top_ && !bottom_) top_ = bottom_ = 0;
}

void Placement::Apply(SceneObject& object) const {
  if (pivot_) object.SetPivot(*pivot_);
  const Vec2 size = object.ExtraSize();
  object.SetExtraSize({width_.value_or(size.x), height_.value_or(size.y)});
  // On both sides of the column.
  const float beside = column_ ? std::max(0.f, (Stage::CanvasSize().x - *column_) / 2) : 0;
  // With a canvas 1000 wide and a column of 600, beside is 200, so edges of 0 become 200. An edge
  // that wasn't given stays NAN, as NAN plus a number is NAN.
  object.Pin(left_.value_or(NAN) + beside, right_.value_or(NAN) + beside, top_.value_or(NAN),
             bottom_.value_or(NAN));
  // Read after Pin and added to, so x and y shift the object from where it stands then.
  object.SetOffset(object.Offset() + Vec2{x_.value_or(0), y_.value_or(0)});
  if (angles_) object.SetAngles(*angles_);
  if (scale_) object.SetScale(*scale_);
  if (opacity_) object.SetOpacity(*opacity_);
  if (touchMargin_) object.SetTouchMargin(*touchMargin_);
  if (touch_) object.SetTouchMode(*touch_);
  if (clip_) object.SetClips(*clip_);
  if (ignoresLayout_) object.SetIgnoresLayout(*ignoresLayout_);
  if (grow_) object.SetGrow(*grow_);
  if (active_) object.SetActive(*active_);
}

}  // namespace engine
