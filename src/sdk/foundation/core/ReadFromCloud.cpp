/*
 * Reads a record through its type's read function and turns each problem reported on the way into
 * a warning that names the record and the field.
 */
#include "sdk/foundation/core/ReadFromCloud.h"

#include "base/Log.h"

namespace tansy::Osprey::SaveData {

void ReadFromCloud(void* record, const ValueType& type, const Json& json, const std::string& what) {
  ReadContext context;
  context.report = [&what](const std::string& field, const std::string& problem) {
    Log::Warning("What the cloud has of " + what + " can't all be read, " + field + ": " + problem);
  };
  type.read(record, json, context);
}

}  // namespace tansy::Osprey::SaveData
