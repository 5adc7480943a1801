/*
 * Keeps the discovery state of items in memory and writes each change to a saved record of its
 * own. The keys of these records are built from the names in the table of definitions, so loading
 * and restoring from the cloud both walk that table. `SaveData` updates memory and storage
 * together, and the cloud's states pass through it too. `StateOf` reads memory only.
 */
#include "game/board/record/BookSaveSystem.h"

#include <algorithm>

#include "base/Log.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using State = MergeItemDiscoveryState;

namespace {

std::string KeyOf(const std::string& name) { return Consts::SaveKey_BookMap_Prefix + name; }

struct BookRecord {
  std::string prefab;
  std::string state;
  MEMBERS(BookRecord, prefab, state)
};

// The texts that saved records may contain. `SaveData` writes only the last two, but loading
// accepts all three.
const OrderedMap<std::string, State> StateTexts = {
    {"undiscovered", State::Undiscovered}, {"unlock", State::Unlock}, {"discovered", State::Discovered}};

}  // namespace

void BookSaveSystem::LoadData() {
  if (MergeItemDefinition::TotalDefinitionsDict->Empty()) {
    Log::Error("MergeItemDefinition.TotalDefinitionsDict is empty");
    return;
  }
  prefabDataDict->Clear();
  for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict) {
    BookRecord record;
    // A record that can't be loaded or lacks one of its fields counts as never saved. The item
    // gets no entry, so `StateOf` returns `Undiscovered` for it.
    if (!SavedRecord::Load(KeyOf(name), record) || record.prefab.empty() || record.state.empty()) continue;
    // Entries are filed under the name inside the record, not the one in the key, so two keys can
    // lead to the same entry. The first one wins.
    if (prefabDataDict->Has(record.prefab)) {
      Log::Error("BookSaveSystem LoadData has same" + record.prefab);
      continue;
    }
    const State* const state = StateTexts.Find(record.state);
    if (!state)
      Log::Error("无法解析" + record.state + " (the saved state of " + record.prefab +
                 " is unknown, so the book doesn't show it)");
    prefabDataDict->Add(record.prefab, {record.prefab, state ? *state : State::NONE});
  }
}

void BookSaveSystem::SaveData(const std::string& name, State state) {
  // Both range checks depend on the numeric order of the enum's values.
  if (state < State::Unlock) return;
  if (state > State::Discovered) {
    Log::Error("BookSaveSystem saveData error state not set!" + EnumText(state));
    return;
  }
  if (StateOf(name) == state) return;
  prefabDataDict->Set(name, {name, state});
  SavedRecord::Save(KeyOf(name), BookRecord{name, state == State::Discovered ? "discovered" : "unlock"});
}

State BookSaveSystem::StateOf(const std::string& name) {
  const BookSaveData* const record = prefabDataDict->Find(name);
  return record ? record->state : State::Undiscovered;
}

bool BookSaveSystem::HasPlaceFor(const MergeItemChain& chain) {
  const MergeItemChain::DefinitionRef first = chain.At(1);
  return first && first->NeedJoinCollection();
}

bool BookSaveSystem::HasNews(const MergeItemChain& chain) {
  // Chains without a place in the book are ruled out first. Null entries of a chain are skipped.
  return HasPlaceFor(chain) && std::ranges::any_of(chain.Chain, [](const auto& item) {
           return item && item->m_discoveryState() == State::Unlock;
         });
}

bool BookSaveSystem::HasNews() {
  return std::ranges::any_of(*MergeItemChain::TotalChainsDict,
                             [](const auto& entry) { return HasNews(*entry.second); });
}

BookSaveSystem::States BookSaveSystem::GetSaveDataToFirestore() {
  States states;
  for (const auto& [name, record] : *prefabDataDict) states.Add(name, record.state);
  return states;
}

void BookSaveSystem::SetSaveDataFromFirestore(const std::optional<States>& states) {
  if (!states) return;
  // Without this, an item that the cloud doesn't list would keep its old state in memory although
  // its key is deleted below.
  prefabDataDict->Clear();
  for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict) {
    if (const State* const state = states->Find(name))
      SaveData(name, *state);
    else
      SaveUtils::DeleteKey(KeyOf(name));
  }
}

}  // namespace tansy
