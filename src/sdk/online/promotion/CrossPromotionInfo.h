#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// How an app appears in the popup for returning players.
struct ResumePromotionAppInfo {
  /// The name of the template for the app's slide. If there is none, the app doesn't appear in the popup.
  std::optional<std::string> bottom;
  std::string bottom_desc_key;
  MEMBERS(ResumePromotionAppInfo, bottom, (bottom_desc_key, As("bottom_desc")))
};

/// Picture files for lists of other games, relative to `CrossPromotionInfo::texture_url`.
struct MoreGameAppInfo {
  std::optional<std::string> bg, icon, banner;
  MEMBERS(MoreGameAppInfo, bg, icon, banner)
};

struct AppInfo {
  /// The app's ids in the app stores for Android and iOS.
  std::string android, ios;
  /// The orientation in which the app is played: "h" for horizontal or "v" for vertical.
  std::string orientation;
  std::string nameKey;
  std::string promotion_url;
  ResumePromotionAppInfo resume_promotion;
  MoreGameAppInfo more_game;
  MEMBERS(AppInfo, android, ios, orientation, (nameKey, As("name")), promotion_url, resume_promotion,
          more_game)
};

/// The rules for when the popup for returning players is shown. `freshman_delay`, `pause_delay` and
/// `interval` are the seconds that must have passed since the rules were first checked, since the last pause,
/// and since the popup was last shown.
struct ResumePromotionInfo {
  bool show = false;
  int32_t freshman_delay = 0, pause_delay = 0, interval = 0;
  MEMBERS(ResumePromotionInfo, show, freshman_delay, pause_delay, interval)
};

/// The list of the publisher's apps in `content/Resources/Plover/Apps.json`.
struct CrossPromotionInfo {
  /// The running app. It is removed from the list `app_info` and stored here.
  AppInfo currentApp;
  std::vector<AppInfo> app_info;
  std::string texture_url;
  ResumePromotionInfo resume_promotion;
  /// The texts by their keys. Each text is an object with several languages.
  Json localize;
  MEMBERS(CrossPromotionInfo, app_info, texture_url, resume_promotion, localize)
};

}  // namespace tansy
