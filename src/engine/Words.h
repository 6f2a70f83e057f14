#pragma once
#include <string>
#include <string_view>
#include <vector>

// What is done to texts everywhere. Letters are those of ASCII, as names of files, fonts and tables
// have them.
namespace engine {

// The pieces between blanks, or between any of the given characters; empty ones are left out.
std::vector<std::string> Words(std::string_view text, std::string_view between = " ");

// Without the blanks and line ends around it: also without the wide ones of Chinese keyboards and
// those that have no width.
std::string_view Trimmed(std::string_view text);

// Without any " ", also between its words. Other blanks stay.
std::string WithoutBlanks(std::string_view text);

std::string LowerCase(std::string_view text);
bool SameButForCase(std::string_view a, std::string_view b);

}  // namespace engine
