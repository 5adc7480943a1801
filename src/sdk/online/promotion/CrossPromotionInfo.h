#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// What the popup for those who come back shows of an app.
struct ResumePromotionAppInfo {
  /// The template of its slide; an app without one has no part in the popup.
  std::optional<std::string> bottom;
  std::string bottom_desc_key;
  MEMBERS(ResumePromotionAppInfo, bottom, (bottom_desc_key, As("bottom_desc")))
};

/// Files below `CrossPromotionInfo::texture_url`, for lists of other games.
struct MoreGameAppInfo {
  std::optional<std::string> bg, icon, banner;
  MEMBERS(MoreGameAppInfo, bg, icon, banner)
};

struct AppInfo {
  /// Its ids in the two stores.
  std::string android, ios;
  /// "h" or "v".
  std::string orientation;
  std::string nameKey;
  std::string promotion_url;
  ResumePromotionAppInfo resume_promotion;
  MoreGameAppInfo more_game;
  MEMBERS(AppInfo, android, ios, orientation, (nameKey, As("name")), promotion_url, resume_promotion,
          more_game)
};

/// When the popup may come, in seconds: after the first start, after the last pause, after it was last there.
struct ResumePromotionInfo {
  bool show = false;
  int32_t freshman_delay = 0, pause_delay = 0, interval = 0;
  MEMBERS(ResumePromotionInfo, show, freshman_delay, pause_delay, interval)
};

/// The apps of the house, as they stand in `content/Resources/Plover/Apps.json`.
struct CrossPromotionInfo {
  /// The one that runs. It is no part of the list.
  AppInfo currentApp;
  std::vector<AppInfo> app_info;
  std::string texture_url;
  ResumePromotionInfo resume_promotion;
  /// Texts by their keys, each in several languages.
  Json localize;
  MEMBERS(CrossPromotionInfo, app_info, texture_url, resume_promotion, localize)
};

}  // namespace tansy
