/*
 * Converts byte strings to and from base64, gzip, hexadecimal and percent-encoded text. The
 * functions keep no state between calls and share only constant tables. Base64 and gzip input that
 * can't be decoded gives nullopt, whereas a malformed percent sequence is copied as it stands.
 * `ToHex` also serves `NewGuid` and `EscapeUri`.
 */
#include "base/Bytes.h"

#include <array>
#include <charconv>
#include <zlib.h>

#include "base/Errors.h"
#include "base/Random.h"
#include "base/Utf.h"

namespace tansy {

namespace {

// A digit's position is its value, and `Base64Values` is derived from this order.
constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view HexDigits = "0123456789abcdef";
constexpr int8_t NoDigit = -1;

/// The value of each base64 digit, by its character code; NoDigit for all other characters.
constexpr std::array<int8_t, 256> Base64Values = [] {
  std::array<int8_t, 256> values;
  values.fill(NoDigit);
  for (size_t i = 0; i < Base64Digits.size(); ++i)
    values[static_cast<unsigned char>(Base64Digits[i])] = static_cast<int8_t>(i);
  return values;
}();

/// The argument `windowBits` of zlib for gzip data: 15 is the largest window, and adding 16 selects the gzip
/// format.
constexpr int GzipWindow = 15 + 16;

}  // namespace

std::string ToBase64(std::string_view bytes) {
  std::string text;
  // Every started group of three bytes takes four characters: 4 bytes give (4 + 2) / 3 * 4 = 8.
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    const auto byte = [&](size_t k) {
      return i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0u;
    };
    const uint32_t group = byte(0) << 16 | byte(1) << 8 | byte(2);
    // A group with n real bytes needs n + 1 digits, and the rest is padding. With 4 bytes, the
    // second group starts at i = 3, so k = 2 and k = 3 give "==".
    for (size_t k = 0; k < 4; ++k)
      text += i + k > bytes.size() ? '=' : Base64Digits[group >> (18 - 6 * k) & 63];
  }
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  for (size_t i = 0; i < text.size(); i += 4) {
    size_t digits = 4;
    // Only the last group may be padded, with at most two "=". Anywhere else "=" has no value in
    // the table, so the text is rejected.
    if (i + 4 == text.size())
      while (digits > 2 && text[i + digits - 1] == '=') --digits;
    uint32_t group = 0;
    for (size_t k = 0; k < 4; ++k) {
      const int value = k < digits ? Base64Values[static_cast<unsigned char>(text[i + k])] : 0;
      if (value == NoDigit) return std::nullopt;
      group = group << 6 | static_cast<uint32_t>(value);
    }
    // Each group yields one byte less than it has digits: "TWE=" has three digits and gives the
    // two bytes "Ma".
    for (size_t k = 0; k + 1 < digits; ++k) bytes += static_cast<char>(group >> (16 - 8 * k));
  }
  return bytes;
}

std::optional<std::string> Gunzip(std::string_view bytes, size_t limit) {
  z_stream stream{};
  if (inflateInit2(&stream, GzipWindow) != Z_OK) return std::nullopt;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string unpacked;
  char buffer[1 << 16];
  int state = Z_OK;
  // The size is checked after each piece of at most 64 KB, so a small input that unpacks to a huge
  // one is stopped soon after it passes the limit.
  while (state == Z_OK && unpacked.size() <= limit) {
    stream.next_out = reinterpret_cast<Bytef*>(buffer);
    stream.avail_out = sizeof buffer;
    state = inflate(&stream, Z_NO_FLUSH);
    unpacked.append(buffer, sizeof buffer - stream.avail_out);
  }
  inflateEnd(&stream);
  // Input that is cut short or damaged ends the loop with another state than `Z_STREAM_END`, so a
  // partly unpacked result is never returned.
  if (state != Z_STREAM_END || unpacked.size() > limit) return std::nullopt;
  return unpacked;
}

std::string Gzip(std::string_view bytes) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw UsageError("The compressor can't start.");
  // `deflateBound` gives the largest possible packed size for these settings, so a single call
  // with `Z_FINISH` can write the whole stream. The string is then cut to the length really
  // written.
  std::string packed(deflateBound(&stream, bytes.size()) + 32, '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

std::string ToHex(std::string_view bytes) {
  std::string text;
  for (const char c : bytes) {
    // Without the cast, a byte above 127 could be negative where `char` is signed, and the index
    // would be wrong.
    text += HexDigits[static_cast<unsigned char>(c) >> 4];
    text += HexDigits[static_cast<unsigned char>(c) & 15];
  }
  return text;
}

std::string NewGuid() {
  std::string bytes;
  for (int i = 0; i < 16; ++i) bytes += static_cast<char>(Random::Bits() >> 56);
  // Sets the bits that mark a UUID as random (version 4).
  bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);
  // Sets the two top bits to 10, the UUID variant, so the 17th hexadecimal digit is 8, 9, a or b.
  bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
  return ToHex(bytes);
}

std::string EscapeUri(std::string_view text) {
  constexpr std::string_view Plain = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ-_.~";
  std::string escaped;
  for (const char c : text) {
    // Works on bytes, not characters, so a UTF-8 character of two bytes becomes two sequences,
    // such as "%C3%A9".
    if (Plain.find(c) != std::string_view::npos)
      escaped += c;
    else
      escaped.append("%").append(ToUpper(ToHex({&c, 1})));
  }
  return escaped;
}

std::string UnescapeUri(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // `i + 1` is at most the length of the text, which `substr` accepts. After a final "%" the
    // view is empty.
    const std::string_view digits = text.substr(i + 1, 2);
    unsigned char byte = 0;
    // Both characters must be read as digits: "%41" becomes "A", but "%4G" stops after the 4 and
    // stays unchanged. A "+" is not turned into a blank.
    if (text[i] == '%' && digits.size() == 2 &&
        std::from_chars(digits.begin(), digits.end(), byte, 16).ptr == digits.end()) {
      plain += static_cast<char>(byte);
      i += 2;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace tansy
