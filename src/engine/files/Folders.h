#pragma once

#include <string>

namespace tansy {

/// The folders of this run, without a "/" at the end. Files.h works in them.
class Folders {
 public:
  /// What the game keeps on this device. Made when it is missing.
  static const std::string& Persistent();
  /// What came with the program.
  static const std::string& Data();
  /// Below Data: files that are read as they are, by path, such as videos. All
  /// else that ships is an asset and found by key.
  static const std::string& Shipped();
};

}  // namespace tansy
