/*
 * Feeds a text at once, or a file in pieces, into an MD5 state and writes the digest as
 * hexadecimal digits. The state takes in whole blocks of 64 bytes and keeps the rest until more
 * bytes arrive, so the digest doesn't depend on how the input is split. Finishing pads the
 * remaining bytes through the same path, so an `Md5` object gives only one valid digest.
 */
#include "toolkit/crypto/ZellSecurity.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <fstream>

#include "base/Bytes.h"
#include "base/Errors.h"
#include "base/Utf.h"

namespace tansy {

namespace {

class Md5 {
 public:
  void Take(std::string_view bytes) {
    size_ += bytes.size();
    pending_ += bytes;
    size_t at = 0;
    // After this loop, fewer than 64 bytes remain in `pending_`.
    for (; at + 64 <= pending_.size(); at += 64) Mix(pending_.data() + at);
    pending_.erase(0, at);
  }

  std::string Digest() {
    // Must be read before the padding is passed to `Take`, which also adds to `size_`.
    const uint64_t bits = size_ * 8;
    // The padding leaves 8 bytes in the last block for the length in bits. With 3 bytes pending,
    // it is 0x80 and 52 zeros; with 60 pending, it runs on into a second block.
    std::string end(1, '\x80');
    while ((pending_.size() + end.size()) % 64 != 56) end += '\0';
    for (int i = 0; i < 8; ++i) end += static_cast<char>(bits >> 8 * i);
    Take(end);
    std::string digest;
    for (const uint32_t word : state_)
      for (int i = 0; i < 4; ++i) digest += static_cast<char>(word >> 8 * i);
    return digest;
  }

 private:
  void Mix(const char* block) {
    static constexpr int Turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    // Calculated once, when the first block is mixed, and then shared by all objects.
    static const std::array<uint32_t, 64> Sines = [] {
      std::array<uint32_t, 64> sines{};
      for (int i = 0; i < 64; ++i)
        sines[static_cast<size_t>(i)] =
            static_cast<uint32_t>(std::floor(std::abs(std::sin(i + 1.0)) * 0x1p32));
      return sines;
    }();
    std::array<uint32_t, 16> words{};
    for (size_t i = 0; i < 64; ++i)
      words[i / 4] |= uint32_t{static_cast<unsigned char>(block[i])} << (i % 4 * 8);

    auto [a, b, c, d] = state_;
    for (uint32_t i = 0; i < 64; ++i) {
      const uint32_t round = i / 16;
      uint32_t mixed = 0, word = 0;
      // Each round reads all 16 words, but in a different order: the second one starts with words
      // 1, 6, 11 and 0.
      switch (round) {
        case 0:
          mixed = (b & c) | (~b & d);
          word = i;
          break;
        case 1:
          mixed = (d & b) | (~d & c);
          word = (5 * i + 1) % 16;
          break;
        case 2:
          mixed = b ^ c ^ d;
          word = (3 * i + 5) % 16;
          break;
        default:
          mixed = c ^ (b | ~d);
          word = 7 * i % 16;
          break;
      }
      const uint32_t next = b + std::rotl(a + mixed + Sines[i] + words[word], Turns[round][i % 4]);
      a = d;
      d = c;
      c = b;
      b = next;
    }
    // Adding the old state makes each block's result depend on all blocks before it.
    state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d};
  }

  std::array<uint32_t, 4> state_{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
  uint64_t size_ = 0;
  std::string pending_;
};

}  // namespace

std::string ZellSecurity::Md5Sum(std::string_view strToEncrypt) {
  Md5 md5;
  md5.Take(strToEncrypt);
  return ToHex(md5.Digest());
}

std::string ZellSecurity::Md5File(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw ArgumentError(path + " can't be read.");
  Md5 md5;
  std::string buffer(131'072, '\0');
  // The last read usually comes up short and fails, but its bytes still count. The loop ends when
  // a read yields none.
  while (file.read(buffer.data(), static_cast<std::streamsize>(buffer.size())) || file.gcount() > 0)
    md5.Take({buffer.data(), static_cast<size_t>(file.gcount())});
  if (file.bad()) throw ArgumentError(path + " can't be read.");
  return ToUpper(ToHex(md5.Digest()));
}

}  // namespace tansy
