#pragma once

#include <string>
#include <string_view>

namespace tansy {

/// MD5 digests. They tell contents apart; they protect nothing.
class ZellSecurity {
 public:
  /// 32 lower-case hexadecimal digits.
  static std::string Md5Sum(std::string_view strToEncrypt);
  /// 32 upper-case hexadecimal digits. A file that can't be read raises an ArgumentError.
  static std::string Md5File(const std::string& path);
};

}  // namespace tansy
