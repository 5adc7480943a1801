#pragma once

#include <cstdint>

namespace tansy {

/// Eight characters of a text as one number, so that they can be tested together. Each test returns a number
/// that has a byte for each character. The highest bit of a byte is set if the character passes the test.
/// Only the lowest set bit is reliable: it belongs to the first character that passes.
class EightCharacters {
 public:
  static constexpr uint64_t HighBits = 0x8080808080808080;

  explicit constexpr EightCharacters(uint64_t characters) : characters_(characters) {}

  constexpr uint64_t Are(char one) const {
    const uint64_t difference = characters_ ^ (Ones * static_cast<unsigned char>(one));
    return (difference - Ones) & ~difference & HighBits;
  }
  /// Tests which characters are not ASCII or have a lower character code than `one`.
  constexpr uint64_t AreBelowOrForeign(char one) const {
    return (characters_ | (characters_ - Ones * static_cast<unsigned char>(one))) & HighBits;
  }

 private:
  static constexpr uint64_t Ones = 0x0101010101010101;
  uint64_t characters_;
};

}  // namespace tansy
