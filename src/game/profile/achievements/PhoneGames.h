#pragma once

#include "game/shell/services/GamesService.h"

namespace tansy {

/// The phone's games service as the game uses it. The service has no screens here, so the game draws them:
/// a notice for each new achievement, the list of all, and the best scores.
class PhoneGames : public GamesService {
 public:
  /// Once for a run, before anything is reported.
  static void Connect();

  /// Whoever plays has an account from the first start on.
  bool IsSignedIn() const override { return true; }
  void SignIn(std::function<void(bool success, const std::string& message)> answer) override;
  void LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) override;
  void ReportProgress(const std::string& achievementId, double percent) override;
  void ShowAchievements() override;
};

}  // namespace tansy
