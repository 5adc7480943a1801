#pragma once

#include <string>

namespace tansy {

/// The folders that the game reads and writes, without a "/" at the end. They are set when the engine starts.
class Folders {
 public:
  /// The folder for everything that the game stores on this device. It is created if it is missing, and
  /// closed to other users of the machine.
  static const std::string& Persistent();
  /// Returns the path of a file that the game stores below `Persistent()`. If there is something else at this
  /// path, such as a folder or a link to another file, it is renamed first: the player may have copied a
  /// saved game from a stranger into the folder, and a link in it could lead to any file.
  static std::string OwnFile(const std::string& name);
  /// Like `OwnFile`, for a folder. Creates the folder if it is missing.
  static std::string OwnFolder(const std::string& name);
  /// The folder of everything that ships with the game.
  static const std::string& Data();
  /// The folder below `Data()` with the files that are read directly by path, such as videos. All other
  /// shipped files are assets, which are found by key.
  static const std::string& Shipped();
};

}  // namespace tansy
