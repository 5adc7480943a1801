#pragma once

#include <cstdint>
#include <string>

#include "base/Delegate.h"
#include "base/Members.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The phone's games service: keeps which achievements the player has earned, and his best scores. It has no
/// screens here. Whoever can draw them hears when one is wanted.
class NativeGames {
 public:
  explicit NativeGames(std::string file);

  /// Tells of an achievement that the player didn't have yet.
  void Earn(const std::string& achievement);
  bool HasEarned(const std::string& achievement) const { return book_.achievements.Has(achievement); }
  /// A lower score than the best changes nothing.
  void Report(const std::string& board, int64_t score);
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
