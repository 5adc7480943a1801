/*
 * Turns bytes into 32-bit words, mixes the words with the key in several cycles, and turns them
 * back into bytes. Encryption appends the length as an extra word before mixing, and decryption
 * uses that word both to remove the padding and to detect a wrong key. The Base64 and string
 * variants only wrap this pair.
 */
#include "toolkit/crypto/Crypter.h"

#include "base/Bytes.h"
#include "base/Errors.h"
#include "base/Utf.h"

namespace tansy {

uint32_t Crypter::MX(uint32_t sum, uint32_t y, uint32_t z, uint32_t p, uint32_t e, const Words& k) {
  // `p & 3` and `e` are both between 0 and 3, and so is their XOR. The key therefore needs four
  // words, which `FixKey` ensures with its 16 bytes.
  return ((z >> 5 ^ y << 2) + (y >> 3 ^ z << 4)) ^ ((sum ^ y) + (k[(p & 3) ^ e] ^ z));
}

Crypter::Words& Crypter::Encrypt(Words& v, const Words& k) {
  const auto n = static_cast<uint32_t>(v.size());
  if (n < 2) return v;
  uint32_t sum = 0, z = v[n - 1];
  // Short data gets more cycles: 2 words get 32, 52 words get 7.
  for (uint32_t cycles = 6 + 52 / n; cycles > 0; --cycles) {
    sum += delta;
    const uint32_t e = sum >> 2 & 3;
    // `z` carries the new value of the previous word into the next step. The last word takes the
    // already changed `v[0]` as its right neighbour.
    for (uint32_t p = 0; p < n; ++p) z = v[p] += MX(sum, v[(p + 1) % n], z, p, e, k);
  }
  return v;
}

Crypter::Words& Crypter::Decrypt(Words& v, const Words& k) {
  const auto n = static_cast<uint32_t>(v.size());
  if (n < 2) return v;
  uint32_t y = v[0];
  // Starts at the sum that encryption ended with, wrapped to 32 bits in the same way, and undoes
  // the steps in reverse order, so each step sees the same neighbours as in encryption.
  for (uint32_t sum = (6 + 52 / n) * delta; sum != 0; sum -= delta) {
    const uint32_t e = sum >> 2 & 3;
    for (uint32_t p = n; p-- > 0;) y = v[p] -= MX(sum, y, v[(p + n - 1) % n], p, e, k);
  }
  return v;
}

std::string Crypter::FixKey(std::string_view key) {
  std::string fitted(key.substr(0, 16));
  fitted.resize(16, '\0');
  return fitted;
}

Crypter::Words Crypter::ToUInt32Array(std::string_view data, bool includeLength) {
  // The lowest byte comes first: "abcde" becomes 0x64636261 and 0x00000065, followed by 5 if the
  // length is included.
  Words words((data.size() + 3) / 4);
  for (size_t i = 0; i < data.size(); ++i)
    words[i / 4] |= uint32_t{static_cast<unsigned char>(data[i])} << (i % 4 * 8);
  if (includeLength) words.push_back(static_cast<uint32_t>(data.size()));
  return words;
}

std::optional<std::string> Crypter::ToByteArray(const Words& data, bool includeLength) {
  size_t length = data.size() * 4;
  if (includeLength) {
    const size_t stored = data.empty() ? 0 : data.back();
    // The stored length must fit the number of words. With three words, 12 bytes, only 5 to 8 are
    // accepted. Adding on the left instead of subtracting on the right keeps the unsigned values
    // from wrapping.
    if (stored + 7 < length || stored + 4 > length) return std::nullopt;
    length = stored;
  }
  std::string bytes(length, '\0');
  for (size_t i = 0; i < length; ++i) bytes[i] = static_cast<char>(data[i / 4] >> (i % 4 * 8));
  return bytes;
}

std::string Crypter::Encrypt(std::string_view data, std::string_view key) {
  if (data.empty()) return {};
  // Data that isn't empty gives at least one word plus the length, so the cipher has the two words
  // without which it would change nothing.
  Words words = ToUInt32Array(data, true);
  return *ToByteArray(Encrypt(words, ToUInt32Array(FixKey(key), false)), false);
}

std::optional<std::string> Crypter::Decrypt(std::string_view data, std::string_view key) {
  if (data.empty()) return std::string();
  Words words = ToUInt32Array(data, false);
  return ToByteArray(Decrypt(words, ToUInt32Array(FixKey(key), false)), true);
}

std::string Crypter::EncryptToBase64String(std::string_view data, std::string_view key) {
  return ToBase64(Encrypt(data, key));
}

std::optional<std::string> Crypter::DecryptBase64String(std::string_view data, std::string_view key) {
  const std::optional<std::string> bytes = FromBase64(data);
  if (!bytes) throw FormatError("The encrypted text is no Base64.");
  return Decrypt(*bytes, key);
}

namespace {

std::string TextOrThrow(const std::optional<std::string>& bytes) {
  if (!bytes) throw ArgumentError("The data was not encrypted with this key, or is damaged.");
  return ValidUtf8(*bytes);
}

}  // namespace

std::string Crypter::DecryptToString(std::string_view data, std::string_view key) {
  return TextOrThrow(Decrypt(data, key));
}
std::string Crypter::DecryptBase64StringToString(std::string_view data, std::string_view key) {
  return TextOrThrow(DecryptBase64String(data, key));
}

}  // namespace tansy
