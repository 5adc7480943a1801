#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// The XXTEA block cipher over byte buffers. Encrypted data carries its length.
/// Keys are fitted to 16 bytes: shorter ones are padded with zeros, longer ones cut. This game ships
/// nothing encrypted.
class Crypter {
 public:
  static constexpr uint32_t delta = 0x9E3779B9;
  using Words = std::vector<uint32_t>;

  static std::string Encrypt(std::string_view data, std::string_view key);
  static std::string EncryptToBase64String(std::string_view data, std::string_view key);
  /// None when the stored length does not fit, as with most wrong keys.
  static std::optional<std::string> Decrypt(std::string_view data, std::string_view key);
  /// A text that is no Base64 raises a FormatError.
  static std::optional<std::string> DecryptBase64String(std::string_view data, std::string_view key);
  /// These raise an ArgumentError where the ones above give none.
  static std::string DecryptToString(std::string_view data, std::string_view key);
  static std::string DecryptBase64StringToString(std::string_view data, std::string_view key);

  static uint32_t MX(uint32_t sum, uint32_t y, uint32_t z, uint32_t p, uint32_t e, const Words& k);
  static Words& Encrypt(Words& v, const Words& k);
  static Words& Decrypt(Words& v, const Words& k);
  static std::string FixKey(std::string_view key);
  static Words ToUInt32Array(std::string_view data, bool includeLength);
  static std::optional<std::string> ToByteArray(const Words& data, bool includeLength);
};

}  // namespace tansy
