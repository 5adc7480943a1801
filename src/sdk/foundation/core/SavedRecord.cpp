#include "sdk/foundation/core/SavedRecord.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy::Osprey::SaveData {

namespace {

/// The type of record that is saved under each key, to notice if two types use the same key.
RunState<OrderedMap<std::string, const ValueType*>> Owners;

void CheckOwner(const std::string& key, const ValueType& type) {
  const ValueType* const* const owner = Owners->Find(key);
  if (!owner) return Owners->Add(key, &type);
  if (*(*owner)->type != *type.type)
    Log::Error("Two records are saved under " + key + ", and each empties the other: " + (*owner)->Name() +
               " and " + type.Name());
}

}  // namespace

bool SavedRecord::Load(const std::string& key, void* record, const ValueType& type) {
  CheckOwner(key, type);
  const std::string saved = SaveUtils::GetString(key);
  if (saved.empty()) return false;
  std::string problems;
  try {
    const Json json = Json::Parse(saved);
    if (json.IsNull()) return false;
    ReadContext context;
    context.report = [&](const std::string& field, const std::string& problem) {
      problems += " " + field + ": " + problem;
    };
    type.read(record, json, context);
  } catch (const Error& error) {
    problems += " " + error.Message();
  }
  if (!problems.empty()) SetAside(key, problems);
  return true;
}

void SavedRecord::Save(const std::string& key, const Json& record, const ValueType& type) {
  CheckOwner(key, type);
  SaveUtils::SetString(key, record.Text());
}

std::optional<int32_t> SavedRecord::LoadNumber(const std::string& key) {
  const std::string saved = SaveUtils::GetString(key);
  int32_t number = 0;
  if (TryParseInt32(saved, number)) return number;
  if (!saved.empty()) SetAside(key, " \"" + saved + "\" is no whole number");
  return {};
}

void SavedRecord::SetAside(const std::string& key, const std::string& problem) {
  const std::string saved = SaveUtils::GetString(key);
  std::string aside = key + "_unreadable";
  for (int i = 2; SaveUtils::HasKey(aside); ++i) {
    // The key `aside` already holds a copy of this unreadable text, so no further copy is needed. This
    // happens if a record is read several times before it is saved again.
    if (SaveUtils::GetString(aside) == saved) return;
    aside = key + "_unreadable-" + std::to_string(i);
  }
  Log::Error("What is saved under " + key + " can't be read:" + problem);
  SaveUtils::SetString(aside, saved);
}

}  // namespace tansy::Osprey::SaveData
