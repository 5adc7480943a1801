#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// The interface to the phone's games service, which stores the player's achievements. Its callbacks are
/// called in later frames, on the main thread.
class GamesService {
 public:
  struct Achievement {
    std::string id;
    bool completed = false;
  };

  virtual ~GamesService() = default;
  virtual bool IsSignedIn() const = 0;
  virtual void SignIn(std::function<void(bool success, const std::string& message)> answer) = 0;
  virtual void LoadAchievements(std::function<void(const std::vector<Achievement>&)> answer) = 0;
  virtual void ReportProgress(const std::string& achievementId, double percent) = 0;
  virtual void ShowAchievements() = 0;

  /// Returns the games service of the phone; null if the phone has none.
  static std::shared_ptr<GamesService>& Current() { return *current_; }

 private:
  static inline RunState<std::shared_ptr<GamesService>> current_;
};

}  // namespace tansy
