#pragma once

#include <cstdint>

namespace tansy {

/// Eight characters of a text as one number, tested together. Each test answers in the
/// highest bit of every byte; the lowest bit that is set there belongs to the first
/// character that it is true for.
class EightCharacters {
 public:
  static constexpr uint64_t HighBits = 0x8080808080808080;

  explicit constexpr EightCharacters(uint64_t characters) : characters_(characters) {}

  constexpr uint64_t Are(char one) const {
    const uint64_t difference = characters_ ^ (Ones * static_cast<unsigned char>(one));
    return (difference - Ones) & ~difference & HighBits;
  }
  /// ASCII characters below this one, and all that are no ASCII.
  constexpr uint64_t AreBelowOrForeign(char one) const {
    return (characters_ | (characters_ - Ones * static_cast<unsigned char>(one))) & HighBits;
  }

 private:
  static constexpr uint64_t Ones = 0x0101010101010101;
  uint64_t characters_;
};

}  // namespace tansy
