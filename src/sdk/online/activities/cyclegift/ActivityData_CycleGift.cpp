/*
 * Saves the progress of the gift series together with its configuration, and loads data that older
 * versions saved. The configuration can come from the remote system, by its key, or from the saved
 * text. Loading prefers the remote value, and the functions for the cloud keep the two sources
 * from contradicting each other.
 */
#include <algorithm>

#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"

namespace tansy {

using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "IAMA_CycleGift_Version";
constexpr const char* OldVersionKey = "IAMA_CycleGif_Version";
constexpr const char* EndKey = "IAMA_CycleGift_EndDate";
constexpr const char* IndexKey = "IAMA_CycleGift_Index";
constexpr const char* ConfigKeyKey = "IAMA_CycleGift_RemoteConfigKey";
constexpr const char* ConfigKey = "IAMA_CycleGift_RemoteConfig";
constexpr const char* NameKey = "IAMA_CycleGift_DisplayName";
/// The key of the remote configuration to use with saved data of version 1, which doesn't contain a key.
constexpr const char* FirstRemoteKey = "activity_cycle_gift";

using Kind = ActivityField::Kind;
constexpr ActivityField Fields[] = {{VersionKey, Kind::Int}, {EndKey, Kind::Text},
                                    {IndexKey, Kind::Int},   {ConfigKeyKey, Kind::Text},
                                    {ConfigKey, Kind::Text}, {NameKey, Kind::Text}};

}  // namespace

void ActivityData_CycleGift::LoadFromLocal() {
  // Moves the version from the old key, which lacks a "t". This must happen before the version is
  // read below. If the new key exists, its value wins and the old entry is left alone.
  if (!SaveUtils::HasKey(VersionKey) && SaveUtils::HasKey(OldVersionKey)) {
    SaveUtils::SetInt(VersionKey, SaveUtils::GetInt(OldVersionKey));
    SaveUtils::DeleteKey(OldVersionKey);
  }
  const int32_t version = SaveUtils::GetInt(VersionKey);
  EndDate = SavedDate(EndKey);
  currentIndex = std::max(SaveUtils::GetInt(IndexKey), 0);
  // Older data has no name or key, so these members keep the values they had. The caller should
  // start from a fresh object.
  if (version >= 3) displayName = SaveUtils::GetString(NameKey);
  if (version >= 4) remoteConfigKey = SaveUtils::GetString(ConfigKeyKey);
  // Version 1 uses the fixed key and version 4 the saved one. With versions 2 and 3, the key of a
  // fresh object is still empty, so the saved text is used.
  const std::string source = version == 1 ? FirstRemoteKey : remoteConfigKey;
  remoteConfig = source.empty() ? "" : RemoteConfigSystem::GetRemoteConfig_String(source);
  // Version 1 has no such fallback. If its remote value is empty, `remoteConfig` stays empty, and
  // `InitActivity` clears a series that is still running.
  if (remoteConfig.empty() && version != 1) remoteConfig = SaveUtils::GetString(ConfigKey);
  LoadState = ActivityModuleState::Success;
}

void ActivityData_CycleGift::SaveToLocal() {
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetString(EndKey, EndDate.GeneralText());
  SaveUtils::SetInt(IndexKey, currentIndex);
  // An empty key is deleted rather than saved, because `GetLocalDataForCloudData` decides by the
  // presence of the entry.
  if (remoteConfigKey.empty())
    SaveUtils::DeleteKey(ConfigKeyKey);
  else
    SaveUtils::SetString(ConfigKeyKey, remoteConfigKey);
  SaveUtils::SetString(ConfigKey, remoteConfig);
  SaveUtils::SetString(NameKey, displayName);
}

// The activity's record in the cloud contains either the key of the remote configuration or the text of that
// configuration, never both.

Json ActivityData_CycleGift::GetLocalDataForCloudData() {
  Json record = ActivityDataBase::GetLocalDataForCloudData(Fields);
  // If a key is saved, the text is left out of the record, as it can be fetched again by that key.
  record.Remove(SaveUtils::HasKey(ConfigKeyKey) ? ConfigKey : ConfigKeyKey);
  return record;
}

void ActivityData_CycleGift::SetCloudDataToLocalData(const Json& record) {
  // The entry that the record replaces is deleted first. If an old key stayed beside a new text,
  // `LoadFromLocal` would prefer the configuration of the old key.
  if (record.Find(ConfigKeyKey))
    SaveUtils::DeleteKey(ConfigKey);
  else if (record.Find(ConfigKey))
    SaveUtils::DeleteKey(ConfigKeyKey);
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

}  // namespace tansy
