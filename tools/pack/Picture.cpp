/*
 * Draws sprites from short source texts, cuts parts out of SVG drawings, writes pictures as PNG or
 * WebP and finds installed fonts. Draw splits a text into layers, DrawOne chooses how each is
 * drawn, and Cover lays them over each other. What cairo paints has its colours multiplied by
 * alpha and passes through Straight first, since the rest works on separate colour and alpha in
 * four bytes a pixel. Failures are thrown as runtime errors without a line number, for the caller
 * to add.
 */
#include "tools/pack/Picture.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <harfbuzz/hb-ft.h>
#include <librsvg/rsvg.h>
#include <png.h>
#include <webp/encode.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "tools/pack/Bundle.h"

namespace pack {
namespace {

constexpr int kEmojiCell = 136;  // pixels across a picture of the emoji font

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Cairo = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

// A font whose shaper turns a whole text (an emoji sequence, the name of a symbol) into one glyph.
// FreeType's objects belong to one thread, so every thread opens its own.
class GlyphFont {
 public:
  explicit GlyphFont(const char* name) {
    const auto file = FontFile(name);
    if (FT_Init_FreeType(&library_) || FT_New_Face(library_, file.c_str(), 0, &face))
      throw std::runtime_error(file.string() + ": not a font");
    // A font of ready-made bitmaps needs one of its sizes chosen before a glyph is loaded, here
    // the first.
    if (FT_HAS_FIXED_SIZES(face)) FT_Select_Size(face, 0);
  }
  // Closing the library also closes the face that was opened with it.
  ~GlyphFont() { FT_Done_FreeType(library_); }
  GlyphFont(const GlyphFont&) = delete;
  GlyphFont& operator=(const GlyphFont&) = delete;

  // False when the font has no single glyph for the text.
  bool Load(const std::string& text, int flags) {
    // Made anew on each call, because it takes over the size that the face has at this moment, and
    // DrawIcon changes that size.
    hb_font_t* font = hb_ft_font_create_referenced(face);
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, text.data(), text.size(), 0, text.size());
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font, buffer, nullptr, 0);
    unsigned count = 0;
    const auto* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    // Glyph 0 stands for a missing character. A sequence that the font cannot join comes out as
    // several glyphs, so 1F469-200D-1F4BB counts only if it becomes one.
    const unsigned glyph = count == 1 ? glyphs[0].codepoint : 0;
    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
    // On success the glyph lies in `face->glyph` until the next Load on this font.
    return glyph && !FT_Load_Glyph(face, glyph, flags);
  }

  FT_Face face = nullptr;

 private:
  FT_Library library_ = nullptr;
};

// Cairo keeps colours multiplied by their alpha. Pixels without alpha take the colour of their
// neighbours, so that a filter that reads across an edge finds no black there.
Picture Straight(cairo_surface_t* surface) {
  cairo_surface_flush(surface);
  Picture picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
  const int stride = cairo_image_surface_get_stride(surface);
  for (int y = 0; y < picture.height; ++y) {
    const auto* from =
        reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface) + y * stride);
    for (int x = 0; x < picture.width; ++x) {
      const uint32_t pixel = from[x], alpha = pixel >> 24;
      if (!alpha) continue;
      uint8_t* to = picture.At(x, y);
      // Divides the alpha out again, with rounding: 64 at alpha 128 gives (64 * 255 + 64) / 128 =
      // 128. The shifts 16, 8 and 0 take red, green and blue.
      for (int i = 0; i < 3; ++i)
        to[i] = std::min(255u, (((pixel >> (16 - 8 * i)) & 255) * 255 + alpha / 2) / alpha);
      to[3] = alpha;
    }
  }
  const Picture drawn = picture;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      // Filled pixels keep alpha 0 and do not count as neighbours, so the colour goes one pixel
      // beyond the edge and no further.
      if (drawn.At(x, y)[3]) continue;
      int sum[3] = {}, count = 0;
      for (int v = std::max(0, y - 1); v <= std::min(y + 1, picture.height - 1); ++v)
        for (int u = std::max(0, x - 1); u <= std::min(x + 1, picture.width - 1); ++u)
          if (const uint8_t* near = drawn.At(u, v); near[3]) {
            for (int i = 0; i < 3; ++i) sum[i] += near[i];
            ++count;
          }
      for (int i = 0; count && i < 3; ++i) picture.At(x, y)[i] = sum[i] / count;
    }
  return picture;
}

