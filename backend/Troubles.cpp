/*
 * Picks the first waiting trouble that fits a request, by a part of its path or by its message's
 * number or name, and counts it down.
 */
#include "backend/Troubles.h"

#include <algorithm>

namespace backend {

template <class Match>
std::optional<Trouble> Troubles::Take(Match match) {
  const auto found = std::ranges::find_if(
      waiting_, [&](const Trouble& each) { return each.at.empty() || match(each.at); });
  if (found == waiting_.end()) return {};
  const Trouble trouble = *found;
  // With `times` at 2 the second match removes it; one added with 0 stays until `Clear`.
  if (found->times > 0 && --found->times == 0) waiting_.erase(found);
  return trouble;
}

std::optional<Trouble> Troubles::TakeForPath(std::string_view path) {
  return Take([&](const std::string& at) { return path.find(at) != path.npos; });
}

std::optional<Trouble> Troubles::TakeForMessage(int id, std::string_view name) {
  return Take([&](const std::string& at) { return at == name || at == std::to_string(id); });
}

}  // namespace backend
