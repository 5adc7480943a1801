#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// The XXTEA block cipher for byte buffers. Encrypted data contains the length of the original data. Keys
/// have 16 bytes: shorter keys are padded with zeros, longer ones are cut. Unused by this game.
class Crypter {
 public:
  static constexpr uint32_t delta = 0x9E3779B9;
  using Words = std::vector<uint32_t>;

  static std::string Encrypt(std::string_view data, std::string_view key);
  static std::string EncryptToBase64String(std::string_view data, std::string_view key);
  /// Decrypts data and returns the original data. Returns nullopt if the result is invalid, which is almost
  /// always the case with a wrong key.
  static std::optional<std::string> Decrypt(std::string_view data, std::string_view key);
  /// Decrypts data that was encoded as Base64. Returns nullopt like `Decrypt`. Raises a FormatError if `data`
  /// is not valid Base64.
  static std::optional<std::string> DecryptBase64String(std::string_view data, std::string_view key);
  /// Decrypts data like `Decrypt`, but raises an ArgumentError instead of returning nullopt.
  static std::string DecryptToString(std::string_view data, std::string_view key);
  /// Decrypts data like `DecryptBase64String`, but raises an ArgumentError instead of returning nullopt.
  static std::string DecryptBase64StringToString(std::string_view data, std::string_view key);

  static uint32_t MX(uint32_t sum, uint32_t y, uint32_t z, uint32_t p, uint32_t e, const Words& k);
  static Words& Encrypt(Words& v, const Words& k);
  static Words& Decrypt(Words& v, const Words& k);
  static std::string FixKey(std::string_view key);
  static Words ToUInt32Array(std::string_view data, bool includeLength);
  static std::optional<std::string> ToByteArray(const Words& data, bool includeLength);
};

}  // namespace tansy
