/*
 * Remembers which items the player has unlocked or discovered, with one saved text per item.
 * LoadData needs the item definitions, because it looks up a key for each known name. SaveData
 * then updates memory and storage together, and StateOf reads only from memory.
 */
#include "game/board/book/BookSaveSystem.h"

#include "base/Log.h"
#include "game/board/items/MergeItemDefinition.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

// An item named Egg_1 is saved under BookMap_Egg_1.
std::string KeyOf(const std::string& name) { return "BookMap_" + name; }

struct BookRecord {
  std::string prefab;
  /// "unlock" or "discovered".
  std::string state;
  MEMBERS(BookRecord, prefab, state)
};

}  // namespace

void BookSaveSystem::LoadData() {
  if (MergeItemDefinition::TotalDefinitionsDict->Empty()) {
    Log::Error("MergeItemDefinition.TotalDefinitionsDict is empty");
    return;
  }
  // Runs only after the check above, so a call that comes too early keeps the states already in
  // memory.
  prefabDataDict->Clear();
  for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict) {
    const std::string saved = SaveUtils::GetString(KeyOf(name));
    if (saved.empty()) continue;
    // Catches errors for each item separately, so one unreadable record doesn't stop the others
    // from loading.
    try {
      const BookRecord record = ReadRecord<BookRecord>(Json::Parse(saved));
      MergeItemDiscoveryState state = MergeItemDiscoveryState::NONE;
      // Ignores case because SaveData writes the names in lower case.
      if (!TryParseEnum(record.state, state, LetterCase::Any)) Log::Error("无法解析" + record.state);
      prefabDataDict->Set(name, state);
    } catch (const Error& error) {
      Log::Error(KeyOf(name) + ": " + error.Message());
    }
  }
}

void BookSaveSystem::SaveData(const std::string& name, MergeItemDiscoveryState state) {
  // Relies on the order of the enum: states below Unlock are not stored.
  if (state < MergeItemDiscoveryState::Unlock) return;
  prefabDataDict->Set(name, state);
  const BookRecord record{name, state == MergeItemDiscoveryState::Discovered ? "discovered" : "unlock"};
  SaveUtils::SetString(KeyOf(name), WriteRecord(record).Text());
}

MergeItemDiscoveryState BookSaveSystem::StateOf(const std::string& name) {
  const MergeItemDiscoveryState* const state = prefabDataDict->Find(name);
  // Items without a record count as undiscovered.
  return state ? *state : MergeItemDiscoveryState::Undiscovered;
}

}  // namespace tansy
