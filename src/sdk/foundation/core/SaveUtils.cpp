/*
 * Stores values by key through the service SDK and moves older ones over from Prefs on demand.
 * Each getter first runs Migrate, which does its work only for compatible calls, and then reads
 * from the SDK's storage alone. The setters never touch Prefs; an old value left there is hidden,
 * because Migrate gives way to a key that the SDK already has.
 */
#include "sdk/foundation/core/SaveUtils.h"

#include "base/Numbers.h"
#include "engine/files/Prefs.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy::Osprey::SaveData {

namespace {

KestrelSdkBase& Store() { return KestrelSdk::Instance(); }

/// Moves a value from `Prefs` to the service SDK's storage, unless that storage already has the key. `move`
/// copies the value; afterwards it is deleted from `Prefs`. Does nothing if `compatible` is false.
template <class Move>
void Migrate(bool compatible, SaveUtils::Key key, const Move& move) {
  if (!compatible || Store().MMContainsKey(key) || !Prefs::Has(key)) return;
  // Copying comes before deleting, so the old value is still in Prefs if the copy throws.
  move();
  Prefs::Delete(key);
}

}  // namespace

// Only looks, and moves nothing.
bool SaveUtils::HasKey(Key key, bool compatible) {
  return Store().MMContainsKey(key) || (compatible && Prefs::Has(key));
}

void SaveUtils::DeleteKey(Key key, bool compatible) {
  Store().MMRemoveKey(key);
  if (compatible) Prefs::Delete(key);
}

// Leaves Prefs as it is, so a value that was not yet moved can still be found by a compatible
// call.
void SaveUtils::DeleteAll() { Store().MMDeleteAll(); }

int32_t SaveUtils::GetInt(Key key, int32_t defaultvalue, bool compatible) {
  Migrate(compatible, key, [&] { SetInt(key, Prefs::GetInt(key)); });
  return Store().MMGetIntValue(key, defaultvalue);
}

int64_t SaveUtils::GetLong(Key key, int64_t defaultvalue, bool compatible) {
  Migrate(compatible, key, [&] {
    int64_t value = 0;
    TryParseInt64(Prefs::GetText(key), value);
    SetLong(key, value);
  });
  return Store().MMGetLongValue(key, defaultvalue);
}

float SaveUtils::GetFloat(Key key, float defaultvalue, bool compatible) {
  Migrate(compatible, key, [&] { SetFloat(key, Prefs::GetFloat(key)); });
  // Tells a missing key from a text that is not a number: the first gives the default, the second
  // 0. It has to follow Migrate, which may just have created the key.
  if (!HasKey(key)) return defaultvalue;
  float value = 0;
  TryParseFloat(Store().MMGetStringValue(key, ""), value);
  return value;
}

std::string SaveUtils::GetString(Key key, const std::string& defaultvalue, bool compatible) {
  Migrate(compatible, key, [&] { SetString(key, Prefs::GetText(key)); });
  return Store().MMGetStringValue(key, defaultvalue);
}

bool SaveUtils::GetBool(Key key, bool defaultvalue, bool compatible) {
  // Prefs holds the flag as a number, and only 1 counts as true.
  Migrate(compatible, key, [&] { SetBool(key, Prefs::GetInt(key) == 1); });
  return Store().MMGetBoolValue(key, defaultvalue);
}

void SaveUtils::SetInt(Key key, int32_t value) { Store().MMSetIntValue(key, value); }
void SaveUtils::SetLong(Key key, int64_t value) { Store().MMSetLongValue(key, value); }
// Floats are stored as text, and GetFloat parses them back, so the two must change together.
void SaveUtils::SetFloat(Key key, float value) { Store().MMSetStringValue(key, ExactText(value)); }
void SaveUtils::SetString(Key key, const std::string& value) { Store().MMSetStringValue(key, value); }
void SaveUtils::SetBool(Key key, bool value) { Store().MMSetBoolValue(key, value); }

}  // namespace tansy::Osprey::SaveData
