/*
 * Passes text to the system through SDL while its video part runs; otherwise `Get` returns the
 * copy that `Set` always keeps.
 */
#include "engine/input/Clipboard.h"

#include <SDL2/SDL.h>

namespace engine {
namespace {
std::string own;
}

std::string Clipboard::Get() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return own;
  char* text = SDL_GetClipboardText();
  const std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void Clipboard::Set(const std::string& text) {
  own = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

}  // namespace engine
