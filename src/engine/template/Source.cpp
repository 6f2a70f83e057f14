/*
 * Parses one XML text and keeps it, so that byte offsets from the parser can be turned into line
 * numbers for fault messages.
 */
#include "engine/template/Source.h"

#include <algorithm>
#include <cctype>

#include "engine/Words.h"

namespace engine {
namespace {

// "UIResources/Page/Game9Page/Prefab/Row" belongs to "game9".
std::string RoomOfPath(std::string_view path) {
  const std::string lower = LowerCase(path);
  // Searches from the right and passes over a "game" without digits: "Game9/GameList" still gives
  // "game9". At 0 it stops, since at - 1 would wrap around.
  for (size_t at = lower.rfind("game"); at != std::string::npos;
       at = at ? lower.rfind("game", at - 1) : std::string::npos) {
    size_t end = at + 4;
    while (end < lower.size() && std::isdigit(static_cast<unsigned char>(lower[end]))) ++end;
    if (end > at + 4) return lower.substr(at, end - at);
  }
  return {};
}

}  // namespace

Source::Source(std::string path, std::string text)
    : path_(std::move(path)), room_(RoomOfPath(path_)), text_(std::move(text)) {
  const auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result)
    error_ = At(result.offset, result.description());
  else if (!Top())
    error_ = At(0, "the template is empty");
}

std::string Source::At(ptrdiff_t offset, std::string_view text) const {
  const auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text_));
  return path_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n')) + ": " +
         std::string(text);
}

std::string Source::Fault(pugi::xml_node node, std::string_view text) const {
  return At(node.offset_debug(), text);
}

}  // namespace engine
