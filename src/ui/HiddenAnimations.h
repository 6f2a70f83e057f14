#pragma once
#include <vector>

#include "engine/Engine.h"

// Moves the animations that go on while their objects are hidden.
class HiddenAnimations : public Component {
  COMPONENT(HiddenAnimations, Component)
 public:
  // Until it has played to its end.
  template <class T>
  static void Add(T& animation) {
    Stage::Manager<HiddenAnimations>().Add(
        {&animation, [](Component& it) { return static_cast<T&>(it).IsPlaying(); }});
  }
  void OnAnimate() override;

 private:
  struct Entry {
    Ref<Component> animation;
    bool (*isPlaying)(Component&);
  };
  void Add(Entry entry);

  std::vector<Entry> animations_;
};
