/*
 * Builds one row of the puzzle and later freezes it. Init makes the cloth and its slots, and has
 * to run once, below a SingleGameBase, before the others are of use. After the dyeing, Keep notes
 * the plants and lays fixed pictures of them into the slots, and OfferReuse then brings in the
 * button that hands them on.
 */
#include "games/game26/Game26OperatingAreaItem.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"
#include "games/game26/Game26ChooseItem.h"

namespace game26 {

EXPOSE(Game26OperatingAreaItem, OkBtn, ReuseBtn, ImageParent, ChooseItemGrop, Num, game26ImageItem,
       sprites, Init, Keep)

namespace {
constexpr float kStep = 174;
int ColumnsOf(int slots) { return slots > 4 ? 3 : 2; }
}  // namespace

float Game26OperatingAreaItem::SlotScale(int slots) { return ColumnsOf(slots) == 3 ? 0.74f : 1; }

void Game26OperatingAreaItem::Init(const std::string& cloth, int slots, int number) {
  HOTFIX(cloth, slots, number);
  auto& game = *Host().GetAbove<SingleGameBase>();
  Num->SetText(std::to_string(number));
  game26ImageItem = game.Make(cloth, &*ImageParent).Get<Game26ImageItem>();
  const int columns = ColumnsOf(slots), rows = (slots + columns - 1) / columns;
  const float scale = SlotScale(slots);
  for (int slot = 0; slot < slots; ++slot) {
    // Lines are centred, a shorter last one too. Five slots make three columns and two lines: x is
    // -1, 0, 1 above and -0.5, 0.5 below, y is 0.5 and -0.5, all times 174 * 0.74.
    const int row = slot / columns, inRow = std::min(columns, slots - row * columns);
    auto* place = game.Make("Game26Slot", &*ChooseItemGrop).Get<DragPlace>();
    place->Host().SetScale(scale);
    place->Host().SetPosition(
        Vec2{static_cast<float>(slot % columns) - static_cast<float>(inRow - 1) / 2,
             static_cast<float>(rows - 1) / 2 - static_cast<float>(row)} *
        (kStep * scale));
    slots_.push_back(place);
  }
}

void Game26OperatingAreaItem::Keep(const std::vector<int>& plants) {
  HOTFIX(plants);
  sprites = plants;
  OkBtn->Host().SetActive(false);
  auto& game = *Host().GetAbove<SingleGameBase>();
  for (size_t slot = 0; slot < slots_.size(); ++slot) {
    auto* item = game.Make("Game26ChooseItem", &slots_[slot]->Host()).Get<Game26ChooseItem>();
    // There must be a plant for each slot, or `at` throws.
    item->Show(plants.at(slot));
    if (item->shadow) item->shadow->SetActive(false);
  }
}

void Game26OperatingAreaItem::OfferReuse() {
  ReuseBtn->Host().SetActive(true);
  Tween::Scale(ReuseBtn->Host(), 1, 0.2f).From(0.6f).With(Ease::OutBack);
}

}  // namespace game26