// "1F469-200D-1F4BB" as text; anything else is taken for the characters themselves.
std::string Characters(const std::string& code) {
  if (code.size() < 4 || code.find_first_not_of("0123456789abcdefABCDEF-") != std::string::npos)
    return code;
  std::string text;
  for (size_t at = 0; at < code.size();) {
    size_t used = 0;
    // stoul stops at the hyphen, and `used + 1` steps over it. 200D is below 0x10000 and becomes
    // the bytes E2 80 8D; 1F469 becomes F0 9F 91 A9.
    const unsigned c = std::stoul(code.substr(at), &used, 16);
    at += used + 1;
    if (c < 0x80) {
      text += char(c);
    } else if (c < 0x800) {
      text += {char(0xC0 | c >> 6), char(0x80 | (c & 63))};
    } else if (c < 0x10000) {
      text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
    } else {
      text += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 63)), char(0x80 | (c >> 6 & 63)),
               char(0x80 | (c & 63))};
    }
  }
  return text;
}

Picture DrawEmoji(const std::string& code, int width, int height) {
  thread_local GlyphFont font(kEmojiFont);
  if (!font.Load(Characters(code), FT_LOAD_COLOR) ||
      font.face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
    throw std::runtime_error("the emoji font has no picture for " + code);
  FT_Bitmap& bitmap = font.face->glyph->bitmap;
  const int w = bitmap.width, h = bitmap.rows;
  // The surface uses the glyph's own memory, so no other glyph may be loaded with this font until
  // it is painted.
  Surface from(
      cairo_image_surface_create_for_data(bitmap.buffer, CAIRO_FORMAT_ARGB32, w, h, bitmap.pitch),
      cairo_surface_destroy);
  Surface to(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
  {
    Cairo cairo(cairo_create(to.get()), cairo_destroy);
    // The shorter side decides, so the whole cell fits: a target of 68 by 100 gives 68 / 136 =
    // 0.5.
    const double scale = double(std::min(width, height)) / kEmojiCell;
    const double left = (width - w * scale) / 2, top = (height - h * scale) / 2;
    // At scale 1 a whole offset and the nearest filter copy the pixels as they are.
    cairo_translate(cairo.get(), scale == 1 ? std::floor(left) : left,
                    scale == 1 ? std::floor(top) : top);
    cairo_scale(cairo.get(), scale, scale);
    cairo_set_source_surface(cairo.get(), from.get(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cairo.get()),
                             scale == 1 ? CAIRO_FILTER_NEAREST : CAIRO_FILTER_BEST);
    cairo_paint(cairo.get());
  }
  return Straight(to.get());
}

// "#RRGGBB"
std::array<uint8_t, 3> ParseColor(const std::string& text) {
  // The first character is not tested, since both callers pass text that begins with #.
  if (text.size() != 7 || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
    throw std::runtime_error("a colour is written #RRGGBB, not " + text);
  const unsigned value = std::stoul(text.substr(1), nullptr, 16);
  return {uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)};
}

Picture DrawPlain(const std::string& code, int width, int height) {
  const auto color = ParseColor(code);
  Picture picture(width, height);
  for (size_t i = 0; i < picture.pixels.size(); ++i)
    picture.pixels[i] = i % 4 == 3 ? 255 : color[i % 4];
  return picture;
}

Picture DrawIcon(const std::string& code, int width, int height) {
  // `home#FFC53D` is split at the hash into name and colour. Without a hash the index becomes the
  // length, so the whole text is the name and the colour is white.
  const size_t hash = std::min(code.find('#'), code.size());
  const std::string name = code.substr(0, hash);
  const auto color = ParseColor(hash < code.size() ? code.substr(hash) : "#FFFFFF");
  thread_local GlyphFont font(kIconFont);
  const int side = std::min(width, height);
  // The icons of a thread share this face and it keeps its size, so the size is set before each
  // load.
  FT_Set_Pixel_Sizes(font.face, side, side);
  if (!font.Load(name, FT_LOAD_NO_HINTING) ||
      FT_Render_Glyph(font.face->glyph, FT_RENDER_MODE_NORMAL))
    throw std::runtime_error("the icon font has no symbol " + name);

  // The symbol's square stands on the base line.
  const FT_GlyphSlot glyph = font.face->glyph;
  const int left = (width - side) / 2 + glyph->bitmap_left;
  // `bitmap_top` counts upwards from the base line, rows count downwards. In 100 by 60 the side is
  // 60, and a `bitmap_top` of 55 puts the first row at 0 + 60 - 55 = 5.
  const int top = (height - side) / 2 + side - glyph->bitmap_top;
  Picture picture(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      uint8_t* to = picture.At(x, y);
      // Pixels outside the glyph get the colour too, so that a filter finds no other colour at the
      // edge.
      std::copy(color.begin(), color.end(), to);
      const int u = x - left, v = y - top;
      if (u >= 0 && v >= 0 && u < int(glyph->bitmap.width) && v < int(glyph->bitmap.rows))
        to[3] = glyph->bitmap.buffer[v * glyph->bitmap.pitch + u];
    }
  return picture;
}

// An SVG text, and what goes wrong with it.
class Svg {
 public:
  explicit Svg(const std::string& text)
      : handle_(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(),
                                          &error_),
                g_object_unref) {
    Check(handle_ != nullptr);
  }
  // What it shows, in its own units.
  RsvgRectangle Page() const {
    gboolean has = false;
    RsvgRectangle page{};
    rsvg_handle_get_intrinsic_dimensions(handle_.get(), nullptr, nullptr, nullptr, nullptr, &has,
                                         &page);
    if (!has) throw std::runtime_error("a drawing without a viewBox has no parts");
    return page;
  }
  // Calls a function of the library with the handle first and the error last.
  template <class Function, class... Args>
  void Call(Function function, Args... args) {
    // The library wants `error_` to be null before a call, which holds because Check clears it
    // after a failure.
    Check(function(handle_.get(), args..., &error_));
  }

 private:
  void Check(bool isDone) {
    if (isDone) return;
    const std::string why = error_ ? error_->message : "cannot be drawn";
    g_clear_error(&error_);
    throw std::runtime_error(why);
  }
  // Must stay declared before `handle_`: members are set up in this order, and making the handle
  // already writes an error here.
  GError* error_ = nullptr;
  std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle_;
};

// The whole drawing, or after "@" the part of it from `x y`, so and so wide: "dawn.svg@0 400 540".
Picture DrawSvg(const std::filesystem::path& source, int width, int height) try {
  const std::string name = source;
  // `at` is the place behind `.svg`. In `dawn.svg@0 400 540` it is 4 + 4 = 8, and in `dawn.svg` it
  // is 8 - 4 + 4 = 8, the end. DrawOne lets in only names with `.svg`, so the subtraction cannot
  // go below 0.
  const size_t at = std::min(name.find(".svg@"), name.size() - 4) + 4;
  Svg svg(ReadFile(name.substr(0, at)));
  RsvgRectangle box{0, 0, double(width), double(height)};
  if (at < name.size()) {
    std::istringstream numbers(name.substr(at + 1));
    double x = 0, y = 0, part = 0;
    if (!(numbers >> x >> y >> part) || part <= 0)
      throw std::runtime_error("a part is written @X Y WIDTH");
    const RsvgRectangle page = svg.Page();
    // The whole page is scaled and moved until the part fills the width. At a width of 270, `@0
    // 400 540` gives a scale of 0.5 and moves the page up by 200.
    const double scale = width / part;
    box = {-x * scale, -y * scale, page.width * scale, page.height * scale};
  }
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
                  cairo_surface_destroy);
  {
    Cairo cairo(cairo_create(surface.get()), cairo_destroy);
    svg.Call(rsvg_handle_render_document, cairo.get(), &box);
  }
  return Straight(surface.get());
} catch (const std::exception& error) {
  throw std::runtime_error(source.string() + ": " + error.what());
}

