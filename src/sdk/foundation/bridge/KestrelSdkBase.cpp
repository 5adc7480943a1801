/*
 * Implements the bridge for devices without a service SDK. Calls arrive at `Send` by method name,
 * as they would at the native class. Names of storage methods are looked up in a table of
 * functions that read and write `Prefs`; other names give an empty value, which makes `Ask` return
 * the caller's fallback.
 */
#include "sdk/foundation/bridge/KestrelSdkBase.h"

#include <functional>
#include <map>
#include <vector>

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Prefs.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/util/GameMessageUtil.h"

namespace tansy::Osprey {

// Nothing is awaited, so the routine ends at once instead of waiting for a message from an SDK.
Routine KestrelSdkBase::InitAsync() {
  if (std::exchange(hasInit, true)) co_return;
  KestrelSdkListener::Instance()->SetEnabled(true);
  Log::Enabled = false;
  GameMessageUtil::Init();
}

std::string KestrelSdkBase::GetProviderLinkedDisplayName(Text providerId) {
  static const std::map<std::string, std::string> Names = {{"playgames.google.com", "Google"},
                                                           {"facebook.com", "Facebook"},
                                                           {"apple.com", "Apple"},
                                                           {"gc.apple.com", "Game Center"},
                                                           {"password", "Email"}};
  // An unknown provider gives an empty name, not an exception.
  const auto found = Names.find(providerId);
  return found == Names.end() ? "" : found->second;
}

namespace {

using Values = std::vector<NativeValue>;

// Throws if the argument is missing or isn't text. The reference is valid only as long as
// `values`.
const std::string& TextAt(const Values& values, size_t index) {
  return std::get<std::string>(values.at(index));
}

/// Replacements for the SDK's storage methods, by method name; they use `Prefs`. int64 and bool values are
/// stored as text. If the text can't be parsed, the getter returns an empty value, and the caller's default
/// applies.
const std::map<std::string_view, std::function<NativeValue(const Values&)>>& PreferencesStore() {
  // The keys are views of string literals, which live as long as the program. A name must match
  // the one in `KestrelSdkBase.h` exactly, or the call silently does nothing.
  static const std::map<std::string_view, std::function<NativeValue(const Values&)>> Operations = {
      {"mmRemoveKey",
       [](const Values& v) -> NativeValue {
         Prefs::Delete(TextAt(v, 0));
         return {};
       }},
      {"mmClearAll",
       [](const Values&) -> NativeValue {
         Prefs::DeleteAll();
         return {};
       }},
      {"mmContainsKey", [](const Values& v) -> NativeValue { return Prefs::Has(TextAt(v, 0)); }},
      {"mmSetStringValue",
       [](const Values& v) -> NativeValue {
         Prefs::SetText(TextAt(v, 0), TextAt(v, 1));
         return {};
       }},
      {"mmGetStringValue",
       [](const Values& v) -> NativeValue { return Prefs::GetText(TextAt(v, 0), TextAt(v, 1)); }},
      {"mmSetIntValue",
       [](const Values& v) -> NativeValue {
         // `std::get` needs exactly the type that `MMSetIntValue` passes; another integer type
         // would throw.
         Prefs::SetInt(TextAt(v, 0), std::get<int32_t>(v[1]));
         return {};
       }},
      {"mmGetIntValue",
       [](const Values& v) -> NativeValue { return Prefs::GetInt(TextAt(v, 0), std::get<int32_t>(v[1])); }},
      {"mmSetLongValue",
       [](const Values& v) -> NativeValue {
         // Text holds the full range. For example, 3000000000 doesn't fit into the 32 bits of
         // `SetInt`.
         Prefs::SetText(TextAt(v, 0), std::to_string(std::get<int64_t>(v[1])));
         return {};
       }},
      {"mmGetLongValue",
       [](const Values& v) -> NativeValue {
         // The default in `v[1]` isn't used here, unlike in `mmGetIntValue`: the empty value makes
         // `Ask` return it.
         int64_t value = 0;
         return TryParseInt64(Prefs::GetText(TextAt(v, 0)), value) ? NativeValue(value) : NativeValue();
       }},
      {"mmSetBoolValue",
       [](const Values& v) -> NativeValue {
         Prefs::SetText(TextAt(v, 0), std::get<bool>(v[1]) ? "True" : "False");
         return {};
       }},
      {"mmGetBoolValue",
       [](const Values& v) -> NativeValue {
         bool value = false;
         return TryParseBool(Prefs::GetText(TextAt(v, 0)), value) ? NativeValue(value) : NativeValue();
       }},
  };
  return Operations;
}

}  // namespace

NativeValue KestrelSdkBase::Send(std::string_view method, Arguments arguments) {
  const auto operation = PreferencesStore().find(method);
  // The arguments are copied into a vector, because an initializer list has no access by index.
  return operation == PreferencesStore().end() ? NativeValue() : operation->second(Values(arguments));
}

}  // namespace tansy::Osprey
