/*
 * Reads PNG, JPEG and WebP into pictures of four bytes a pixel, and writes PNG and JPEG. The Is
 * functions look at the first bytes to choose a decoder; each decoder checks the size before it
 * makes room for the pixels, and lets the library write straight into them. Failures come back as
 * an empty picture or string, for decoders mostly with a reason in `why`. JPEG takes a detour:
 * libjpeg reports errors by a callback that must not return, so ReadJpeg and WriteJpeg are left by
 * longjmp, while their callers own whatever needs a destructor or a free.
 */
#include "engine/draw/PictureFormats.h"

#include <jerror.h>
#include <jpeglib.h>
#include <png.h>
#include <webp/decode.h>

#include <algorithm>
#include <csetjmp>
#include <cstdlib>

namespace engine::formats {
namespace {

// Progressive photos are unpacked as a whole before they can be read smaller. Enough for one of 40
// million pixels.
constexpr long kMostJpegMemory = 128L << 20;
// Each runs over the whole picture, and a few bytes are enough for one.
constexpr int kMostJpegScans = 100;

// `manager` has to stay the first member: the callbacks get a pointer to it and cast that to the
// whole struct.
struct JpegTrouble {
  jpeg_error_mgr manager;
  jpeg_progress_mgr progress;
  std::jmp_buf back;
  char text[JMSG_LENGTH_MAX];
};

void SetJpegTrouble(JpegTrouble& trouble) {
  jpeg_std_error(&trouble.manager);
  // The library's own handler would end the process. This one keeps the message and jumps back to
  // the setjmp of the function that made the call, which must still be running.
  trouble.manager.error_exit = [](j_common_ptr info) {
    auto* t = reinterpret_cast<JpegTrouble*>(info->err);
    info->err->format_message(info, t->text);
    if (info->err->msg_code == JERR_NO_BACKING_STORE) std::copy_n("too large", 10, t->text);
    std::longjmp(t->back, 1);
  };
  // Keeps warnings off stderr; libjpeg still counts them, and ReadJpeg relies on that count.
  trouble.manager.output_message = [](j_common_ptr) {};
  trouble.progress.progress_monitor = [](j_common_ptr info) {
    // The cast holds for a decompressor only, so that is asked first.
    if (!info->is_decompressor ||
        reinterpret_cast<j_decompress_ptr>(info)->input_scan_number <= kMostJpegScans)
      return;
    auto* t = reinterpret_cast<JpegTrouble*>(info->err);
    std::copy_n("too many scans", 15, t->text);
    std::longjmp(t->back, 1);
  };
}

// Photos for print: with four inks, which Adobe's programs write the other way round.
void MixInks(uint8_t* pixels, int count, bool areTurned) {
  for (uint8_t* pixel = pixels; pixel < pixels + 4 * count; pixel += 4) {
    if (!areTurned)
      for (int i = 0; i < 4; ++i) pixel[i] = static_cast<uint8_t>(255 - pixel[i]);
    for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>((pixel[i] * pixel[3] + 127) / 255);
    pixel[3] = 255;
  }
}

// Nothing with a destructor may live in the functions that libjpeg jumps out of: the picture and
// its row belong to the caller.
bool ReadJpeg(std::string_view bytes, Picture& picture, JpegTrouble& trouble) {
  jpeg_decompress_struct jpeg{};
  jpeg.err = &trouble.manager;
  // Set before the first call that can fail. The struct starts zeroed, so that destroying it works
  // even if creating it failed.
  if (setjmp(trouble.back)) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg_create_decompress(&jpeg);
  // Creating the decompressor clears the struct except for its error manager, so the limit and the
  // progress monitor can't be set any earlier.
  jpeg.mem->max_memory_to_use = kMostJpegMemory;
  jpeg.progress = &trouble.progress;
  jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&jpeg, TRUE);
  const bool hasInks = jpeg.jpeg_color_space == JCS_CMYK || jpeg.jpeg_color_space == JCS_YCCK;
  // Reading the header sets a default here, which this has to replace afterwards.
  jpeg.out_color_space = hasInks ? JCS_CMYK : JCS_EXT_RGBA;
  // libjpeg can shrink to a half, a quarter or an eighth while decoding. With a limit of 16
  // million, 8000 by 6000 pixels are read as 4000 by 3000. What is too large even at an eighth is
  // refused below, once the exact output size is known.
  while (static_cast<long>(jpeg.image_width) * jpeg.image_height /
                 (jpeg.scale_denom * jpeg.scale_denom) >
             kMostPixels &&
         jpeg.scale_denom < 8) {
    jpeg.scale_denom *= 2;
  }
  jpeg_start_decompress(&jpeg);
  if (static_cast<long>(jpeg.output_width) * jpeg.output_height > kMostPixels) {
    std::copy_n("too large", 10, trouble.text);
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  picture = Picture(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height));
  while (jpeg.output_scanline < jpeg.output_height) {
    // libjpeg writes right into the picture, whose rows have the same four bytes a pixel.
    JSAMPROW row = picture.At(0, static_cast<int>(jpeg.output_scanline));
    jpeg_read_scanlines(&jpeg, &row, 1);
    if (hasInks) MixInks(row, picture.Width(), jpeg.saw_Adobe_marker);
  }
  // A file that was cut off is only warned of: the rest would be grey.
  const bool whole = jpeg.err->num_warnings == 0;
  if (!whole) jpeg.err->format_message(reinterpret_cast<j_common_ptr>(&jpeg), trouble.text);
  jpeg_finish_decompress(&jpeg);
  jpeg_destroy_decompress(&jpeg);
  return whole;
}

// `row` must hold three bytes for each pixel of a line. The buffer in `out` is allocated by
// libjpeg and is the caller's to free, also after a failure.
bool WriteJpeg(const Picture& picture, int quality, std::vector<uint8_t>& row, unsigned char** out,
               unsigned long* size, JpegTrouble& trouble) {
  jpeg_compress_struct jpeg{};
  jpeg.err = &trouble.manager;
  if (setjmp(trouble.back)) {
    jpeg_destroy_compress(&jpeg);
    return false;
  }
  jpeg_create_compress(&jpeg);
  jpeg_mem_dest(&jpeg, out, size);
  jpeg.image_width = static_cast<JDIMENSION>(picture.Width());
  jpeg.image_height = static_cast<JDIMENSION>(picture.Height());
  jpeg.input_components = 3;
  jpeg.in_color_space = JCS_RGB;
  // The defaults depend on the colour space set above, and would overwrite a quality set before
  // them.
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, std::clamp(quality, 1, 100), TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    // JPEG knows no alpha: what is transparent turns white.
    const uint8_t* in = picture.At(0, static_cast<int>(jpeg.next_scanline));
    // A black pixel with an alpha of 128 becomes a grey of 127, and one with an alpha of 0 becomes
    // 255.
    for (size_t i = 0; i < row.size(); i += 3, in += 4)
      for (size_t c = 0; c < 3; ++c)
        row[i + c] = static_cast<uint8_t>((in[c] * in[3] + 255 * (255 - in[3]) + 127) / 255);
    JSAMPROW start = row.data();
    jpeg_write_scanlines(&jpeg, &start, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  return true;
}

// How the camera was held, from 1 to 8: upright, turned and mirrored. Anything that can't be read
// is upright.
int OrientationOf(std::string_view bytes) {
  // Reads 0 past the end, which is no marker, so the walk through a cut-off file comes to a stop.
  const auto byte = [&bytes](size_t at) {
    return at < bytes.size() ? static_cast<uint8_t>(bytes[at]) : 0u;
  };
  constexpr unsigned kPixels = 0xDA, kFacts = 0xE1;
  // Skips the two bytes that open the file. Each segment then has two bytes of marker and two of
  // length, high byte first; the length counts itself but not the marker, hence the 2 added at
  // each step.
  size_t segment = 2;
  while (byte(segment) == 0xFF && byte(segment + 1) != kPixels &&
         (byte(segment + 1) != kFacts ||
          bytes.substr(segment + 4, 6) != std::string_view("Exif\0\0", 6)))
    segment += 2 + (byte(segment + 2) << 8 | byte(segment + 3));
  if (byte(segment + 1) != kFacts) return 1;

  // Behind marker, length and the six bytes of "Exif" with its zeros. Offsets inside the block
  // count from here.
  const size_t start = segment + 10;
  const bool isSmallFirst = byte(start) == 'I';
  // Puts the highest byte first whichever way the block is written: 06 00 with the small byte
  // first and 00 06 without both give 6.
  const auto number = [&](size_t at, size_t size) {
    unsigned value = 0;
    for (size_t i = 0; i < size; ++i)
      value = value << 8 | byte(start + at + (isSmallFirst ? size - 1 - i : i));
    return value;
  };
  constexpr unsigned kOrientation = 0x0112;
  // The block's header holds the offset of its list: a count of two bytes, then entries of twelve,
  // with the tag at their start and the value at byte 8.
  const size_t list = number(4, 4);
  for (size_t i = 0; i < number(list, 2); ++i) {
    const size_t entry = list + 2 + 12 * i;
    // The count comes from the file and may promise more entries than there are.
    if (start + entry >= bytes.size()) break;
    if (number(entry, 2) != kOrientation) continue;
    const unsigned value = number(entry + 8, 2);
    return value >= 1 && value <= 8 ? static_cast<int>(value) : 1;
  }
  return 1;
}

// Goes over the new pixels and looks up where each comes from. From 5 on, the sides are swapped.
// For 6, a photo of 4 by 3 becomes 3 by 4, and its lower left pixel (0, 2) lands at (0, 0), a
// quarter turn clockwise.
Picture Upright(const Picture& photo, int orientation) {
  const int width = photo.Width(), height = photo.Height();
  const bool isLying = orientation > 4;
  Picture upright(isLying ? height : width, isLying ? width : height);
  for (int y = 0; y < upright.Height(); ++y)
    for (int x = 0; x < upright.Width(); ++x) {
      int from = isLying ? y : x, down = isLying ? x : y;
      if (orientation == 2 || orientation == 3 || orientation == 7 || orientation == 8)
        from = width - 1 - from;
      if (orientation == 3 || orientation == 4 || orientation == 6 || orientation == 7)
        down = height - 1 - down;
      std::copy_n(photo.At(from, down), 4, upright.At(x, y));
    }
  return upright;
}

}  // namespace

bool IsPng(std::string_view bytes) { return bytes.starts_with("\x89PNG"); }
bool IsJpeg(std::string_view bytes) { return bytes.starts_with("\xFF\xD8\xFF"); }
bool IsWebp(std::string_view bytes) {
  // The length is checked first, because substr throws when it starts past the end. Bytes 4 to 7
  // hold a size and are not looked at.
  return bytes.size() > 12 && bytes.starts_with("RIFF") && bytes.substr(8, 4) == "WEBP";
}

Picture DecodePng(std::string_view bytes, std::string& why) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) {
    why = png.message;
    return {};
  }
  if (static_cast<long>(png.width) * png.height > kMostPixels) {
    why = "too large";
    // Needed on this way out only: libpng cleans up by itself when beginning fails and when
    // finishing returns.
    png_image_free(&png);
    return {};
  }
  png.format = PNG_FORMAT_RGBA;
  png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;  // else those without a word on it are taken for linear
  Picture picture(static_cast<int>(png.width), static_cast<int>(png.height));
  // A row stride of 0 means rows without gaps from the top, as Picture keeps them.
  if (png_image_finish_read(&png, nullptr, picture.At(0, 0), 0, nullptr)) return picture;
  why = png.message;
  return {};
}

