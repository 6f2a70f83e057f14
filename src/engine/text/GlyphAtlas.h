#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/text/Font.h"

namespace engine {

// The drawn letters of all texts, each once for every size in real pixels. When a page is full a
// new one begins, and the old one lives on as long as a text shows letters from it: nothing that
// was looked up ever becomes wrong.
class GlyphAtlas {
 public:
  struct Slot {
    uint16_t x = 0, y = 0, width = 0, height = 0;  // no width: nothing to draw
    int16_t left = 0, top = 0;
    float scale = 1;  // of what is drawn larger than it is kept
  };

  // The letters of one font in one size. Found once for a whole text; not to be kept.
  class Strike {
   public:
    // `shift` in quarters of a pixel to the right.
    const Slot& Find(uint16_t glyph, int shift);
    // Where the letter that was found last lies.
    const std::shared_ptr<Texture>& Page() const { return page_; }

   private:
    friend class GlyphAtlas;
    struct Entry {
      uint32_t key = 0;
      Slot slot;
    };
    void Grow();

    std::shared_ptr<Font> font_;
    int size_ = 0;  // in 64ths of a pixel
    std::shared_ptr<Texture> page_;
    std::vector<Entry> entries_;
    size_t used_ = 0;
  };

  // `pixels`: the text's size on the screen.
  static Strike& Find(const std::shared_ptr<Font>& font, float pixels);
  static void Clear();
};

}  // namespace engine
