/*
 * Draws glyphs on demand, packs them into shared texture pages and remembers where each one lies.
 * GlyphAtlas::Find picks the strike for a font and size; Strike::Find looks the glyph up in its
 * hash table and on a miss has the font draw it, adds it to the current page and stores the slot.
 * Grey letters and colour pictures have a page each. All slots of a strike that have pixels lie on
 * its one page_, so Page must be asked after Find, which may change it.
 */
#include "engine/text/GlyphAtlas.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Letters lie in rows of about their height. They wait in memory until the page is next drawn.
class GlyphPage : public Texture {
 public:
  // 1024: the largest bitmap with its empty border fills a page exactly, so adding to a new page
  // succeeds.
  static constexpr int kSide = Font::kLargest + 2;

  explicit GlyphPage(bool colored) : colored_(colored) { width_ = height_ = kSide; }

  // False when the page is full.
  bool Add(const Font::Bitmap& bitmap, GlyphAtlas::Slot& slot) {
    // One empty pixel all round, so that a letter that is drawn larger doesn't show its neighbour.
    const int width = bitmap.width + 2;
    const int height = bitmap.height + 2;
    Row* row = FindRow(width, height);
    if (!row) return false;
    // The slot names the letter without its border, the waiting part below includes it.
    slot = {static_cast<uint16_t>(row->used + 1),
            static_cast<uint16_t>(row->y + 1),
            static_cast<uint16_t>(bitmap.width),
            static_cast<uint16_t>(bitmap.height),
            static_cast<int16_t>(bitmap.left),
            static_cast<int16_t>(bitmap.top),
            bitmap.scale};
    waiting_.push_back({row->used, row->y, width, height, pixels_.size()});
    row->used += width;

    const size_t bytes = colored_ ? 4 : 1;
    const size_t step = static_cast<size_t>(width) * bytes;
    const size_t first = pixels_.size();
    // The new bytes are zero, and the copy below starts one row and one pixel in, which leaves the
    // border empty. A grey letter of 3 by 2 takes 5 by 4 bytes, its first pixel at 6.
    pixels_.resize(first + step * static_cast<size_t>(height));
    const size_t length = static_cast<size_t>(bitmap.width) * bytes;
    for (size_t y = 0; y < static_cast<size_t>(bitmap.height); ++y)
      std::copy_n(&bitmap.pixels[y * length], length, &pixels_[first + (y + 1) * step + bytes]);
    return true;
  }

 protected:
  void Upload(bool first) override {
    const GLenum format = colored_ ? GL_RGBA : GL_RED;
    if (first) {
      glTexImage2D(GL_TEXTURE_2D, 0, colored_ ? GL_RGBA8 : GL_R8, kSide, kSide, 0, format,
                   GL_UNSIGNED_BYTE, nullptr);
      // Red is repeated in the other channels, so that coverage reads as premultiplied white, like
      // the pixels of a colour page.
      if (!colored_)
        for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
          glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
    }
    if (waiting_.empty()) return;
    // Rows are packed without gaps, and those of grey letters may have any length, whereas OpenGL
    // expects multiples of 4 bytes by default. The default is put back afterwards.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (const Part& part : waiting_) {
      glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.width, part.height, format,
                      GL_UNSIGNED_BYTE, &pixels_[part.first]);
    }
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    waiting_ = {};
    pixels_ = {};
  }

 private:
  struct Row {
    int y = 0, height = 0, used = 0;
  };
  struct Part {
    int x, y, width, height;
    size_t first;
  };

  Row* FindRow(int width, int height) {
    Row* best = nullptr;
    for (Row& row : rows_) {
      // Takes the lowest row that fits and wastes little: a height of 20 accepts rows from 20 to
      // 27. Otherwise a new row begins, rounded up to a multiple of 4 so that similar heights can
      // share it.
      if (row.height >= height && row.height <= height + height / 4 + 2 &&
          row.used + width <= kSide && (!best || row.height < best->height)) {
        best = &row;
      }
    }
    if (best) return best;
    const int tall = (height + 3) & ~3;
    if (bottom_ + tall > kSide || width > kSide) return nullptr;
    rows_.push_back({bottom_, tall, 0});
    bottom_ += tall;
    return &rows_.back();
  }

  bool colored_;
  int bottom_ = 0;
  std::vector<Row> rows_;
  std::vector<Part> waiting_;
  std::vector<uint8_t> pixels_;
};

