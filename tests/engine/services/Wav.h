/*
 * Builds a WAV file in memory: mono, 16 bits, 8000 samples a second.
 */
#pragma once
#include <cstdint>
#include <string>

// A silent recording of that length.
inline std::string Wav(int seconds) {
  const auto number = [](uint32_t value, int bytes) {
    std::string text;
    // Lowest byte first, as WAV wants it.
    for (; bytes > 0; --bytes, value >>= 8) text += static_cast<char>(value & 255);
    return text;
  };
  // 8000 samples of 2 bytes make 16000 bytes a second.
  const uint32_t size = 16000 * static_cast<uint32_t>(seconds);
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) + "data" +
         number(size, 4) + std::string(size, '\0');
}