Picture DrawOne(const std::string& source, const std::filesystem::path& folder, int width,
                int height) {
  if (source.starts_with("emoji:")) return DrawEmoji(source.substr(6), width, height);
  if (source.starts_with("icon:")) return DrawIcon(source.substr(5), width, height);
  if (source.starts_with("#")) return DrawPlain(source, width, height);
  if (source.ends_with(".svg") || source.find(".svg@") != source.npos)
    return DrawSvg(folder / source, width, height);
  throw std::runtime_error("\"" + source + "\" is no emoji:…, icon:…, #RRGGBB or file.svg");
}

// Lays `upper` on the middle of `lower`.
void Cover(Picture& lower, const Picture& upper) {
  // `upper` must not be larger than `lower`, or the offsets would point outside. Draw keeps to
  // that, as no share is above 100%.
  const int left = (lower.width - upper.width) / 2, top = (lower.height - upper.height) / 2;
  for (int y = 0; y < upper.height; ++y)
    for (int x = 0; x < upper.width; ++x) {
      const uint8_t* over = upper.At(x, y);
      uint8_t* under = lower.At(left + x, top + y);
      // `behind` is what still shows of the lower pixel. An upper alpha of 128 over an opaque
      // pixel leaves 255 * 127 / 255 = 127, together 255; white over black then gives (255 * 128 +
      // 127) / 255 = 128.
      const int behind = under[3] * (255 - over[3]) / 255, alpha = over[3] + behind;
      // This also keeps the division below from meeting an alpha of 0.
      if (!over[3]) continue;
      for (int i = 0; i < 3; ++i)
        under[i] = (over[i] * over[3] + under[i] * behind + alpha / 2) / alpha;
      under[3] = alpha;
    }
}

