#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/services/AnalyticsUtils.h"

namespace tansy {

/// Returns whether the text can be the id of an app in an app store. Such ids come from the web and become
/// part of URLs, so only certain characters are allowed.
inline bool IsPackageName(std::string_view text) {
  return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' || c == '_';
  });
}

/// Returns the id of the running app in the app store.
inline std::string OwnPackageName() {
  constexpr int packageName = 10;
  return Osprey::KestrelSdk::Instance().GetConfig(packageName);
}

/// Reports to the analytics that the player has opened another app's page. `label` says where they tapped.
inline void TrackPromotedApp(const std::string& label, const std::string& app) {
  Osprey::Analytics::AnalyticsUtils::TrackEvent("click_promote_link",
                                                {{"label", label}, {"promoteapp", app}});
}

}  // namespace tansy
