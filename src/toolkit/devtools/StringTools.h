#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tansy::OspreyCore {

/// Functions for texts and paths, made for development tools. Unused by this game.
class StringTools {
 public:
  static std::string Combine(const std::vector<std::string>& contents);
  /// Returns whether the text consists of one or more ASCII letters, digits and "_". A line feed at its end
  /// is allowed.
  static bool IsStringOnlyContainEnglishNumber(std::string_view content);
  /// Returns the name of a file from its path, without the folder and the extension. Returns an empty string
  /// if the path has no folder or the name has no extension.
  static std::string GetFileNamePath(std::string path);
};

}  // namespace tansy::OspreyCore
