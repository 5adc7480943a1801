#pragma once

#include <string>

#include "base/Members.h"

namespace tansy {

/// What a part of the phone remembers: a record in a file of its own. One that can't be read is set aside,
/// and the part begins anew.
class DeviceFile {
 public:
  template <class Record>
  static Record Load(const std::string& path) {
    try {
      return ReadRecord<Record>(Read(path));
    } catch (const JsonError& error) {
      SetAside(path, error.Message());
      return {};
    }
  }
  template <class Record>
  static void Save(const std::string& path, const Record& record) {
    Write(path, WriteRecord(record));
  }

 private:
  /// An empty object for a file that isn't there.
  static Json Read(const std::string& path);
  static void SetAside(const std::string& path, const std::string& reason);
  static void Write(const std::string& path, const Json& json);
};

}  // namespace tansy
