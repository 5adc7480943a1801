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
  /// The animations during which the character can say the line. Contains "Tap" if the line answers a tap of
  /// the player, and "TapAgain" if it answers the third tap in a row: see `GetAnswer`.
  std::vector<std::string> actions;
  /// Ids of the map points at which the character can say the line; empty if they can say it everywhere. A
  /// map point is a place in the town where characters do something.
  std::vector<std::string> points;
  /// The text of the line at map points that the story has unlocked, as a key for `Texts::Get`. If the key is
  /// empty, the line isn't said at unlocked map points.
  std::string talkKey;
  /// The text of the line at map points that are still locked, as a key for `Texts::Get`. If the key is
  /// empty, the line isn't said at locked map points.
  std::string talkKey_inactive;

  const std::string& Key(bool isOpen) const { return isOpen ? talkKey : talkKey_inactive; }
};

/// Chooses what the town's characters say. Only one character speaks at a time, and then stays silent for a
/// while. No line is repeated within five minutes. The longer a character stays at the same place, the less
/// often they speak.
class TalkConfig {
 public:
  static TalkConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const TalkItem>;
  RowsById<TalkItem> items;

  void Init();
  /// Returns nullptr for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns a line for a character, or nullptr if they say nothing now. `action` is the character's current
  /// animation. `isOpen` tells whether the story has unlocked the map point `pointId`.
  ItemRef GetTalkId(const std::string& objId, const std::string& action, const std::string& pointId,
                    bool isOpen = true);
  /// Returns a character's answer to a tap, even if it isn't their turn; nullptr if they don't answer. At the
  /// third tap in a row they lose patience, and don't answer for the next minute.
  ItemRef GetAnswer(const std::string& objId);
  /// Starts a pause of a few seconds, in which `GetTalkId` returns no line.
  void TakeTurn();

 private:
  /// Counts how often the player taps a character in a row. After too many taps, the character doesn't answer
  /// until `isBackAt`. Times are in seconds of `Clock::RealTime()`.
  struct Patience {
    int taps = 0;
    double lastTap = 0, isBackAt = 0;
  };

  /// Whether the line wasn't said within the last five minutes.
  bool IsFresh(const std::string& id) const;
  ItemRef Say(const std::vector<ItemRef>& lines);

  /// The `Clock::RealTime()` at which each line was said last, by its id.
  std::map<std::string, double> said_;
  /// The `Clock::RealTime()` from which each character may speak again, by their id.
  std::map<std::string, double> restsUntil_;
  /// The `Clock::RealTime()` from which any character may speak again.
  double nextTurn_ = 0;
  std::map<std::string, Patience> patience_;
  /// How likely each character was to speak at the last call of `GetTalkId`, in percent, by their id. It is
  /// 100 at the first call after the character has come to another place. Each further call there divides it
  /// by 10.
  std::map<std::string, int32_t> TalkProbabilityDic;
  /// Id of the map point where each character was at the last call of `GetTalkId`, by the character's id. A
  /// map point is a place where characters do something.
  std::map<std::string, std::string> TalkPointDic;

  static inline RunState<TalkConfig> current_;
};

}  // namespace tansy
