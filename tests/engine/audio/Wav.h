/*
 * Builds WAV files in memory as strings, with each number in the header written lowest byte first.
 */
#pragma once

#include <cstdint>
#include <string>

namespace tansy {

using namespace std::string_literals;

inline std::string Number(uint32_t value, int size) {
  std::string bytes;
  for (; size > 0; --size, value >>= 8) bytes += static_cast<char>(value & 0xFF);
  return bytes;
}

/// Returns a WAV file of silence with 8000 one-byte samples per second.
inline std::string Wav(double seconds) {
  const auto size = static_cast<uint32_t>(seconds * 8000);
  // The 48 bytes are 4 for "WAVE", 12 for the note, 24 for the format and 8 for the header of the
  // data. The note has 3 bytes, so a zero pads it to an even length, which only an `s` literal
  // keeps.
  return "RIFF" + Number(size + 48, 4) + "WAVE" + "note" + Number(3, 4) + "abc\0"s + "fmt " + Number(16, 4) +
         Number(1, 2) + Number(1, 2) + Number(8000, 4) + Number(8000, 4) + Number(1, 2) + Number(8, 2) +
         "data" + Number(size, 4) + std::string(size, '\x80');
}

}  // namespace tansy
