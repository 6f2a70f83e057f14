/*
 * Lays out the numbers of one line and fades its light in or out. Show sets size, plate and
 * numbers for a round, and RepState then takes each new verdict on the line.
 */
#include "games/game4/Game4Answer.h"

#include "engine/motion/Tween.h"

namespace game4 {

EXPOSE(Game4Answer, plate, select, AnswerTipsNode)

void Game4Answer::Show(const std::vector<int>& numbers, bool isRow) {
  constexpr float kApart = 46;
  Host().SetSize(isRow ? Vec2{2 * kCell, kCell} : Vec2{kCell, 2 * kCell});
  isEmpty_ = numbers.empty();
  constexpr float kNothing = 0.4f;
  plate->SetOpacity(isEmpty_ ? kNothing : 1);
  size_t slot = 0;
  for (SceneObject* tip : AnswerTipsNode->Children()) {
    tip->SetActive(slot < numbers.size());
    if (slot < numbers.size()) {
      const float at =
          (static_cast<float>(slot) - static_cast<float>(numbers.size() - 1) / 2) * kApart;
      // Centres the numbers on the plate: three of them stand at -46, 0 and 46. In a column the
      // sign is turned, so that the first is on top.
      tip->SetPosition(isRow ? Vec2{at, 0} : Vec2{0, -at});
      tip->Get<Text>()->SetText(std::to_string(numbers[slot]));
    }
    ++slot;
  }
}

bool Game4Answer::RepState(bool isCorrect) {
  // Stores the new verdict and stops when it is the old one, so repeated checks don't restart the
  // fade.
  if (std::exchange(isCorrect_, isCorrect) == isCorrect) return false;
  // A line without cards has nothing to turn green.
  Tween::Opacity(*select, isCorrect && !isEmpty_ ? 1 : 0, 0.12f);
  return isCorrect;
}

}  // namespace game4
