#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// How an app appears in the popup for returning players.
struct ResumePromotionAppInfo {
  /// The template of the app's slide. An app without one doesn't appear in the popup.
  std::optional<std::string> bottom;
  std::string bottom_desc_key;
  MEMBERS(ResumePromotionAppInfo, bottom, (bottom_desc_key, As("bottom_desc")))
};

/// Picture files below `CrossPromotionInfo::texture_url`, for lists of other games.
struct MoreGameAppInfo {
  std::optional<std::string> bg, icon, banner;
  MEMBERS(MoreGameAppInfo, bg, icon, banner)
};

struct AppInfo {
  /// The app's ids in the two stores.
  std::string android, ios;
  /// "h" for horizontal or "v" for vertical.
  std::string orientation;
  std::string nameKey;
  std::string promotion_url;
  ResumePromotionAppInfo resume_promotion;
  MoreGameAppInfo more_game;
  MEMBERS(AppInfo, android, ios, orientation, (nameKey, As("name")), promotion_url, resume_promotion,
          more_game)
};

/// When the popup may appear: the seconds that must have passed since the first start, since the last pause,
/// and since it was last shown.
struct ResumePromotionInfo {
  bool show = false;
  int32_t freshman_delay = 0, pause_delay = 0, interval = 0;
  MEMBERS(ResumePromotionInfo, show, freshman_delay, pause_delay, interval)
};

/// The publisher's apps, as they are listed in `content/Resources/Plover/Apps.json`.
struct CrossPromotionInfo {
  /// The running app, which is taken out of the list.
  AppInfo currentApp;
  std::vector<AppInfo> app_info;
  std::string texture_url;
  ResumePromotionInfo resume_promotion;
  /// Texts by their keys, each in several languages.
  Json localize;
  MEMBERS(CrossPromotionInfo, app_info, texture_url, resume_promotion, localize)
};

}  // namespace tansy
