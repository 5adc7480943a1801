#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"
#include "game/shell/services/GamesService.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Tells the phone's games service which achievements the player has earned. What it could not
/// tell in one run is forgotten with it.
class GameSocial : public SceneSingleton<GameSocial> {
 public:
  using SignedIn = std::function<void(bool success, const std::string& message)>;
  /// For the first look that the player changes, as the games service knows it.
  static constexpr const char* FirstSkinEdit = "first_skin_edit";

  /// Whether the player was signed in when the game was last left.
  static bool AutoLogin();
  static void SetAutoLogin(bool on);

  /// Without the name of a configuration nobody signs in.
  bool Activeable() const { return !_configName.empty(); }
  void Authenticate(SignedIn answer);

  bool HasCompletedAchievementId(const std::string& id) const { return _completedAchievementIds.Has(id); }
  void AddCompletedAchievementId(const std::string& id);
  /// Reports what is earned here and still open there.
  void CompleteAchievements();
  /// Signs the player in first, if need be.
  void ShowAchievementsUI();

  void TryGotFirstEditerAchievement();
  void TryGotVisitUnlockSkinAchievement(std::string_view skinId);

  void OnAppPause(bool paused) override;
  void OnAppQuit() override;

  HAS_MEMBERS(GameSocial)

 private:
  static bool IsSignedIn() { return GamesService::Current() && GamesService::Current()->IsSignedIn(); }
  void Report(const std::vector<GamesService::Achievement>& achievements);

  std::string _configName;
  /// The service is asked for its list.
  bool _isCompletedAchievementing = false;
  OrderedSet<std::string> _completedAchievementIds;
};

}  // namespace tansy
