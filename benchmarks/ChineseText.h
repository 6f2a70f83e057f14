#pragma once
#include <string>

// A text of any length, made of 600 characters in everyday use.
std::string ChineseText(int first, int length);
