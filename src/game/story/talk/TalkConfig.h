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
  /// The animations with which the character can say the line.
  std::vector<std::string> actions;
  /// Ids of the map points at which the character can say the line; empty if they can say it everywhere. A
  /// map point is a place in the town where characters do something.
  std::vector<std::string> points;
  /// The text of the line, as a key for `Texts::Get`. If it is empty, the line is never said.
  std::string talkKey;
  /// The text at map points that the story hasn't unlocked yet. If it is empty, the character says nothing
  /// there.
  std::string talkKey_inactive;

  /// Unused by this game.
  std::string ToString() const;
};

/// Chooses what the town's characters say between cut scenes. The longer a character stays at the same place,
/// the less often they speak.
class TalkConfig {
 public:
  static TalkConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const TalkItem>;
  RowsById<TalkItem> items;

  void Init();
  /// Returns nullptr for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns a line for a character who begins the animation `action` at the map point `pointId`; nullptr if
  /// they say nothing. Prefers lines that belong to the point, and never returns the same line twice in a
  /// row.
  ItemRef GetTalkId(const std::string& objId, const std::string& action, const std::string& pointId);

 private:
  /// Id of the line that was returned last, to any character.
  std::string lastKey;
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
