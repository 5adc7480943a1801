#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/foundation/util/Singleton.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The other apps of the house: which there are, how they look and how to get there. Made at the end of the
/// game's start. Also decides when the popup that promotes them may greet a player who comes back; a game
/// that wants it starts `CheckCanShow`, and notes under "ResumePromotion_LastPause" when the player left.
class CrossPromotionSystem : public Osprey::Singleton<CrossPromotionSystem> {
 public:
  void InitSystem();
  /// Takes over what the text says of the apps, and this one out of their list.
  void Parse(const std::string& text);
  /// Until then there is no app to be had.
  bool InitSuccess() const { return initSuccess_; }

  /// In the device's language, or else in English. The key itself stands in for what is missing.
  std::string GetLocalizedText(const std::string& key) const;
  static std::optional<std::string> TryGetLocalizedLang(const Json& texts);

  /// Those with a slide, in another order each time.
  std::vector<AppInfo> GetShowResumePromotionAppInfo() const;
  /// Those with pictures for a list of games.
  std::vector<AppInfo> GetShowMoreGameAppInfo() const;
  bool CanShowCurrentAppInfo() const { return TryGetCurrentAppInfo().has_value(); }
  /// The app that runs, when the list had it.
  std::optional<AppInfo> TryGetCurrentAppInfo() const;

  // Apps are named by either of their ids. An address is empty for what has no picture.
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
  /// Opens its page in the store.
  void GetMoreGameApp(const std::string& id, const std::string& trackLabel = "unknow") const;

  // --- The popup for those who come back -------------------------------------------------------

  /// For the game to ask; the popup comes without it, too.
  bool ActiveResumePromotion = true;
  void SetActiveSystem(bool active) { ActiveResumePromotion = active; }
  void SetResumePromotionActive(bool active) { ActiveResumePromotion = active; }

  /// Where its templates lie.
  static std::string GetUIPath() { return "Resources/Plover/"; }
  bool IsShowingResumePromotion() const { return popup_.Exists(); }
  /// Shows it when its time has come.
  Routine CheckCanShow();
  /// The first question only starts the clock.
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

/// Promotions on the loading screen. The service has none.
class LoadingPromotionSystem : public Singleton<LoadingPromotionSystem> {
 public:
  struct PackageInfo {
    float anchor_y = 0.6f;
    float pivot_y = 0.5f;
  };
};

}  // namespace tansy
