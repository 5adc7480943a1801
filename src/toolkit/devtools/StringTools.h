#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tansy::OspreyCore {

/// Texts and paths, as the framework's tools need them. Nothing in this game calls it.
class StringTools {
 public:
  static std::string Combine(const std::vector<std::string>& contents);
  /// Letters, digits and "_" of ASCII, at least one; a line feed may end them.
  static bool IsStringOnlyContainEnglishNumber(std::string_view content);
  /// The last name of the path without its ending. Empty for a path without a
  /// folder, and for a last name without an ending.
  static std::string GetFileNamePath(std::string path);
};

}  // namespace tansy::OspreyCore