struct Layer {
  std::string source;
  double share = 1;
};

// `#FFC53D + icon:home 60%` gives a layer of share 1 and above it one of 0.6. An empty text gives
// no layers.
std::vector<Layer> Layers(const std::string& text) {
  std::vector<Layer> layers;
  for (size_t at = 0; at < text.size();) {
    const size_t end = std::min(text.find(" + ", at), text.size());
    Layer layer{text.substr(at, end - at)};
    // Only the last word can be a share, so in `dawn.svg@0 400 540 50%` the other numbers stay
    // with the source.
    if (const size_t space = layer.source.rfind(' ');
        space != std::string::npos && layer.source.ends_with('%')) {
      layer.share = std::atof(layer.source.c_str() + space) / 100;
      // atof gives 0 for what is no number, so that is refused here as well.
      if (!(layer.share > 0 && layer.share <= 1))
        throw std::runtime_error("a share goes from 1% to 100%");
      layer.source.resize(space);
    }
    layers.push_back(std::move(layer));
    at = end + 3;
  }
  return layers;
}

}  // namespace

Picture Draw(const std::string& source, const std::filesystem::path& folder, int width,
             int height) {
  Picture picture;
  for (const Layer& layer : Layers(source)) {
    // An even rest keeps the layer exactly in the middle.
    auto part = [&](int side) {
      // 101 pixels at 50% leave 101 * 0.5 / 2 = 25.25, rounded to 25, on each side, and the layer
      // is 51 wide.
      return side - 2 * static_cast<int>(std::lround(side * (1 - layer.share) / 2));
    };
    // A small share can round to 0, but a layer needs at least one pixel.
    Picture next =
        DrawOne(layer.source, folder, std::max(1, part(width)), std::max(1, part(height)));
    // A first layer of full size becomes the picture itself; a smaller one needs a canvas to lie
    // on.
    if (picture.pixels.empty() && layer.share == 1) {
      picture = std::move(next);
    } else {
      if (picture.pixels.empty()) picture = Picture(width, height);
      Cover(picture, next);
    }
  }
  if (picture.pixels.empty()) throw std::runtime_error("a sprite without source");
  return picture;
}

