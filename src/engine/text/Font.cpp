/*
 * Opens a font from memory and gives its measures, its shaped words and its glyphs as pixels.
 * FreeType looks up single letters and their advances, while HarfBuzz, set up over the same bytes
 * when first needed, shapes words and supplies the curves, which FreeType then fills. Fonts
 * without curves go through DrawPicture instead. Advances and offsets are divided by the em, so
 * one cached result serves all sizes; only Draw needs a size. The caches, the shaping buffer and
 * the static outline have no lock, so calls must not overlap on several threads.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>

#include "engine/draw/Picture.h"
#include "engine/services/Log.h"
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

namespace engine {
namespace {
constexpr size_t kMostWords = 4096;

FT_Library Library() {
  // Made on first use and never released, so that a face which is closed late in the process still
  // has its library.
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

// Takes a letter's curves from HarfBuzz, which reads them twice as fast as FreeType.
struct Outline {
  std::vector<FT_Vector> points;
  std::vector<char> tags;
  std::vector<short> ends;
  float scale = 1;  // to 64ths of a pixel
  float shift = 0;

  void Clear(float newScale, float newShift) {
    points.clear();
    tags.clear();
    ends.clear();
    scale = newScale;
    shift = newShift;
  }
  void Add(float x, float y, char tag) {
    // Only x is shifted, after scaling. At 16 pixels the size is 1024 and with an em of 2048 the
    // scale is 0.5, so x = 1000 becomes 500, or 7.8 pixels, plus the shift.
    points.push_back({std::lround(x * scale + shift), std::lround(y * scale)});
    tags.push_back(tag);
  }
  void EndContour() {
    const auto last = static_cast<short>(points.size() - 1);
    // FreeType wants the index of the last point of each contour: contours of 4 and 3 points give
    // 3 and 6. The test against the last entry keeps a contour without points from being listed.
    if (!points.empty() && (ends.empty() || ends.back() != last)) ends.push_back(last);
  }
  FT_Outline Finish() {
    EndContour();
    FT_Outline outline{};
    outline.n_points = static_cast<short>(points.size());
    outline.n_contours = static_cast<short>(ends.size());
    outline.points = points.data();
    // The result points into the three vectors and owns nothing, so it holds only until one of
    // them grows or is cleared. The casts follow FreeType's own field types, whose signedness
    // differs between its releases.
    outline.tags = reinterpret_cast<decltype(outline.tags)>(tags.data());
    outline.contours = reinterpret_cast<decltype(outline.contours)>(ends.data());
    return outline;
  }

  static hb_draw_funcs_t* Functions() {
    // No function is set for quadratic curves, which HarfBuzz then passes on as cubic ones, nor
    // for closing a path: the next move or Finish ends the contour, and FreeType joins its last
    // point to the first.
    static hb_draw_funcs_t* functions = [] {
      hb_draw_funcs_t* made = hb_draw_funcs_create();
      hb_draw_funcs_set_move_to_func(
          made,
          [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
            auto* outline = static_cast<Outline*>(data);
            // Must come before the new point is added, as it takes the last point so far for the
            // end of the contour before.
            outline->EndContour();
            outline->Add(x, y, FT_CURVE_TAG_ON);
          },
          nullptr, nullptr);
      hb_draw_funcs_set_line_to_func(
          made,
          [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
            static_cast<Outline*>(data)->Add(x, y, FT_CURVE_TAG_ON);
          },
          nullptr, nullptr);
      hb_draw_funcs_set_cubic_to_func(
          made,
          [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float ax, float ay, float bx, float by,
             float x, float y, void*) {
            auto* outline = static_cast<Outline*>(data);
            outline->Add(ax, ay, FT_CURVE_TAG_CUBIC);
            outline->Add(bx, by, FT_CURVE_TAG_CUBIC);
            outline->Add(x, y, FT_CURVE_TAG_ON);
          },
          nullptr, nullptr);
      return made;
    }();
    return functions;
  }
};
}  // namespace

std::shared_ptr<Font> Font::Open(const std::string& name, std::string_view bytes,
                                 std::shared_ptr<const void> keep, int index) {
  FT_Face face = nullptr;
  if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes.data()),
                         static_cast<FT_Long>(bytes.size()), index, &face) != 0) {
    Log::Warning("font " + name + ": broken or of an unknown kind");
    return nullptr;
  }
  std::shared_ptr<Font> font(new Font);
  font->name_ = name;
  // FreeType doesn't copy the bytes, so they must outlive the face. The destructor closes face and
  // shaper in its body, before the members, and with them this hold on the bytes, go.
  font->keep_ = std::move(keep);
  font->bytes_ = bytes;
  font->index_ = index;
  // The font owns the face from here on, so the return for missing measures closes it too.
  font->face_ = face;
  const auto* head = static_cast<const TT_Header*>(FT_Get_Sfnt_Table(face, FT_SFNT_HEAD));
  // FreeType promises units_per_EM only for fonts with curves; for fonts of pictures the file's
  // head table is asked.
  const int units = face->units_per_EM ? face->units_per_EM : head ? head->Units_Per_EM : 0;
  const auto em = static_cast<float>(units);
  if (em <= 0) {
    Log::Warning("font " + name + ": has no measures");
    return nullptr;
  }
  font->em_ = em;
  font->lineHeight_ = static_cast<float>(face->height) / em;
  // The descender is negative below the base line: 900 and -300 with an em of 1000 give 0.3. This
  // value stays when the typographic measures below are missing or their ascender isn't above 0.
  font->middle_ = static_cast<float>(face->ascender + face->descender) / em / 2;
  // The typographic measures enclose the letters themselves, the others also marks above them.
  const auto* more = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
  if (more && more->sTypoAscender > 0)
    font->middle_ = static_cast<float>(more->sTypoAscender + more->sTypoDescender) / em / 2;
  return font;
}

Font::~Font() {
  if (buffer_) hb_buffer_destroy(buffer_);
  if (shaper_) hb_font_destroy(shaper_);
  if (face_) FT_Done_Face(face_);
}

bool Font::IsColored() const { return !FT_IS_SCALABLE(face_); }

const Font::Letter& Font::Look(char32_t c) {
  // Letters below 0x30000 live in pages of 256 that are made on first use: U+4E2D is cell 0x2D of
  // page 0x4E. They stay put as long as the font does. All higher ones share other_, so such a
  // reference holds only until the next of them is looked up.
  Letter* letter = &other_;
  if (c < 0x30000) {
    auto& page = pages_[c >> 8];
    if (!page) page = std::make_unique<Page>();
    letter = &(*page)[c & 255];
  }
  *letter = {};
  letter->known = true;
  letter->kind = CharacterClass::Of(c);
  // A tab borrows the glyph of the space and, further down, four times its advance.
  letter->glyph = static_cast<uint16_t>(FT_Get_Char_Index(face_, c == '\t' ? ' ' : c));
  FT_Fixed advance = 0;
  // Unscaled advances come in units of the file, hence the division by the em. When FreeType has
  // none the advance stays 0.
  if (FT_Get_Advance(face_, letter->glyph, FT_LOAD_NO_SCALE, &advance) == 0)
    letter->advance = static_cast<float>(advance) / em_;
  if (c == '\t') letter->advance *= 4;
  return *letter;
}

float Font::FigureWidth() {
  // Zero means not measured yet.
  if (figureWidth_ == 0)
    for (char32_t c = '0'; c <= '9'; ++c) figureWidth_ = std::max(figureWidth_, Find(c).advance);
  return figureWidth_;
}

hb_font_t* Font::Shaper() {
  if (shaper_) return shaper_;
  hb_blob_t* blob = hb_blob_create(bytes_.data(), static_cast<unsigned>(bytes_.size()),
                                   HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  hb_face_t* face = hb_face_create(blob, static_cast<unsigned>(index_));
  shaper_ = hb_font_create(face);
  // The font holds its face and the face its blob, so the references made here can go at once. No
  // scale is set: HarfBuzz then works in units of the file, which Shape and Draw count on when
  // they divide by em_.
  hb_face_destroy(face);
  hb_blob_destroy(blob);
  return shaper_;
}

const std::vector<Font::Glyph>& Font::Shape(std::string_view word) {
  const auto found = words_.find(word);
  if (found != words_.end()) return found->second;
  // A full cache is dropped as a whole, so a reference that Shape returned may end with any later
  // call for a new word.
  if (words_.size() >= kMostWords) words_.clear();
  if (!buffer_) buffer_ = hb_buffer_create();
  hb_buffer_clear_contents(buffer_);
  hb_buffer_add_utf8(buffer_, word.data(), static_cast<int>(word.size()), 0,
                     static_cast<int>(word.size()));
  // Clearing the buffer also forgot script and direction; they are guessed from the text, which
  // must therefore be in the buffer already.
  hb_buffer_guess_segment_properties(buffer_);
  // Quotation marks inside of Latin words take their narrow form.
  const hb_feature_t narrow{HB_TAG('p', 'w', 'i', 'd'), 1, 0, static_cast<unsigned>(-1)};
  hb_shape(Shaper(), buffer_, &narrow, 1);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer_, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer_, nullptr);
  std::vector<Glyph> glyphs(count);
  for (unsigned i = 0; i < count; ++i) {
    glyphs[i].glyph = static_cast<uint16_t>(infos[i].codepoint);
    // HarfBuzz numbers UTF-8 text by bytes: the letters of "aéb" get 0, 1 and 3, as é takes two.
    // Glyphs that belong together share the number of their first byte.
    glyphs[i].offset = static_cast<uint16_t>(infos[i].cluster);
    glyphs[i].advance = static_cast<float>(places[i].x_advance) / em_;
    glyphs[i].x = static_cast<float>(places[i].x_offset) / em_;
    glyphs[i].y = static_cast<float>(places[i].y_offset) / em_;
  }
  return words_.emplace(std::string(word), std::move(glyphs)).first->second;
}

bool Font::Draw(uint16_t glyph, int size, int shift, Bitmap& bitmap) {
  if (IsColored()) return DrawPicture(glyph, size, bitmap);
  static Outline outline;
  outline.Clear(static_cast<float>(size) / em_, static_cast<float>(shift));
  hb_font_get_glyph_shape(Shaper(), glyph, Outline::Functions(), &outline);
  // FreeType's counts and contour ends are shorts here, which reach to 32767. No points at all is
  // the usual case of a space.
  if (outline.points.empty() || outline.points.size() > 32000) return false;

  FT_Outline drawn = outline.Finish();
  FT_BBox box;
  FT_Outline_Get_CBox(&drawn, &box);
  const FT_Pos longest = std::max(box.xMax - box.xMin, box.yMax - box.yMin);
  constexpr FT_Pos kRoom = (kLargest - 2) * 64;  // the rest for edges between the pixels
  // kRoom is 1020 pixels. A glyph 2040 pixels wide is shrunk to 1020 and gets the scale 2, by
  // which it has to be enlarged again on the screen.
  bitmap.scale = std::max(1.f, static_cast<float>(longest) / kRoom);
  if (longest > kRoom) {
    // `drawn` points at these same points, so it shrinks along with them; only the box must be
    // measured again.
    for (FT_Vector& point : outline.points) {
      point.x = point.x * kRoom / longest;
      point.y = point.y * kRoom / longest;
    }
    FT_Outline_Get_CBox(&drawn, &box);
  }
  // The box is widened to whole pixels, down by the shift and up by the added 63: from -10 to 130
  // in 64ths gives -1 to 3, a width of 4.
  const FT_Pos left = box.xMin >> 6;
  const FT_Pos bottom = box.yMin >> 6;
  const FT_Pos top = (box.yMax + 63) >> 6;
  bitmap.width = static_cast<int>(((box.xMax + 63) >> 6) - left);
  bitmap.height = static_cast<int>(top - bottom);
  if (bitmap.width <= 0 || bitmap.height <= 0) return false;
  bitmap.left = static_cast<int>(left);
  bitmap.top = static_cast<int>(top);
  bitmap.colored = false;
  bitmap.pixels.assign(static_cast<size_t>(bitmap.width) * static_cast<size_t>(bitmap.height), 0);
  // Brings the lower left corner of the box to 0, where the target begins. Moving by whole pixels
  // only keeps the fraction that `shift` has added.
  FT_Outline_Translate(&drawn, -left * 64, -bottom * 64);
  FT_Bitmap target{};
  target.width = static_cast<unsigned>(bitmap.width);
  target.rows = static_cast<unsigned>(bitmap.height);
  // A positive pitch means rows from the top down, as Bitmap promises.
  target.pitch = bitmap.width;
  target.buffer = bitmap.pixels.data();
  target.pixel_mode = FT_PIXEL_MODE_GRAY;
  target.num_grays = 256;
  return FT_Outline_Get_Bitmap(Library(), &drawn, &target) == 0;
}

// Colour fonts hold pictures of one size, which are scaled here once and well.
bool Font::DrawPicture(uint16_t glyph, int size, Bitmap& bitmap) {
  if (face_->num_fixed_sizes == 0 || FT_Select_Size(face_, 0) != 0 ||
      FT_Load_Glyph(face_, glyph, FT_LOAD_COLOR) != 0) {
    return false;
  }
  const FT_Bitmap& drawn = face_->glyph->bitmap;
  if (drawn.pixel_mode != FT_PIXEL_MODE_BGRA || drawn.width == 0 || drawn.rows == 0) return false;
  Picture picture(static_cast<int>(drawn.width), static_cast<int>(drawn.rows));
  for (int y = 0; y < picture.Height(); ++y) {
    const uint8_t* in = drawn.buffer + static_cast<ptrdiff_t>(y) * drawn.pitch;
    for (int x = 0; x < picture.Width(); ++x, in += 4) {
      uint8_t* out = picture.At(x, y);
      const unsigned alpha = in[3];
      // FreeType's pixels are blue first and premultiplied. They are turned round and divided by
      // alpha, so that scaling works on plain colours: 64 at alpha 128 becomes 128. Alpha 0 is
      // left out, as it would divide by zero.
      for (int c = 0; c < 3 && alpha; ++c)
        out[c] = static_cast<uint8_t>(std::min(255u, (in[2 - c] * 255u + alpha / 2) / alpha));
      out[3] = in[3];
    }
  }
  // From pixels of the stored picture to those of the screen: size 2048, which is 32 pixels, with
  // pictures made for 128 gives 0.25.
  float scale = static_cast<float>(size) / static_cast<float>(face_->size->metrics.y_ppem) / 64;
  const auto longest = static_cast<float>(std::max(picture.Width(), picture.Height()));
  bitmap.scale = std::max(1.f, longest * scale / kLargest);
  // What would be longer than kLargest is made just that long, and bitmap.scale carries the rest.
  // The offsets below use the same reduced scale.
  scale /= bitmap.scale;
  const auto scaled = [scale](int length) {
    return static_cast<int>(std::lround(static_cast<float>(length) * scale));
  };
  const int width = std::max(1, scaled(picture.Width()));
  const int height = std::max(1, scaled(picture.Height()));
  picture = picture.Scaled(width, height);
  picture.Premultiply();
  bitmap.width = picture.Width();
  bitmap.height = picture.Height();
  bitmap.left = scaled(face_->glyph->bitmap_left);
  bitmap.top = scaled(face_->glyph->bitmap_top);
  bitmap.colored = true;
  const size_t bytes = static_cast<size_t>(bitmap.width) * static_cast<size_t>(bitmap.height) * 4;
  bitmap.pixels.assign(picture.At(0, 0), picture.At(0, 0) + bytes);
  return true;
}

}  // namespace engine
