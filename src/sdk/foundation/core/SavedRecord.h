#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Members.h"

namespace tansy::Osprey::SaveData {

/// Saves records, lists and maps as JSON text, each under a key of `SaveUtils`. If a saved text can't be
/// read, an error is logged, and the text is copied to another key before the next save overwrites it. Each
/// key belongs to one type of record: if two types use the same key, they overwrite each other, which is
/// logged as an error.
class SavedRecord {
 public:
  /// Reads a saved record. Returns false if nothing is saved. A field that can't be read keeps its value.
  template <class Record>
  static bool Load(const std::string& key, Record& record) {
    return Load(key, &record, ValueTypeOf<Record>());
  }
  template <class Record>
  static void Save(const std::string& key, const Record& record) {
    Save(key, WriteRecord(record), ValueTypeOf<Record>());
  }
  /// Reads a single whole number that is saved under a key. Returns nullopt if nothing is saved, or if it is
  /// not a whole number.
  static std::optional<int32_t> LoadNumber(const std::string& key);
  /// Copies an unreadable saved text to another key, and logs an error that ends with `problem`. `Load` does
  /// this by itself. Call it if you read a saved text in another way.
  static void SetAside(const std::string& key, const std::string& problem);

 private:
  static bool Load(const std::string& key, void* record, const ValueType& type);
  static void Save(const std::string& key, const Json& record, const ValueType& type);
};

}  // namespace tansy::Osprey::SaveData
