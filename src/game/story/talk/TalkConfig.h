#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// Something that one of the town's people says as he goes about his day.
struct TalkItem {
  std::string id;
  /// Seconds until he says it.
  float delay = 0;
  std::string image;
  std::string objectId;
  /// The animations that he says it with, and the points of the map; none for everywhere.
  std::vector<std::string> actions;
  std::vector<std::string> points;
  /// Terms; the second one is for a point that is still closed. Without one he says nothing there.
  std::string talkKey;
  std::string talkKey_inactive;

  const std::string& Key(bool isOpen) const { return isOpen ? talkKey : talkKey_inactive; }
};

/// What the town's people say. One speaks at a time and then keeps quiet for a while. Nobody says the
/// same twice within five minutes, and who stays at his place grows quiet.
class TalkConfig {
 public:
  static TalkConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const TalkItem>;
  RowsById<TalkItem> items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// None when he says nothing now.
  ItemRef GetTalkId(const std::string& objId, const std::string& action, const std::string& pointId,
                    bool isOpen = true);
  /// What he says to whoever taps him, out of turn. At the third tap he has had enough, says so, and then
  /// nothing for a while.
  ItemRef GetAnswer(const std::string& objId);
  /// Somebody else speaks now, so all others wait.
  void TakeTurn();

 private:
  /// How often somebody was tapped in a row.
  struct Patience {
    int taps = 0;
    double lastTap = 0, isBackAt = 0;
  };

  /// Whether nobody has heard it for some minutes.
  bool IsFresh(const std::string& id) const;
  ItemRef Say(const std::vector<ItemRef>& lines);

  /// In seconds of the run: when a line was said, from when on its speaker has something to say again,
  /// and from when on anybody has.
  std::map<std::string, double> said_;
  std::map<std::string, double> restsUntil_;
  double nextTurn_ = 0;
  std::map<std::string, Patience> patience_;
  /// By speaker: his chance to talk, in percent, and where he asked last.
  std::map<std::string, int32_t> TalkProbabilityDic;
  std::map<std::string, std::string> TalkPointDic;

  static inline RunState<TalkConfig> current_;
};

}  // namespace tansy
