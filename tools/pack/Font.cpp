/*
 * Turns a font order into the bytes of one font file. FontOrder reads the order into a system
 * font, a face number and the wanted characters. Font then goes one of three ways: with characters
 * it cuts the face down to them, without them it takes the face out of a collection, and a file
 * with a single face goes out unchanged.
 */
#include "tools/pack/Font.h"

#include <harfbuzz/hb-subset.h>
#include <iconv.h>

#include <memory>
#include <sstream>

#include "tools/pack/Fault.h"
#include "tools/pack/Picture.h"

namespace pack {
namespace {

using Face = std::unique_ptr<hb_face_t, decltype(&hb_face_destroy)>;
using Blob = std::unique_ptr<hb_blob_t, decltype(&hb_blob_destroy)>;

// All characters of GB 2312, the set that every Chinese font and keyboard has.
std::string CommonChinese() {
  // A grid of 87 rows by 94 cells gives 8178 pairs of bytes, some of which stand for no character.
  std::string codes;
  for (int row = 0xA1; row <= 0xF7; ++row)
    for (int cell = 0xA1; cell <= 0xFE; ++cell) codes += {char(row), char(cell)};
  std::string text;
  const iconv_t converter = iconv_open("UTF-8", "GB2312");
  if (converter == iconv_t(-1)) throw std::runtime_error("the system does not know GB 2312");
  // Each pair is converted by itself, so one without a character is skipped and does no harm to
  // the next. 0xB0 0xA1 becomes 啊, three bytes in UTF-8.
  for (size_t at = 0; at < codes.size(); at += 2) {
    char out[8], *to = out, *from = codes.data() + at;
    size_t left = 2, room = sizeof out;
    if (iconv(converter, &from, &left, &to, &room) != size_t(-1)) text.append(out, to);
    // Puts the converter back into its first state, whatever the last pair did.
    iconv(converter, nullptr, nullptr, nullptr, nullptr);
  }
  iconv_close(converter);
  return text;
}

Face Subset(hb_face_t* face, const std::string& characters) {
  // The buffer is HarfBuzz's own way to read UTF-8.
  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf8(buffer, characters.data(), characters.size(), 0, characters.size());
  unsigned count = 0;
  // The buffer is never shaped, so `codepoint` still holds the Unicode character and not a glyph
  // number.
  const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
  hb_subset_input_t* input = hb_subset_input_create_or_fail();
  // The set belongs to the input and is freed with it. Characters that come twice count once.
  hb_set_t* wanted = hb_subset_input_unicode_set(input);
  for (unsigned i = 0; i < count; ++i) hb_set_add(wanted, infos[i].codepoint);
  Face subset(hb_subset_or_fail(face, input), hb_face_destroy);
  hb_subset_input_destroy(input);
  hb_buffer_destroy(buffer);
  if (!subset) throw std::runtime_error("the font cannot be cut down");
  return subset;
}

// A face of a collection with its own table of contents: no reader needs to know its number.
Face Alone(hb_face_t* face) {
  Face alone(hb_face_builder_create(), hb_face_destroy);
  hb_tag_t tags[64];
  // Goes in as the room in `tags` and comes back as the number of tags written.
  unsigned count = 64;
  hb_face_get_table_tags(face, 0, &count, tags);
  for (unsigned i = 0; i < count; ++i)
    hb_face_builder_add_table(alone.get(), tags[i],
                              Blob(hb_face_reference_table(face, tags[i]), hb_blob_destroy).get());
  return alone;
}

}  // namespace

FontOrder::FontOrder(const std::filesystem::path& order) {
  std::istringstream lines(ReadFile(order));
  int number = 0;
  // The try block is the loop's body, so a bad number or a font that is not installed is told with
  // its line.
  for (std::string line; std::getline(lines, line);) try {
      ++number;
      std::istringstream in(line);
      std::string word, value;
      if (!(in >> word) || word[0] == '#') continue;
      if (!(in >> value)) throw std::runtime_error(word + " needs a value");
      if (word == "file") {
        file = FontFile(value);
      } else if (word == "face") {
        face = std::stoi(value);
      } else if (word == "characters") {
        // White space parts the words and is lost: `characters ab cd` adds abcd. A plain space
        // comes in through `range latin`.
        do characters += value;
        while (in >> value);
      } else if (word == "range" && value == "chinese") {
        common = true;
      } else if (word == "range" && value == "latin") {
        for (char c = ' '; c <= '~'; ++c) characters += c;
      } else {
        throw std::runtime_error(
            "a line is file NAME, face NUMBER, characters TEXT, range latin or range chinese");
      }
    } catch (const std::exception& error) {
      throw Fault(order, number, error.what());
    }
  if (file.empty()) throw Fault(order, 0, "names no file");
}

Entry Font(const std::filesystem::path& orderFile, const std::string& name) {
  // Stands outside the try block, so its faults keep their line numbers.
  const FontOrder order(orderFile);
  try {
    const Blob all(hb_blob_create_from_file_or_fail(order.file.c_str()), hb_blob_destroy);
    if (!all || order.face < 0 || unsigned(order.face) >= hb_face_count(all.get()))
      throw std::runtime_error("the font has no such face");
    const Face face(hb_face_create(all.get(), order.face), hb_face_destroy);
    const std::string characters = order.characters + (order.common ? CommonChinese() : "");
    // Each way below stores a reference of its own, so the bytes outlive the temporary faces.
    Blob blob(nullptr, hb_blob_destroy);
    if (!characters.empty())
      blob.reset(hb_face_reference_blob(Subset(face.get(), characters).get()));
    else if (hb_face_count(all.get()) > 1)
      blob.reset(hb_face_reference_blob(Alone(face.get()).get()));
    else
      blob.reset(hb_blob_reference(all.get()));
    unsigned length = 0;
    const char* data = hb_blob_get_data(blob.get(), &length);
    const std::string bytes(data, length);
    // OTTO at the start marks a font with CFF outlines, which goes by .otf.
    return {name + (bytes.starts_with("OTTO") ? ".otf" : ".ttf"), bytes, true};
  } catch (const std::runtime_error& error) {
    throw Fault(orderFile, 0, error.what());
  }
}

}  // namespace pack
