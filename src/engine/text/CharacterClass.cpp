/*
 * Sorts a code point into the flags that line breaking and the choice of a font go by, using
 * ranges and three lists of characters. The flags don't exclude each other: 、 is wide and noStart
 * at once, and U+3000 is a space and wide. Only space and hidden are kept apart.
 */
#include "engine/text/CharacterClass.h"

#include <string_view>

namespace engine {
namespace {
constexpr std::u32string_view kNoStart =
    U"!%),.:;?]}"
    U"¢°·’”†‡›‰′″℃…‥—～〜、。〃々〉》」』】〕〗〞ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ・"
    U"！％），．：；？］｝￠";
constexpr std::u32string_view kNoEnd = U"$([{£¥‘“‹〈《「『【〔〖〝＄（［｛￡￥";
// Characters below the emoji planes that show as colour pictures by themselves.
constexpr std::u32string_view kEmoji =
    U"⌚⌛⏩⏪⏫⏬⏰⏳◽◾☔☕♈♉♊♋♌♍♎♏♐♑♒♓♿⚓⚡⚪⚫⚽⚾⛄⛅⛎⛔⛪⛲⛳⛵⛺⛽✅✊✋✨❌"
    U"❎❓❔❕❗➕➖➗➰➿⬛⬜⭐⭕";
}  // namespace

CharacterClass CharacterClass::Of(char32_t c) {
  CharacterClass result;
  result.space = c == ' ' || c == '\t' || c == 0x3000 || (c >= 0x2000 && c <= 0x200A);
  result.hidden = c < ' ' || c == 0x7F || (c >= 0x200B && c <= 0x200F) ||
                  (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF ||
                  (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0xE0000 && c <= 0xE0FFF);
  // Of the spaces only the tab also passes the test for control characters above, being below ' '.
  // It has to count as a space, so hidden is taken back.
  if (result.space) result.hidden = false;
  result.accent = c >= 0x300 && c < 0x370;
  result.emoji = (c >= 0x1F000 && c < 0x20000) || kEmoji.find(c) != kEmoji.npos;
  result.wide = result.emoji || (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7A4) ||
                (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) ||
                (c >= 0x20000 && c < 0x40000) || (c >= 0x2010 && c < 0x2E00);
  result.noStart = kNoStart.find(c) != kNoStart.npos;
  result.noEnd = kNoEnd.find(c) != kNoEnd.npos;
  return result;
}

bool ContinuesEmoji(char32_t c) {
  return c == 0x200D || c == 0xFE0F || c == 0x20E3 || (c >= 0x1F3FB && c <= 0x1F3FF) ||
         (c >= 0xE0020 && c <= 0xE007F);
}

}  // namespace engine
