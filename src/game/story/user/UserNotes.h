#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

namespace tansy {

/// Notes of an earlier game about its player, such as tutorials, visits and friends. They aren't saved.
/// Nothing fills them, so `IsEventPlayed` always returns false. Unused by this game.
class UserNotes {
 public:
  enum class Got1stConnGiftState { Unknow, Got, NotGot };

  int Ad_viewCount = 0;
  int StarAwardIndex = 0;
  Got1stConnGiftState got1stConnGiftServer = Got1stConnGiftState::Unknow;
  /// The names that the player gave to objects.
  std::map<std::string, std::string> objNames;
  bool HasObjectName(const std::string& key) const { return objNames.contains(key); }

  void SetTutorPassed(int index) { passedTutors_.insert(index); }
  bool IsTutorPassed(int index) const { return passedTutors_.contains(index); }
  void AddCompletedTutorialId(int id) { completedTutorials_.insert(id); }
  bool IsCompletedTutorialId(int id) const { return completedTutorials_.contains(id); }
  void AddUpdateScoresLevel(int level) { scoreLevels_.insert(level); }
  bool HasUpdateScoresByLevel(int level) const { return scoreLevels_.contains(level); }
  void SetEventIsPlayed(const std::string& name) { playedEvents_.insert(name); }
  bool IsEventPlayed(const std::string& name) const { return playedEvents_.contains(name); }
  /// Returns false if the id was already added.
  bool AddTrackChangeId(const std::string& id) { return changedIds_.insert(id).second; }
  /// Stores the current time as the time of the last tap on `id`.
  void UpdateClickAction(const std::string& id);

  /// Returns how many visits were counted since the first call of this function.
  int NewVisitCount();
  int currentVisitCount = 0;
  void ForgetVisits() { lastVisitCount_ = -1; }

  /// Resets the time of the last request for the list of friends every twelve hours, so that the list is
  /// requested again.
  void RefreshNextTimeResetGetFriendListTime();
  int64_t nextTimeResetGetFriendListTime = -1;
  std::string getFriendListLastAccectTime = "-1";

 private:
  std::set<int> passedTutors_, completedTutorials_, scoreLevels_;
  std::set<std::string> playedEvents_, changedIds_;
  std::map<std::string, double> clickTimes_;
  int lastVisitCount_ = -1;
};

}  // namespace tansy
