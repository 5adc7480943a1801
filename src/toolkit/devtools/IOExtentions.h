#pragma once

#include <string>

namespace tansy::OspreyCore {

/// Files and folders by full path, for tools: what the file system refuses reaches
/// the caller as an exception. The game itself uses Files and FileUtil.
class IOExtentions {
 public:
  /// With all folders above it; gives the path back.
  static std::string CreateDirIfNotExists(const std::string& dirFullPath);
  static void DeleteDirIfExists(const std::string& dirFullPath);
  /// Afterwards the folder is there, and empty.
  static void EmptyDirIfExists(const std::string& dirFullPath);
  /// Whether the file was there.
  static bool DeleteFileIfExists(const std::string& fileFullPath);
  /// The second path alone when it is a full one.
  static std::string CombinePath(const std::string& selfPath, const std::string& toCombinePath);
};

}  // namespace tansy::OspreyCore
