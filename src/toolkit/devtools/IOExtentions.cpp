/*
 * Wraps the standard file system library for tools; emptying a folder deletes it and creates it
 * again.
 */
#include "toolkit/devtools/IOExtentions.h"

#include <filesystem>

namespace tansy::OspreyCore {

namespace fs = std::filesystem;

std::string IOExtentions::CreateDirIfNotExists(const std::string& dirFullPath) {
  fs::create_directories(dirFullPath);
  return dirFullPath;
}

void IOExtentions::DeleteDirIfExists(const std::string& dirFullPath) {
  if (fs::is_directory(dirFullPath)) fs::remove_all(dirFullPath);
}

void IOExtentions::EmptyDirIfExists(const std::string& dirFullPath) {
  DeleteDirIfExists(dirFullPath);
  CreateDirIfNotExists(dirFullPath);
}

bool IOExtentions::DeleteFileIfExists(const std::string& fileFullPath) {
  // A folder is refused here, because `fs::remove` would also delete an empty one.
  return !fs::is_directory(fileFullPath) && fs::remove(fileFullPath);
}

std::string IOExtentions::CombinePath(const std::string& selfPath, const std::string& toCombinePath) {
  // The check keeps an empty second part from adding a separator at the end.
  return toCombinePath.empty() ? selfPath : (fs::path(selfPath) / toCombinePath).string();
}

}  // namespace tansy::OspreyCore
