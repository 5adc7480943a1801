#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

namespace tansy {

/// What an earlier game noted of its player: tutorials, visits, friends. It lives for one run,
/// and nothing in this game asks for it.
class UserNotes {
 public:
  enum class Got1stConnGiftState { Unknow, Got, NotGot };

  int Ad_viewCount = 0;
  int StarAwardIndex = 0;
  Got1stConnGiftState got1stConnGiftServer = Got1stConnGiftState::Unknow;
  /// The player's own names of objects.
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
  /// Whether it is new.
  bool AddTrackChangeId(const std::string& id) { return changedIds_.insert(id).second; }
  /// Notes when it was tapped.
  void UpdateClickAction(const std::string& id);

  /// Visits since the first time that this was asked.
  int NewVisitCount();
  int currentVisitCount = 0;
  void ForgetVisits() { lastVisitCount_ = -1; }

  /// The list of friends is asked for anew every twelve hours.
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
