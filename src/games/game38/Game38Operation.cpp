/*
 * Lets the user set the four times of the breath on wheels. A wheel that comes to rest calls
 * onChanged, which leads to SetNum; that writes straight into the fields of caManeger and then
 * tells onSet. The other way round, caManeger's onPhase colours the wheel of the running phase.
 */
#include "games/game38/Game38Operation.h"

#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "game/kit/ColorOf.h"
#include "ui/PointerListener.h"

namespace game38 {

EXPOSE(Game38Item, childCenter, textParent, IsNeedZore, textCount, ShowNum, Init)
EXPOSE(Game38Operation, caManeger, operationCa, clickParent, icon, label, items, SetNum, Refresh,
       Switch, IsShown, Init)

void Game38Item::Init() {
  HOTFIX();
  std::vector<int> numbers;
  // Counts down, so 32 comes first and the last row is 1, or 0 where IsNeedZore is set.
  for (int number = textCount; number >= (IsNeedZore ? 0 : 1); --number) numbers.push_back(number);
  textParent->Show(
      numbers, [](int number) { return number; },
      [](Text& row, int number) { row.SetText(std::to_string(number)); });
  childCenter->Init();
  childCenter->onItemChanged.Add(this, [this](SceneObject& item, float distance) {
    // Rows are found by name, and the name is the number itself; ShowNum relies on the same. Only
    // distance 0 counts, so rows that merely roll past change nothing.
    if (distance == 0 && onChanged) onChanged(std::atoi(item.Name().c_str()));
  });
}

void Game38Item::ShowNum(int number) {
  HOTFIX(number);
  childCenter->SetCenter(std::to_string(number));
}

void Game38Item::SetWarm(bool isWarm) {
  const Color color = ColorOf(isWarm ? "#FFE3B5" : "#FFFFFF");
  for (Text* text : childCenter->Host().GetAllBelow<Text>()) text->SetColor(color);
}

void Game38Operation::Init(Game38CaManeger& breath) {
  HOTFIX(breath);
  caManeger = &breath;
  PointerListener::SetClick(clickParent, this, &Game38Operation::Switch);
  // Entry i belongs to phase i, as in SetNum, so items must follow this order and hold no more
  // than four wheels.
  const int times[] = {caManeger->inhaleTime, caManeger->stopTime1, caManeger->expirationTime,
                       caManeger->stopTime2};
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->Init();
    // Set before onChanged is attached, so that placing the first number doesn't pass for a turn
    // by the user.
    items[i]->ShowNum(times[i]);
    items[i]->onChanged = [this, id = static_cast<int>(i)](int value) { SetNum(id, value); };
  }
  caManeger->onPhase = [this](int phase) {
    for (size_t i = 0; i < items.size(); ++i) items[i]->SetWarm(static_cast<int>(i) == phase);
  };
}

void Game38Operation::SetNum(int id, int value) {
  HOTFIX(id, value);
  int* const times[] = {&caManeger->inhaleTime, &caManeger->stopTime1, &caManeger->expirationTime,
                        &caManeger->stopTime2};
  // A wheel that comes back to its old number ends here, and onSet isn't called.
  if (id < 0 || id > 3 || *times[id] == value) return;
  *times[id] = value;
  if (onSet) onSet();
}

void Game38Operation::Refresh() {
  HOTFIX();
  Show(false, 0);
}

void Game38Operation::Switch() {
  HOTFIX();
  Show(!isShown_, 0.25f);
}

void Game38Operation::Show(bool isShown, float seconds) {
  isShown_ = isShown;
  label->SetTextId(isShown ? "game38.fold" : "game38.unfold");
  icon->SetAngle(isShown ? 0 : 180);
  // Unseen, but active: where a wheel still rolls, the number at which it stops counts.
  operationCa->SetTakesTouches(isShown);
  Tween::Scale(*operationCa, isShown ? 1 : 0.92f, seconds).With(Ease::OutQuad);
  Tween::Opacity(*operationCa, isShown ? 1 : 0, seconds);
}

}  // namespace game38
