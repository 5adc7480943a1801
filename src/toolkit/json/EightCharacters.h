#pragma once

#include <cstdint>

namespace tansy {

/// Eight characters of a text as one number, so that they can be tested together. Each
/// test returns a number whose highest bit in each byte tells about one character. Only
/// the lowest set bit is reliable: it belongs to the first character that passes the test.
class EightCharacters {
 public:
  static constexpr uint64_t HighBits = 0x8080808080808080;

  explicit constexpr EightCharacters(uint64_t characters) : characters_(characters) {}

  constexpr uint64_t Are(char one) const {
    const uint64_t difference = characters_ ^ (Ones * static_cast<unsigned char>(one));
    return (difference - Ones) & ~difference & HighBits;
  }
  /// Tests for ASCII characters below `one`, and for all characters that are not ASCII.
  constexpr uint64_t AreBelowOrForeign(char one) const {
    return (characters_ | (characters_ - Ones * static_cast<unsigned char>(one))) & HighBits;
  }

 private:
  static constexpr uint64_t Ones = 0x0101010101010101;
  uint64_t characters_;
};

}  // namespace tansy
