#pragma once

#include <string>

namespace tansy::OspreyCore {

/// Functions for files and folders that tools need. They take full paths and pass errors of the file system
/// on as exceptions. The game itself uses `Files`. Unused by this game.
class IOExtentions {
 public:
  /// Creates the folder and all missing folders above it. Returns the path.
  static std::string CreateDirIfNotExists(const std::string& dirFullPath);
  static void DeleteDirIfExists(const std::string& dirFullPath);
  /// Deletes everything in the folder, or creates the folder if it doesn't exist.
  static void EmptyDirIfExists(const std::string& dirFullPath);
  /// Deletes the file. Returns false if it didn't exist.
  static bool DeleteFileIfExists(const std::string& fileFullPath);
  /// Joins two paths. Returns only `toCombinePath` if that is a full path.
  static std::string CombinePath(const std::string& selfPath, const std::string& toCombinePath);
};

}  // namespace tansy::OspreyCore