SvgPart CutSvg(const std::string& text, const std::string& element, int width, int height) {
  Svg svg(text);
  const char* const id = element.empty() ? nullptr : element.c_str();
  // Measuring and rendering get the same page, so the box found by the first fits the second. One
  // unit of the page is one pixel before scaling.
  const RsvgRectangle page{0, 0, double(width), double(height)};
  RsvgRectangle ink{};
  svg.Call(rsvg_handle_get_geometry_for_layer, id, &page, &ink, nullptr);
  SvgPart part;
  // The untouched part is the sign that nothing is painted; Cut tests its width.
  if (ink.width <= 0 || ink.height <= 0) return part;
  // Rounded outwards so that no ink is cut off: from 10.4 with a width of 20.3, the part goes from
  // 10 to 31 and is 21 wide.
  part.x = int(std::floor(ink.x));
  part.y = int(std::floor(ink.y));
  part.width = int(std::ceil(ink.x + ink.width)) - part.x;
  part.height = int(std::ceil(ink.y + ink.height)) - part.y;
  // A longer side of 320 is drawn with 640 pixels, one of 321 with 321. Place and size stay in
  // units of the drawing.
  part.scale = std::max(part.width, part.height) <= 320 ? 2 : 1;
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(part.width * part.scale),
                                             int(part.height * part.scale)),
                  cairo_surface_destroy);
  {
    Cairo cairo(cairo_create(surface.get()), cairo_destroy);
    // Scaling comes first so that the move counts in drawing units. The other way round it would
    // be half as far as needed at scale 2.
    cairo_scale(cairo.get(), part.scale, part.scale);
    cairo_translate(cairo.get(), -part.x, -part.y);
    svg.Call(rsvg_handle_render_layer, cairo.get(), id, &page);
  }
  part.picture = Straight(surface.get());
  return part;
}

int SharpLimit(const std::string& source) {
  int limit = 0;
  for (const Layer& layer : Layers(source))
    if (layer.source.starts_with("emoji:"))
      limit = std::max(limit, static_cast<int>(kEmojiCell / layer.share));
  return limit;
}

std::string Png(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = picture.width;
  image.height = picture.height;
  image.format = PNG_FORMAT_RGBA;
  // An upper bound at first. The call below takes it as the room and writes back the length in
  // use.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  if (png_image_write_to_memory(&image, bytes.data(), &size, 0, picture.pixels.data(), 0, nullptr))
    return bytes.substr(0, size);
  throw std::runtime_error(std::string("no PNG: ") + image.message);
}

std::string Webp(const Picture& picture) {
  // Higher levels take longer and save little.
  constexpr int kLevel = 1;
  WebPConfig config;
  WebPPicture image;
  WebPMemoryWriter writer;
  WebPMemoryWriterInit(&writer);
  // Frees the writer's memory on every way out; the returned string is copied before that.
  const std::unique_ptr<WebPMemoryWriter, void (*)(WebPMemoryWriter*)> written(
      &writer, WebPMemoryWriterClear);
  if (!WebPConfigInit(&config) || !WebPConfigLosslessPreset(&config, kLevel) ||
      !WebPPictureInit(&image))
    throw std::runtime_error("no WebP: another version of the library");
  // Lossless coding works on ARGB, and without this the import would turn the pixels into YUV.
  image.use_argb = 1;
  image.width = picture.width;
  image.height = picture.height;
  image.writer = WebPMemoryWrite;
  image.custom_ptr = &writer;
  const bool isGood = WebPPictureImportRGBA(&image, picture.pixels.data(), picture.width * 4) &&
                      WebPEncode(&config, &image);
  WebPPictureFree(&image);
  if (!isGood) throw std::runtime_error("no WebP: error " + std::to_string(image.error_code));
  return {reinterpret_cast<const char*>(writer.mem), writer.size};
}

std::filesystem::path FontFile(const std::string& name) {
  // Filled once, on the first call, while other threads wait for it. Fonts installed later in the
  // run are not seen.
  static const auto installed = [] {
    std::map<std::string, std::filesystem::path> files;
    // Fonts are known by file name alone, and of two with the same name the first one found stays.
    for (const auto& file : std::filesystem::recursive_directory_iterator(
             "/usr/share/fonts", std::filesystem::directory_options::skip_permission_denied))
      files.try_emplace(file.path().filename(), file.path());
    return files;
  }();
  const auto found = installed.find(name);
  if (found == installed.end()) throw std::runtime_error("the font " + name + " is not installed");
  return found->second;
}

}  // namespace pack
