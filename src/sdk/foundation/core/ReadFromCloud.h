#pragma once

#include <string>

#include "base/Members.h"

namespace tansy::Osprey::SaveData {

void ReadFromCloud(void* record, const ValueType& type, const Json& json, const std::string& what);

/// Reads a feature's record from the cloud into `record`. Fields that are missing or can't be read keep their
/// values; the log names those that can't be read. `what` is the record's name in the log, such as "the
/// battle pass".
template <class Record>
void ReadFromCloud(Record& record, const Json& json, const std::string& what) {
  ReadFromCloud(&record, ValueTypeOf<Record>(), json, what);
}

}  // namespace tansy::Osprey::SaveData
