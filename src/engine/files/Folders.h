#pragma once

#include <string>

namespace tansy {

/// The folders that the game reads and writes, without a "/" at the end. They are set when the engine starts.
class Folders {
 public:
  /// The folder for everything that the game stores on this device. If it is missing, it is created, and
  /// other users of the machine have no access to it.
  static const std::string& Persistent();
  /// Returns the path of a file that the game stores below `Persistent()`. If there is a folder or a link at
  /// this path, it is renamed first: the player may have copied a saved game from a stranger into
  /// `Persistent()`, and a link in it could lead to any file.
  static std::string OwnFile(const std::string& name);
  /// Like `OwnFile`, for a folder. Creates the folder if it is missing, and closes it to other users, because
  /// the player's e-mail address is stored there.
  static std::string OwnFolder(const std::string& name);
  /// Raises the error that ends the start of the game if a file with the player's progress can't be opened.
  /// It tells the player what to do. `path` may also be a folder.
  [[noreturn]] static void RefuseToStart(const std::string& path, const std::string& problem);
  /// Renames a file or folder that the game can't use, so that it is not overwritten, and logs the problem.
  /// If that fails, ends the start of the game.
  static void SetAside(const std::string& path, const std::string& problem);
  /// The folder of everything that ships with the game.
  static const std::string& Data();
  /// The folder below `Data()` with files that are read by their path, such as videos, and not loaded as
  /// assets.
  static const std::string& Shipped();
};

}  // namespace tansy
