#pragma once

#include "game/shell/services/GamesService.h"

namespace tansy {

/// The game's connection to the phone's games service. The service has no screens on this platform, so the
/// game shows its own: a notice for each new achievement, the list of achievements, and the best scores.
class PhoneGames : public GamesService {
 public:
  /// Called once in a run, before the game reports anything.
  static void Connect();

  /// Always true, because the player has a games account from the first start on.
  bool IsSignedIn() const override { return true; }
  void SignIn(std::function<void(bool success, const std::string& message)> answer) override;
  void LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) override;
  void ReportProgress(const std::string& achievementId, double percent) override;
  void ShowAchievements() override;
};

}  // namespace tansy
