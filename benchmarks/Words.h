#pragma once
#include <string>

// Chinese texts of any length made of characters in everyday use.
std::string Characters(int first, int count);
// How many different ones there are.
inline constexpr int kCharacters = 600;
