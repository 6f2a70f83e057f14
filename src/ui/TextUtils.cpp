/*
 * Rolls numbers in texts towards their targets. Begin adds a Roll to the list of the stage's
 * TextUtils, and OnAnimate moves each one on by its own clock, rewrites its text and drops it when
 * its time is up.
 */
#include "ui/TextUtils.h"

#include <charconv>
#include <cmath>

#include "foundation/MiscUtils.h"

EXPOSE(TextUtils, (NumRollAnimation, const Ref<Text>&, float, std::string_view, Action),
       (NumRollAnimation, const Ref<Text>&, float, float, std::string_view, Action))

void TextUtils::NumRollAnimation(const Ref<Text>& text, float num, std::string_view format,
                                 Action endAction) {
  Begin({text, num, RollTime, 0, 0, true, std::string(format), std::move(endAction)});
}

void TextUtils::NumRollAnimation(const Ref<Text>& text, float num, float time,
                                 std::string_view format, Action endAction) {
  // OnAnimate divides by the time, so only a positive one may become a roll.
  if (time > 0)
    Begin({text, num, time, 0, 0, false, std::string(format), std::move(endAction)});
  else
    endAction();
}

void TextUtils::Begin(Roll roll) {
  auto& rolls = Stage::Manager<TextUtils>().rolls_;
  // An older roll on this text loses the text but stays in the list, so its end action still comes
  // when its time is up.
  for (Roll& older : rolls)
    if (older.text == roll.text) older.text = nullptr;
  roll.from = Shown(roll);
  // What the text said before is not to be seen among the numbers.
  if (roll.text) roll.text->SetText(MiscUtils::Format(roll.format, roll.from));
  rolls.push_back(std::move(roll));
}

// The number in the text, if that is all that differs from the format.
float TextUtils::Shown(const Roll& roll) {
  const std::string text = roll.text ? roll.text->GetText() : "";
  std::string digits = text.substr(std::min(roll.format.find('{'), text.size()));
  // from_chars would stop at a comma: "1,250" has to become "1250" first.
  std::erase(digits, ',');
  float number = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // If formatting the number again doesn't give the same text, something else stood there and the
  // roll starts from 0.
  return MiscUtils::Format(roll.format, number) == text ? number : 0;
}

void TextUtils::OnAnimate() {
  std::vector<Action> ended;
  for (Roll& roll : rolls_) {
    roll.passed += roll.isRealTime ? Clock::RealDelta() : Clock::Delta();
    const float part = std::min(roll.passed / roll.time, 1.0f);
    if (roll.text)
      roll.text->SetText(MiscUtils::Format(roll.format, std::lerp(roll.from, roll.num, part)));
    if (part == 1) ended.push_back(std::move(roll.end));
  }
  std::erase_if(rolls_, [](const Roll& roll) { return roll.passed >= roll.time; });
  // Only after both passes over rolls_, since an end action may start another roll, and Begin adds
  // to that list.
  for (const Action& end : ended) end();
}
