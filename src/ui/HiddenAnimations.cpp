/*
 * Keeps a list of animations without duplicates, drops the finished ones each frame and moves
 * those that aren't running themselves.
 */
#include "ui/HiddenAnimations.h"

EXPOSE(HiddenAnimations)

void HiddenAnimations::Add(Entry entry) {
  for (const Entry& known : animations_)
    if (known.animation == entry.animation) return;
  animations_.push_back(std::move(entry));
}

void HiddenAnimations::OnAnimate() {
  std::erase_if(animations_, [](const Entry& entry) {
    return !entry.animation || !entry.isPlaying(*entry.animation);
  });
  // A copy, since an animation's end action may add another and so invalidate the loop's
  // iterators.
  const auto animations = animations_;
  for (const Entry& entry : animations)
    if (entry.animation && !entry.animation->IsRunning()) entry.animation->OnAnimate();
}
