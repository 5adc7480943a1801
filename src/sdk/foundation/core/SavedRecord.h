#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Members.h"

namespace tansy::Osprey::SaveData {

/// Keeps a record, list or map under a key of the store, as a JSON text. What can't be read
/// is told in the log and set aside under a key of its own, so that the game can go on without
/// it and the next save doesn't end it. A key belongs to one type of record: each of two would empty
/// the other, which is an error in the log.
class SavedRecord {
 public:
  /// Whether there was one. A field that can't be read keeps what it was.
  template <class Record>
  static bool Load(const std::string& key, Record& record) {
    return Load(key, &record, ValueTypeOf<Record>());
  }
  template <class Record>
  static void Save(const std::string& key, const Record& record) {
    Save(key, WriteRecord(record), ValueTypeOf<Record>());
  }
  /// A whole number that stands under the key by itself; none when nothing does, or no such number.
  static std::optional<int32_t> LoadNumber(const std::string& key);
  static void SetAside(const std::string& key, const std::string& problem);

 private:
  static bool Load(const std::string& key, void* record, const ValueType& type);
  static void Save(const std::string& key, const Json& record, const ValueType& type);
};

}  // namespace tansy::Osprey::SaveData
