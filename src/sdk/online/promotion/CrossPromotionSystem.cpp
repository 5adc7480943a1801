/*
 * Reads the list of the publisher's apps from the game's resources and answers questions about it.
 * `InitSystem` must run first: it finds out the running app's id and calls `Parse`, which fills
 * `_crossPromotionInfo` and separates the running app from the others. Lookups such as `Find` and
 * `PictureUrl` return nothing while `initSuccess_` is false. The functions that open a store or
 * promotion page look up the app by its id and track the event before they call the SDK.
 */
#include "sdk/online/promotion/CrossPromotionSystem.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/assets/Assets.h"
#include "engine/core/App.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/util/DataExtensions.h"
#include "sdk/online/promotion/PromotedApp.h"

namespace tansy {

using Osprey::KestrelSdk;

COMPONENT(CrossPromotionSystem)

namespace {

bool IsNamed(const AppInfo& app, const std::string& id) { return app.android == id || app.ios == id; }

}  // namespace

void CrossPromotionSystem::InitSystem() {
  // Must be set before `Parse`, which uses the id to find the running app in the list.
  _currentAppID = OwnPackageName();
  const Asset<TextAsset> apps = Assets::Load<TextAsset>(GetUIPath() + "Apps");
  Parse(apps ? apps->text : "");
}

void CrossPromotionSystem::Parse(const std::string& text) {
  initSuccess_ = false;
  if (text.empty()) return;
  try {
    const Json json = Json::Parse(text);
    _crossPromotionInfo = ReadRecord<CrossPromotionInfo>(json);
    // Set after the record has been read completely, so an exception leaves it false.
    initSuccess_ = _currentAppID.empty() || json["app_info"].IsList();
  } catch (const Error& error) {
    Log::Warning("[CrossPromotionSystem] There is nothing to promote: " + error.Message());
    return;
  }
  std::vector<AppInfo>& apps = _crossPromotionInfo.app_info;
  // The check uses the Android id on each platform, so an entry that has just an iOS id is
  // removed.
  std::erase_if(apps, [](const AppInfo& app) { return !IsPackageName(app.android); });
  if (_currentAppID.empty()) return;
  const auto own = std::find_if(apps.begin(), apps.end(),
                                [this](const AppInfo& app) { return IsNamed(app, _currentAppID); });
  // If the running app isn't listed, `currentApp` stays empty, and `TryGetCurrentAppInfo` returns
  // nullopt.
  if (own == apps.end()) return;
  // The entry must be copied before `erase`, which invalidates the iterator `own`.
  _crossPromotionInfo.currentApp = *own;
  apps.erase(own);
}

// --- Texts --------------------------------------------------------------------------------------

std::string CrossPromotionSystem::GetLocalizedText(const std::string& key) const {
  return TryGetLocalizedLang(_crossPromotionInfo.localize[key]).value_or(key);
}

std::optional<std::string> CrossPromotionSystem::TryGetLocalizedLang(const Json& texts) {
  const std::string culture = App::SystemCulture();
  // Goes from the most specific language to the most general: for "de-AT" it tries "de-AT", "de"
  // and "en". Without a hyphen, the second name equals the first, which is harmless.
  for (const std::string& name : {culture, culture.substr(0, culture.find('-')), std::string("en")})
    if (const Json* const text = texts.Find(name)) return text->ToText();
  return std::nullopt;
}

// --- Apps ---------------------------------------------------------------------------------------

std::vector<AppInfo> CrossPromotionSystem::GetShowResumePromotionAppInfo() const {
  // Works on a copy, because filtering and shuffling must not change the stored list. The order
  // can differ from call to call.
  std::vector<AppInfo> apps = _crossPromotionInfo.app_info;
  std::erase_if(apps, [](const AppInfo& app) { return !app.resume_promotion.bottom; });
  DataExtensions::Shuffle(apps);
  return apps;
}

std::vector<AppInfo> CrossPromotionSystem::GetShowMoreGameAppInfo() const {
  if (!initSuccess_) return {};
  std::vector<AppInfo> apps = _crossPromotionInfo.app_info;
  std::erase_if(apps, [](const AppInfo& app) {
    // An app needs all three pictures to be included; one missing picture excludes it.
    return !app.more_game.bg || !app.more_game.icon || !app.more_game.banner;
  });
  return apps;
}

std::optional<AppInfo> CrossPromotionSystem::TryGetCurrentAppInfo() const {
  const AppInfo& app = _crossPromotionInfo.currentApp;
  // An empty `nameKey` serves as the sign that no running app was found.
  return app.nameKey.empty() ? std::nullopt : std::optional(app);
}

// Accepts the id of either store and returns the first match. The pointer refers to an element of
// `app_info`, so it must not be kept beyond the next `Parse`, which replaces the list.
const AppInfo* CrossPromotionSystem::Find(const std::string& id) const {
  if (!initSuccess_ || id.empty()) return nullptr;
  for (const AppInfo& app : _crossPromotionInfo.app_info)
    if (IsNamed(app, id)) return &app;
  return nullptr;
}

// `picture` selects the member to read: `bg`, `icon` or `banner`. With the base address "T" and
// the file "a.png", the result is "T/a.png".
std::string CrossPromotionSystem::PictureUrl(const std::string& id,
                                             std::optional<std::string> MoreGameAppInfo::*picture) const {
  if (!initSuccess_ || id.empty() || _crossPromotionInfo.texture_url.empty()) return "";
  // An app may be listed several times. The first entry that has the requested picture is used.
  for (const AppInfo& app : _crossPromotionInfo.app_info)
    if (const std::string file = (app.more_game.*picture).value_or(""); IsNamed(app, id) && !file.empty())
      return _crossPromotionInfo.texture_url + "/" + file;
  return "";
}

void CrossPromotionSystem::OpenPromotionUrl(const AppInfo& app) {
  KestrelSdk::Instance().OpenPromoteUrl(app.android, app.promotion_url);
}

void CrossPromotionSystem::OpenCrossPromoteUrl(const std::string& id) const {
  const AppInfo* const app = Find(id);
  if (!app) return;
  // The event contains the Android id, even if the app was looked up by its iOS id.
  TrackPromotedApp("crosspromotion", app->android);
  OpenPromotionUrl(*app);
}

// Unlike `OpenCrossPromoteUrl`, this lets the caller choose the label for tracking, and passes the
// SDK the app's id without its `promotion_url`.
void CrossPromotionSystem::GetMoreGameApp(const std::string& id, const std::string& trackLabel) const {
  const AppInfo* const app = Find(id);
  if (!app) return;
  TrackPromotedApp(trackLabel, app->android);
  KestrelSdk::Instance().GetApp(app->android);
}

}  // namespace tansy
