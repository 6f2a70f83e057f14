/*
 * Measures how far an item lies from the middle of the view and moves the whole content by what is
 * missing. Turning the strip reorders its children and then undoes the shift this causes. The
 * glide keeps only the offset it started from and sets an absolute one in each step, so a move
 * made by others in between is overridden.
 */
#include "ui/ItemStrip.h"

Vec2 ItemStrip::MiddleIn(const SceneObject& above, const SceneObject& item) {
  return item.ToAbove(above, item.LocalRect().Center());
}

float ItemStrip::Offset(const SceneObject& item) const {
  const float offset = Along(MiddleIn(*view_, item) - view_->LocalRect().Center());
  return std::abs(offset) < 0.05f ? 0 : offset;
}

float ItemStrip::Distance(const SceneObject& item) const {
  // An item 200 long gives 0.25 when it lies 50 off and 1 when it lies 300 off. One without any
  // size gives 1, or 0 in the very middle, and is never divided by.
  const float offset = std::abs(Offset(item)), size = Along(item.Size());
  return offset < size ? offset / size : offset > 0 ? 1 : 0;
}

void ItemStrip::Move(float way) {
  if (way == 0) return;
  const Vec2 place = content_->Position();
  content_->SetPosition(place + (horizontal_ ? Vec2{way, 0} : Vec2{0, way}));
}

void ItemStrip::SetOffset(const SceneObject& item, float offset) { Move(offset - Offset(item)); }

SceneObject* ItemStrip::Nearest() const {
  SceneObject* nearest = nullptr;
  float least = 0;
  for (int i = 0; i < content_->ChildCount(); ++i) {
    SceneObject* item = content_->Child(i);
    if (!item->ActiveSelf()) continue;
    const float offset = std::abs(Offset(*item));
    if (nearest && offset >= least) continue;
    nearest = item;
    least = offset;
  }
  return nearest;
}

SceneObject* ItemStrip::Neighbour(const SceneObject& item, int step) const {
  for (int i = item.SiblingIndex() + step; i >= 0 && i < content_->ChildCount(); i += step)
    if (content_->Child(i)->ActiveSelf()) return content_->Child(i);
  return nullptr;
}

void ItemStrip::Turn(bool firstToEnd) {
  const int last = content_->ChildCount() - 1;
  if (last < 1) return;
  SceneObject* moved = content_->Child(firstToEnd ? 0 : last);
  SceneObject* stays = content_->Child(firstToEnd ? last : 0);
  // The new order may shift the row, so the item at the other end is measured first and put back
  // afterwards.
  const float before = Offset(*stays);
  moved->SetSiblingIndex(firstToEnd ? last : 0);
  SetOffset(*stays, before);
}

void StripGlide::Begin(const ItemStrip& strip, SceneObject& item, float seconds, float speed) {
  item_ = &item;
  from_ = strip.Offset(item);
  // The way that this speed would take it, in parts of the way that is left; 3 is the most that
  // doesn't run past the middle.
  push_ = from_ != 0 && !std::isnan(speed) ? std::clamp(-speed * seconds / from_, 0.0f, 3.0f) : 3;
  seconds_ = seconds;
  time_ = 0;
}

bool StripGlide::Step(ItemStrip strip, float passed) {
  if (!IsRunning()) return false;
  time_ += passed;
  // A glide of zero seconds is complete in its first step, without a division by zero.
  const float part = time_ < seconds_ ? time_ / seconds_ : 1, left = 1 - part;
  // This sets off at push_ times from_ per seconds_, which is the speed given unless it was
  // clamped. With a push_ of 3 it is the cube of `left`; above 3 it would change sign before the
  // end.
  strip.SetOffset(*item_, from_ * left * left * (1 + (2 - push_) * part));
  if (part == 1) Stop();
  return IsRunning();
}
