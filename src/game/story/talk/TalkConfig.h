#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A line that a character says in the town between cut scenes.
struct TalkItem {
  std::string id;
  /// Seconds before the line appears.
  float delay = 0;
  std::string image;
  std::string objectId;
  /// The animations during which the line can be said, and the ids of the map points where it can be said. If
  /// `points` is empty, it can be said everywhere.
  std::vector<std::string> actions;
  std::vector<std::string> points;
  /// The text as a term: for open map points, and for points that are still closed. If it is empty, the line
  /// isn't said there.
  std::string talkKey;
  std::string talkKey_inactive;

  const std::string& Key(bool isOpen) const { return isOpen ? talkKey : talkKey_inactive; }
};

/// Chooses what the town's characters say. Only one character speaks at a time, and then stays silent for a
/// while. No line is repeated within five minutes. Characters who stay at one point speak less and less.
class TalkConfig {
 public:
  static TalkConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const TalkItem>;
  RowsById<TalkItem> items;

  void Init();
  /// Returns nullptr for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns a line for a character, or nullptr if they say nothing now.
  ItemRef GetTalkId(const std::string& objId, const std::string& action, const std::string& pointId,
                    bool isOpen = true);
  /// Returns a character's answer to a tap, even if it isn't their turn; nullptr if they don't answer. At the
  /// third tap in a row they lose patience, and don't answer for the next minute.
  ItemRef GetAnswer(const std::string& objId);
  /// Begins a turn of a few seconds, in which `GetTalkId` returns no further line.
  void TakeTurn();

 private:
  /// The taps on a character. Times are in seconds of `Clock::RealTime()`.
  struct Patience {
    int taps = 0;
    double lastTap = 0, isBackAt = 0;
  };

  /// Whether the line wasn't said within the last five minutes.
  bool IsFresh(const std::string& id) const;
  ItemRef Say(const std::vector<ItemRef>& lines);

  /// When each line was said, when each character may speak again, and when any character may speak again.
  /// Times are in seconds of `Clock::RealTime()`.
  std::map<std::string, double> said_;
  std::map<std::string, double> restsUntil_;
  double nextTurn_ = 0;
  std::map<std::string, Patience> patience_;
  /// By character: the chance to speak in percent, and the map point of the last try.
  std::map<std::string, int32_t> TalkProbabilityDic;
  std::map<std::string, std::string> TalkPointDic;

  static inline RunState<TalkConfig> current_;
};

}  // namespace tansy
