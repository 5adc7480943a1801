#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// How a character of the map walks, which changes with the story.
struct CharactorConfigItem {
  std::string id;
  std::string defaultWalk;
  /// From the first task on and until the second one, it walks in the third way.
  std::vector<std::string> walkStartTasks;
  std::vector<std::string> walkEndTasks;
  std::vector<std::string> walks;

  /// How it walks at this point of the user's story.
  std::string GetWalkAnim(UserModel& user) const;
};

class CharactorConfig {
 public:
  static CharactorConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const CharactorConfigItem>;
  RowsById<CharactorConfigItem> Items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return Items.Get(id); }
  bool ContainsId(const std::string& id) const { return Items.Has(id); }

 private:
  static inline RunState<CharactorConfig> current_;
};

}  // namespace tansy
