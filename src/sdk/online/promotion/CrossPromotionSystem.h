#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/foundation/util/Singleton.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The publisher's other apps: their names, pictures and pages in the app store. Created at the end of the
/// game's start. This game only reads the list of apps. Other games can also show a popup that promotes the
/// apps to a returning player: they start `CheckCanShow`, and save the time under "ResumePromotion_LastPause"
/// when the player leaves.
class CrossPromotionSystem : public Osprey::Singleton<CrossPromotionSystem> {
 public:
  void InitSystem();
  /// Reads the list of apps, and removes the running app from it.
  void Parse(const std::string& text);
  /// Returns whether the list of apps has been read. Before that, the functions below return no apps.
  bool InitSuccess() const { return initSuccess_; }

  /// Returns a text in the device's language, or in English if it isn't available in that language. If there
  /// is neither, returns the key.
  std::string GetLocalizedText(const std::string& key) const;
  static std::optional<std::string> TryGetLocalizedLang(const Json& texts);

  /// Returns the apps that can appear in the popup for returning players, in random order.
  std::vector<AppInfo> GetShowResumePromotionAppInfo() const;
  /// Returns the apps that can appear in a list of other games, because they have all pictures for it.
  /// Unused by this game.
  std::vector<AppInfo> GetShowMoreGameAppInfo() const;
  bool CanShowCurrentAppInfo() const { return TryGetCurrentAppInfo().has_value(); }
  /// Returns the running app, or nullopt if it isn't listed.
  std::optional<AppInfo> TryGetCurrentAppInfo() const;

  // Functions that return the URLs of an app's pictures; empty if there is no such picture. `id` is the app's
  // id in the app store for Android or for iOS.
  std::string GetCrossPromoteBgUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::bg);
  }
  std::string GetCrossPromoteIconUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::icon);
  }
  std::string GetCrossPromoteBannerUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::banner);
  }
  /// Opens the app's `promotion_url`. `OpenCrossPromoteUrl` also reports this to the analytics.
  static void OpenPromotionUrl(const AppInfo& app);
  void OpenCrossPromoteUrl(const std::string& id) const;
  /// Opens the app's page in the app store. `trackLabel` is sent to the analytics, and says where the player
  /// tapped.
  void GetMoreGameApp(const std::string& id, const std::string& trackLabel = "unknow") const;

  // --- The popup for returning players ---------------------------------------------------------

  /// A switch that a game can use for its own purposes. It has no effect on the popup for returning players.
  bool ActiveResumePromotion = true;
  void SetActiveSystem(bool active) { ActiveResumePromotion = active; }
  void SetResumePromotionActive(bool active) { ActiveResumePromotion = active; }

  /// Returns the folder that contains the templates of the popup for returning players.
  static std::string GetUIPath() { return "Resources/Plover/"; }
  bool IsShowingResumePromotion() const { return popup_.Exists(); }
  /// Shows the popup for returning players if its rules allow it now. Unused by this game.
  Routine CheckCanShow();
  /// Returns whether the rules allow the popup for returning players now. The first call ever returns
  /// false, and saves the time from which `freshman_delay` counts.
  bool CanShowResumePromotion() const;
  void ShowResumePromotionUI();

 private:
  const AppInfo* Find(const std::string& id) const;
  std::string PictureUrl(const std::string& id, std::optional<std::string> MoreGameAppInfo::*picture) const;

  bool initSuccess_ = false;
  CrossPromotionInfo _crossPromotionInfo;
  std::string _currentAppID;
  Ref<SceneObject> popup_;
};

/// A placeholder for promotions on the loading screen. It shows nothing. Unused by this game.
class LoadingPromotionSystem : public Singleton<LoadingPromotionSystem> {
 public:
  struct PackageInfo {
    float anchor_y = 0.6f;
    float pivot_y = 0.5f;
  };
};

}  // namespace tansy
