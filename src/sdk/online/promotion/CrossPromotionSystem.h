#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/foundation/util/Singleton.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The publisher's other apps: their names, pictures and store pages. Created at the end of the game's start.
/// Also decides when a popup may promote them to a returning player. A game that wants the popup starts
/// `CheckCanShow`, and saves the time under "ResumePromotion_LastPause" when the player leaves. This game
/// only reads the list of apps.
class CrossPromotionSystem : public Osprey::Singleton<CrossPromotionSystem> {
 public:
  void InitSystem();
  /// Reads the list of apps, and takes the running app out of it.
  void Parse(const std::string& text);
  /// Whether the list of apps was read. Until then, no function returns an app.
  bool InitSuccess() const { return initSuccess_; }

  /// Returns the text in the device's language, or else in English. If there is neither, returns the key.
  std::string GetLocalizedText(const std::string& key) const;
  static std::optional<std::string> TryGetLocalizedLang(const Json& texts);

  /// Returns the apps that have a slide, in random order.
  std::vector<AppInfo> GetShowResumePromotionAppInfo() const;
  /// Returns the apps that have all pictures for a list of games.
  std::vector<AppInfo> GetShowMoreGameAppInfo() const;
  bool CanShowCurrentAppInfo() const { return TryGetCurrentAppInfo().has_value(); }
  /// Returns the running app, or nullopt if it isn't listed.
  std::optional<AppInfo> TryGetCurrentAppInfo() const;

  // `id` is either of the app's ids. The address is empty if the app has no such picture.
  std::string GetCrossPromoteBgUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::bg);
  }
  std::string GetCrossPromoteIconUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::icon);
  }
  std::string GetCrossPromoteBannerUrl(const std::string& id) const {
    return PictureUrl(id, &MoreGameAppInfo::banner);
  }
  static void OpenPromotionUrl(const AppInfo& app);
  void OpenCrossPromoteUrl(const std::string& id) const;
  /// Opens the app's page in the store.
  void GetMoreGameApp(const std::string& id, const std::string& trackLabel = "unknow") const;

  // --- The popup for returning players ---------------------------------------------------------

  /// A switch for the game's own use. The popup ignores it.
  bool ActiveResumePromotion = true;
  void SetActiveSystem(bool active) { ActiveResumePromotion = active; }
  void SetResumePromotionActive(bool active) { ActiveResumePromotion = active; }

  /// The folder of the popup's templates.
  static std::string GetUIPath() { return "Resources/Plover/"; }
  bool IsShowingResumePromotion() const { return popup_.Exists(); }
  /// Shows the popup if its time has come. Unused by this game.
  Routine CheckCanShow();
  /// The first call only saves the current time and returns false.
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

/// Promotions on the loading screen, which the service SDK doesn't provide. Unused by this game.
class LoadingPromotionSystem : public Singleton<LoadingPromotionSystem> {
 public:
  struct PackageInfo {
    float anchor_y = 0.6f;
    float pivot_y = 0.5f;
  };
};

}  // namespace tansy
