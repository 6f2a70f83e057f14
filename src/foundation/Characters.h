#pragma once
#include <cstddef>
#include <string_view>

// Where the last character that a reader sees begins: an emoji of several parts, a flag and a
// letter with its accents are one. 0 for an empty text.
size_t LastCharacter(std::string_view text);
