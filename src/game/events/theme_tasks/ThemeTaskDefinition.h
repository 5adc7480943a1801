#pragma once

#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "game/events/theme_tasks/ThemeTaskItem.h"

namespace tansy {

/// The tasks of one theme by their ids, from the table that bears its name.
class ThemeTaskDefinition {
 public:
  using TaskRef = std::shared_ptr<ThemeTaskItem>;

  OrderedMap<std::string, TaskRef> items;
  std::string Key;

  void LoadTTConfigByName(const std::string& name);
};

}  // namespace tansy
