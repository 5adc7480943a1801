#pragma once

#include <string>

#include "base/Members.h"

namespace tansy::Osprey::SaveData {

void ReadFromCloud(void* record, const ValueType& type, const Json& json, const std::string& what);

/// Reads what the cloud keeps of a feature over the present record. What it lacks stays as it is, and so
/// does what can't be read: the log tells of that, with `what` the record is, as in "the battle pass".
template <class Record>
void ReadFromCloud(Record& record, const Json& json, const std::string& what) {
  ReadFromCloud(&record, ValueTypeOf<Record>(), json, what);
}

}  // namespace tansy::Osprey::SaveData
