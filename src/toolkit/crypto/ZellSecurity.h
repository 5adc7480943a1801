#pragma once

#include <string>
#include <string_view>

namespace tansy {

/// Computes MD5 digests, which identify contents but don't protect them. Unused by this game.
class ZellSecurity {
 public:
  /// Returns 32 lower-case hexadecimal digits.
  static std::string Md5Sum(std::string_view strToEncrypt);
  /// Returns 32 upper-case hexadecimal digits. Raises an ArgumentError if the file can't be read.
  static std::string Md5File(const std::string& path);
};

}  // namespace tansy