Picture DecodeJpeg(std::string_view bytes, std::string& why) {
  JpegTrouble trouble{};
  SetJpegTrouble(trouble);
  // Lives here and not in ReadJpeg, so that a jump out of there skips no destructor.
  Picture picture;
  if (ReadJpeg(bytes, picture, trouble)) {
    const int orientation = OrientationOf(bytes);
    return orientation == 1 ? picture : Upright(picture, orientation);
  }
  why = trouble.text;
  return {};
}

Picture DecodeWebp(std::string_view bytes, std::string& why) {
  const auto* start = reinterpret_cast<const uint8_t*>(bytes.data());
  WebPDecoderConfig config;
  // Only the header is read here, so size, alpha and format are known before any pixel memory is
  // taken.
  if (!WebPInitDecoderConfig(&config) ||
      WebPGetFeatures(start, bytes.size(), &config.input) != VP8_STATUS_OK) {
    why = "broken header";
    return {};
  }
  int width = config.input.width;
  int height = config.input.height;
  constexpr int kLossy = 1;
  // Only photos are unpacked row by row.
  if (static_cast<long>(width) * height > kMostPixels &&
      (config.input.format != kLossy || config.input.has_alpha)) {
    why = "too large";
    return {};
  }
  while (static_cast<long>(width) * height > kMostPixels) width /= 2, height /= 2;
  if (width < 1 || height < 1) return {};
  Picture picture(width, height);
  // Both sides were halved together until they fit: with a limit of 16 million, 6001 by 5000
  // becomes 3000 by 2500. The decoder scales while it unpacks, so the full size is never held as a
  // picture.
  config.options.use_scaling = width != config.input.width;
  config.options.scaled_width = width;
  config.options.scaled_height = height;
  config.output.colorspace = MODE_RGBA;
  // The decoder writes into the picture's own pixels, and freeing its buffer below leaves them
  // alone.
  config.output.is_external_memory = 1;
  config.output.u.RGBA.rgba = picture.At(0, 0);
  config.output.u.RGBA.stride = width * 4;
  config.output.u.RGBA.size = static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
  const VP8StatusCode status = WebPDecode(start, bytes.size(), &config);
  WebPFreeDecBuffer(&config.output);
  if (status == VP8_STATUS_OK) return picture;
  why = "broken or cut off";
  return {};
}

std::string EncodePng(const Picture& picture) {
  if (!picture) return {};
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(picture.Width());
  png.height = static_cast<png_uint_32>(picture.Height());
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;
  // An upper bound for the encoded size, so that one write is enough; `size` then holds the real
  // length, to which the string is cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, picture.At(0, 0), 0, nullptr))
    return {};
  bytes.resize(size);
  return bytes;
}

std::string EncodeJpeg(const Picture& picture, int quality) {
  if (!picture) return {};
  JpegTrouble trouble{};
  SetJpegTrouble(trouble);
  std::vector<uint8_t> row(static_cast<size_t>(picture.Width()) * 3);
  // Null tells libjpeg to allocate the buffer with malloc, which is why std::free releases it
  // below, whether or not writing worked.
  unsigned char* out = nullptr;
  unsigned long size = 0;
  std::string bytes;
  if (WriteJpeg(picture, quality, row, &out, &size, trouble))
    bytes.assign(reinterpret_cast<char*>(out), size);
  std::free(out);
  return bytes;
}

}  // namespace engine::formats
