#pragma once

#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "game/events/theme_tasks/ThemeTaskItem.h"

namespace tansy {

/// The tasks of a theme by their ids, read from the table with the theme's name.
class ThemeTaskDefinition {
 public:
  using TaskRef = std::shared_ptr<ThemeTaskItem>;

  OrderedMap<std::string, TaskRef> items;
  std::string Key;

  void LoadTTConfigByName(const std::string& name);
};

}  // namespace tansy
