#pragma once
#include "engine/controls/Button.h"
#include "game/kit/DragPlaces.h"
#include "games/game26/Game26ImageItem.h"

namespace game26 {

// One try: a cloth and a slot for each of its regions. It is filled, dyed, and then tells what it
// has shown; its plants can be used again.
class Game26OperatingAreaItem : public Component {
  COMPONENT(Game26OperatingAreaItem, Component)
 public:
  Ref<Button> OkBtn, ReuseBtn;
  Ref<SceneObject> ImageParent, ChooseItemGrop;
  Ref<Text> Num;
  Optional<Game26ImageItem> game26ImageItem;
  std::vector<int> sprites;  // the plants that it was dyed with

  static float SlotScale(int slots);

  void Init(const std::string& cloth, int slots, int number);
  const std::vector<DragPlace*>& Slots() const { return slots_; }
  // From now on the plants lie in it for good.
  void Keep(const std::vector<int>& plants);
  void OfferReuse();

 private:
  std::vector<DragPlace*> slots_;
};

}  // namespace game26
