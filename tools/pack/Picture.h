#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace pack {

// Pixels with straight (not premultiplied) alpha, rows from the top, bytes in the order R, G, B, A.
struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  Picture() = default;
  Picture(int w, int h) : width(w), height(h), pixels(size_t(w) * h * 4) {}
  uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }
};

// A source of a sprite, drawn into a box of that many pixels:
//   emoji:1F98A   emoji:🦊    a colour picture of the emoji font (sequences: 1F469-200D-1F4BB)
//   icon:arrow_back#FFFFFF    a symbol of the icon font in one colour
//   #FFE7C2                   the whole box in one colour
//   name.svg                  an SVG file in `folder`
// Several are drawn over each other when " + " joins them, each in the middle and smaller when a
// share of the box follows: "#FFE7C2 + emoji:🦊 75%". Throws a std::runtime_error that says what
// is wrong with the source.
Picture Draw(const std::string& source, const std::filesystem::path& folder, int width, int height);

// The longest side, in pixels, of a box that the source still fills sharply; 0 when it has no
// limit.
int SharpLimit(const std::string& source);

// What one element of an SVG text, named "#ear", draws on a page of that size, or all of it without
// a name: cut out along whole units, the box seen from the page's upper left. Nothing drawn has no
// width.
struct SvgPart {
  int x = 0, y = 0, width = 0, height = 0;
  double scale = 1;  // pixels a unit; 2 for what is small
  Picture picture;
};
SvgPart CutSvg(const std::string& svg, const std::string& element, int width, int height);

std::string Png(const Picture& picture);
// Without loss, too, but half as large and several times as quick to read: for whole pages.
std::string Webp(const Picture& picture);

// Finds a file of an installed font by its name.
std::filesystem::path FontFile(const std::string& name);
inline constexpr const char* kEmojiFont = "NotoColorEmoji.ttf";
inline constexpr const char* kIconFont = "MaterialIcons-Regular.ttf";

}  // namespace pack
