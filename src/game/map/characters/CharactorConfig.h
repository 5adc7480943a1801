#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// A row of the table "CharactorConfig": how a character walks, depending on the story.
struct CharactorConfigItem {
  std::string id;
  std::string defaultWalk;
  /// Tasks that change how the character walks. `walks[i]` applies after `walkStartTasks[i]` is finished.
  std::vector<std::string> walkStartTasks;
  /// `walks[i]` no longer applies after `walkEndTasks[i]` is finished.
  std::vector<std::string> walkEndTasks;
  /// Names of the walk animations.
  std::vector<std::string> walks;

  /// Returns the character's walk animation, depending on the story tasks that the user has finished.
  std::string GetWalkAnim(UserModel& user) const;
};

class CharactorConfig {
 public:
  static CharactorConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const CharactorConfigItem>;
  RowsById<CharactorConfigItem> Items;

  void Init();
  /// Returns null for an unknown id.
  ItemRef GetItem(const std::string& id) const { return Items.Get(id); }
  bool ContainsId(const std::string& id) const { return Items.Has(id); }

 private:
  static inline RunState<CharactorConfig> current_;
};

}  // namespace tansy
