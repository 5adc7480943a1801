#pragma once

#include <string>

#include "base/Members.h"
#include "engine/files/Folders.h"

namespace tansy {

/// Stores the state of one service of the simulated phone: a record in a file of its own. If the file is
/// damaged, it is renamed, so that it is not overwritten, and the service starts with a new record. If the
/// file can't be opened, `Load` raises an error, because the player would otherwise continue with a new
/// account.
class DeviceFile {
 public:
  template <class Record>
  static Record Load(const std::string& path) {
    try {
      return ReadRecord<Record>(Read(path));
    } catch (const JsonError& error) {
      Folders::SetAside(path, error.Message());
      return {};
    }
  }
  template <class Record>
  static void Save(const std::string& path, const Record& record) {
    Write(path, WriteRecord(record));
  }
  /// Whether a file couldn't be written yet, for example because the disk is full.
  static bool IsAnyWaiting();
  /// Tries again to write all files that couldn't be written. Called once a second, and when the game quits.
  static void WriteWaiting();

 private:
  /// Reads the JSON object in the file. Returns an empty object if the file doesn't exist.
  static Json Read(const std::string& path);
  static void Write(const std::string& path, const Json& json);
};

}  // namespace tansy
