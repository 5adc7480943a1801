#pragma once

#include "game/shell/services/GamesService.h"

namespace tansy {

/// Connects the game with the phone's games service. On this platform, the service has no screens of its own.
/// The game therefore shows a notice for each new achievement, the list of achievements, and the player's
/// best scores.
class PhoneGames : public GamesService {
 public:
  /// Connects the game with the service. Called once during the start of the game, before it reports any
  /// achievement or score.
  static void Connect();

  /// Returns true, because the player always has a games account on this platform.
  bool IsSignedIn() const override { return true; }
  void SignIn(std::function<void(bool success, const std::string& message)> answer) override;
  void LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) override;
  void ReportProgress(const std::string& achievementId, double percent) override;
  void ShowAchievements() override;
};

}  // namespace tansy
