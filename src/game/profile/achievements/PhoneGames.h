#pragma once

#include "game/shell/services/GamesService.h"

namespace tansy {

/// The game's connection to the phone's games service. On this platform, the service has no screens. The game
/// therefore shows its own: a notice for each new achievement, the list of achievements, and the best scores.
class PhoneGames : public GamesService {
 public:
  /// Called once after the game has started, before anything is reported.
  static void Connect();

  /// Returns true, because the player always has a games account on this platform.
  bool IsSignedIn() const override { return true; }
  void SignIn(std::function<void(bool success, const std::string& message)> answer) override;
  void LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) override;
  void ReportProgress(const std::string& achievementId, double percent) override;
  void ShowAchievements() override;
};

}  // namespace tansy
