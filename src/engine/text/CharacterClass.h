#pragma once

namespace engine {

// What a character means for line breaks and for the choice of its font.
struct CharacterClass {
  bool wide = false;     // Chinese, Japanese, symbols: a line may break on both sides
  bool noStart = false;  // closing marks never begin a line
  bool noEnd = false;    // opening marks never end one
  bool space = false;
  bool hidden = false;  // joiners and control characters
  bool emoji = false;   // has a colour picture unless told otherwise
  // Stands on the letter before it. Fonts for Chinese have some, but can set them on few letters.
  bool accent = false;

  static CharacterClass Of(char32_t c);
};

// Whether a character continues the emoji before it: skin tones, joiners, tags, the keycap.
bool ContinuesEmoji(char32_t c);
inline bool IsFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }

}  // namespace engine
