/*
 * Records achievements and best scores, and saves them together in one file when an entry is new
 * or better.
 */
#include "device/NativeGames.h"

#include "device/DeviceFile.h"

namespace tansy {

NativeGames::NativeGames(std::string file) : file_(std::move(file)), book_(DeviceFile::Load<Book>(file_)) {}

void NativeGames::Save() const { DeviceFile::Save(file_, book_); }

void NativeGames::Earn(const std::string& achievement) {
  if (!book_.achievements.Add(achievement)) return;
  Save();
  Earned.RaiseGuarded("A new achievement", achievement);
}

void NativeGames::ReportScore(const std::string& board, int64_t score) {
  const int64_t* const best = book_.scores.Find(board);
  // An equal score causes no write. The first score on a leaderboard is stored whatever its value.
  if (best && *best >= score) return;
  book_.scores.Set(board, score);
  Save();
}

}  // namespace tansy
