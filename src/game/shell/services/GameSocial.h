#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"
#include "game/shell/services/GamesService.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Reports the player's achievements to the phone's games service. Achievements that could not be reported
/// are forgotten when the game ends.
class GameSocial : public SceneSingleton<GameSocial> {
 public:
  using SignedIn = std::function<void(bool success, const std::string& message)>;
  /// Id of the achievement that the player earns by changing the skin of an object in town for the first
  /// time.
  static constexpr const char* FirstSkinEdit = "first_skin_edit";

  /// Whether the player was signed in to the phone's games service when they last left the game.
  /// Unused by this game.
  static bool AutoLogin();
  static void SetAutoLogin(bool on);

  /// Whether the player can sign in to the games service. Only true if the scene that contains this component
  /// sets `_configName`.
  bool Activeable() const { return !_configName.empty(); }
  void Authenticate(SignedIn answer);

  bool HasCompletedAchievementId(const std::string& id) const { return _completedAchievementIds.Has(id); }
  void AddCompletedAchievementId(const std::string& id);
  /// Reports the achievements that the player has earned, but that the phone's games service doesn't list as
  /// earned yet.
  void CompleteAchievements();
  /// Shows the achievements on the screen of the games service. Signs the player in first if necessary.
  /// Unused by this game.
  void ShowAchievementsUI();

  void TryGotFirstEditerAchievement();
  /// Unused by this game.
  void TryGotVisitUnlockSkinAchievement(std::string_view skinId);

  void OnAppPause(bool paused) override;
  void OnAppQuit() override;

  HAS_MEMBERS(GameSocial)

 private:
  static bool IsSignedIn() { return GamesService::Current() && GamesService::Current()->IsSignedIn(); }
  void Report(const std::vector<GamesService::Achievement>& achievements);

  std::string _configName;
  /// Whether the list of achievements was requested from the service and hasn't arrived yet.
  bool _isCompletedAchievementing = false;
  OrderedSet<std::string> _completedAchievementIds;
};

}  // namespace tansy
