#pragma once

#include <string>

namespace tansy::OspreyCore {

/// Handles files and folders by full path, for tools. Errors of the file system reach
/// the caller as exceptions. The game itself uses `Files`. Unused by this game.
class IOExtentions {
 public:
  /// Also creates all folders above it. Returns the path.
  static std::string CreateDirIfNotExists(const std::string& dirFullPath);
  static void DeleteDirIfExists(const std::string& dirFullPath);
  /// Afterwards the folder exists and is empty.
  static void EmptyDirIfExists(const std::string& dirFullPath);
  /// Returns whether the file existed.
  static bool DeleteFileIfExists(const std::string& fileFullPath);
  /// Returns only `toCombinePath` if that is a full path.
  static std::string CombinePath(const std::string& selfPath, const std::string& toCombinePath);
};

}  // namespace tansy::OspreyCore