// Set in each key, because key 0 marks a free cell and glyph 0 without a shift would look like
// one. Glyph 5 with shift 2 is 0x80020005.
constexpr uint32_t kUsed = 0x80000000;
constexpr size_t kMostStrikes = 64;

std::vector<std::unique_ptr<GlyphAtlas::Strike>> strikes;  // the one used last at the end
std::shared_ptr<GlyphPage> letters;
std::shared_ptr<GlyphPage> pictures;

// `size` must be a power of two for the mask to work; Grow starts at 64 and doubles.
size_t Place(uint32_t key, size_t size) { return (key * 0x9E3779B1u >> 8) & (size - 1); }
}  // namespace

void GlyphAtlas::Strike::Grow() {
  std::vector<Entry> old(std::max<size_t>(64, entries_.size() * 2));
  old.swap(entries_);
  for (const Entry& entry : old) {
    if (!entry.key) continue;
    size_t at = Place(entry.key, entries_.size());
    while (entries_[at].key) at = (at + 1) & (entries_.size() - 1);
    entries_[at] = entry;
  }
}

const GlyphAtlas::Slot& GlyphAtlas::Strike::Find(uint16_t glyph, int shift) {
  const uint32_t key = kUsed | static_cast<uint32_t>(shift) << 16 | glyph;
  if (!entries_.empty()) {
    // Ends at a free cell at the latest, and there is one because the table is kept at most half
    // full. The slot returned lies in the table, so it holds only until the next Find.
    for (size_t at = Place(key, entries_.size()); entries_[at].key;
         at = (at + 1) & (entries_.size() - 1)) {
      if (entries_[at].key == key) return entries_[at].slot;
    }
  }

  static Font::Bitmap bitmap;
  Slot slot;
  // Quarters of a pixel become 64ths: 3 gives 48. When nothing is drawn the slot keeps width 0 and
  // is stored all the same, so a space isn't tried again.
  if (font_->Draw(glyph, size_, shift * 16, bitmap)) {
    std::shared_ptr<GlyphPage>& current = bitmap.colored ? pictures : letters;
    if (!current) current = std::make_shared<GlyphPage>(bitmap.colored);
    if (page_ != current) {
      // What is known of this size lies on a page that is full: begin anew with the new one.
      entries_.clear();
      used_ = 0;
      page_ = current;
    }
    if (!current->Add(bitmap, slot)) {
      // `current` refers to the page shared by all strikes. The others notice the change when they
      // next draw a glyph, and keep their full page until then.
      current = std::make_shared<GlyphPage>(bitmap.colored);
      entries_.clear();
      used_ = 0;
      page_ = current;
      current->Add(bitmap, slot);
    }
  }
  // Counted before the cell is sought: the 33rd entry of 64 doubles the table. After a clear the
  // size is 0, so this also makes the first cells.
  if (++used_ * 2 > entries_.size()) Grow();
  size_t at = Place(key, entries_.size());
  while (entries_[at].key) at = (at + 1) & (entries_.size() - 1);
  entries_[at] = {key, slot};
  return entries_[at].slot;
}

GlyphAtlas::Strike& GlyphAtlas::Find(const std::shared_ptr<Font>& font, float pixels) {
  const int size = static_cast<int>(std::lround(std::clamp(pixels, 1.f, 100'000.f) * 64));
  const auto known = std::ranges::find_if(
      strikes, [&](const auto& strike) { return strike->font_ == font && strike->size_ == size; });
  if (known != strikes.end()) {
    // Moves the strike to the end and leaves the order of the others, so the first is the one
    // unused for longest and goes when the list is full.
    std::rotate(known, known + 1, strikes.end());
    return *strikes.back();
  }
  if (strikes.size() >= kMostStrikes) strikes.erase(strikes.begin());
  auto strike = std::make_unique<Strike>();
  strike->font_ = font;
  strike->size_ = size;
  strikes.push_back(std::move(strike));
  return *strikes.back();
}

void GlyphAtlas::Clear() {
  strikes.clear();
  letters.reset();
  pictures.reset();
}

}  // namespace engine
