#pragma once

#include <cstdint>
#include <string>

#include "base/Delegate.h"
#include "base/Members.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The phone's games service. Stores the player's achievements and best scores. It has no screens of its own.
/// Instead, the game shows a notice when `Earned` is raised, and a list when `AchievementsWanted` or
/// `ScoresWanted` is raised.
class NativeGames {
 public:
  explicit NativeGames(std::string file);

  /// Gives the player an achievement. Raises `Earned` if they didn't have it yet.
  void Earn(const std::string& achievement);
  bool HasEarned(const std::string& achievement) const { return book_.achievements.Has(achievement); }
  /// Stores the score if it is the player's best on this leaderboard.
  void ReportScore(const std::string& board, int64_t score);
  const OrderedMap<std::string, int64_t>& Scores() const { return book_.scores; }

  Multicast<const std::string&> Earned;
  Multicast<> AchievementsWanted, ScoresWanted;

 private:
  struct Book {
    OrderedSet<std::string> achievements;
    OrderedMap<std::string, int64_t> scores;
    MEMBERS(Book, achievements, scores)
  };
  void Save() const;

  std::string file_;
  Book book_;
};

}  // namespace tansy
