#pragma once
#include <string>
#include <string_view>

#include "engine/draw/Picture.h"

// The file formats behind `Picture`. A failure gives none and the reason.
namespace engine::formats {

inline constexpr long kMostPixels = 16L << 20;

bool IsPng(std::string_view bytes);
bool IsJpeg(std::string_view bytes);
bool IsWebp(std::string_view bytes);

Picture DecodePng(std::string_view bytes, std::string& why);
Picture DecodeJpeg(std::string_view bytes, std::string& why);
Picture DecodeWebp(std::string_view bytes, std::string& why);
std::string EncodePng(const Picture& picture);
std::string EncodeJpeg(const Picture& picture, int quality);

}  // namespace engine::formats
