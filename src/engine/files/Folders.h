#pragma once

#include <string>

namespace tansy {

/// The folders of this run, without a "/" at the end. Files.h works in them.
class Folders {
 public:
  /// What the game keeps on this device. Made when it is missing, and closed to other users of the machine.
  static const std::string& Persistent();
  /// The path of a file that the game keeps below Persistent(). Anything else in that place is set aside,
  /// such as a folder or a link to a file elsewhere: a saved game may come from a stranger.
  static std::string OwnFile(const std::string& name);
  /// Likewise for a folder, which is made if it is missing.
  static std::string OwnFolder(const std::string& name);
  /// What came with the program.
  static const std::string& Data();
  /// Below Data: files that are read as they are, by path, such as videos. All
  /// else that ships is an asset and found by key.
  static const std::string& Shipped();
};

}  // namespace tansy
