#pragma once
#include "engine/Engine.h"

// The ring of a page that is loading: it turns while its arc grows from one end and shrinks towards
// the other.
class RingLoading : public Component {
  COMPONENT(RingLoading, Component)
 public:
  // With a radial fill.
  Ref<Image> loadingIcon;

  void OnEnable() override;
  void OnAnimate() override;

 private:
  bool increaseStatu = true;
  float fill_ = 0;
};
