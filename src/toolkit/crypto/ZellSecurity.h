#pragma once

#include <string>
#include <string_view>

namespace tansy {

/// Computes MD5 digests. They show whether two texts or files are equal, but are not safe against
/// manipulation. Unused by this game.
class ZellSecurity {
 public:
  /// Returns the digest of a text as 32 lower-case hexadecimal digits.
  static std::string Md5Sum(std::string_view strToEncrypt);
  /// Returns the digest of a file as 32 upper-case hexadecimal digits. Raises an ArgumentError if the file
  /// can't be read.
  static std::string Md5File(const std::string& path);
};

}  // namespace tansy
