#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// An event of the story. It happens when all tasks in `conditions` are finished, and plays the cut scene
/// with the name `id`.
struct EventConfigItem {
  std::string id;
  std::vector<std::string> conditions;
  std::vector<std::string> unlockCharactors;
  std::vector<std::string> unlockFacts;
};

/// The table of the story's events.
class EventConfig {
 public:
  static EventConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const EventConfigItem>;
  RowsById<EventConfigItem> Items;

  void Init();
  /// Returns nullptr for an unknown id.
  ItemRef GetConfigItem(const std::string& id) const { return Items.Get(id); }
  std::vector<ItemRef> GetAllEventsMayTriggerdBy(const std::string& task) const;

 private:
  static inline RunState<EventConfig> current_;
};

}  // namespace tansy
