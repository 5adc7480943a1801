#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/events/dress_up/DressUpActiveDefinition.h"
#include "game/events/dress_up/DressUpActiveTaskItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

struct TableRow;

/// The tables of the dress-up events: the events, their tasks, and the decorations in their shops.
class DressUpActiveConfig : public Singleton<DressUpActiveConfig> {
 public:
  using DressUpActive = DressUpActiveDefinition::DressUpActive;
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  using ShopItemRef = std::shared_ptr<const DressUpActiveShopItem>;

  /// The index of the Christmas look among the looks of an object in the town. It is the same for all
  /// objects.
  static constexpr int32_t ChristmasSkin = 3;

  // The settings, tasks and shop items of the dress-up events. The key is the name of the event, with one
  // exception: the first task of the Christmas event has the key `DressUpActiveManager::Christmas`.
  static inline RunState<OrderedMap<std::string, DressUpActive>> DressUpActiveDict;
  static inline RunState<OrderedMap<std::string, std::vector<TaskRef>>> DressUpActiveTaskDict;
  static inline RunState<OrderedMap<std::string, std::vector<ShopItemRef>>> DressUpActiveShopDict;
  /// The names of the Christmas decorations, by the area of the town to which they belong.
  static inline RunState<OrderedMap<std::string, std::vector<std::string>>> ChristmasSuitDict;

  /// Reads the tables, which don't ship. Unused while the event is switched off.
  static void Init();

  static DressUpActive LoadActiveConfig(const TableRow& row);
  /// Reads a task. Returns null if the row has no id.
  static TaskRef LoadTaskConfig(const TableRow& row);
  static DressUpActiveShopItem LoadShopConfig(const TableRow& row);
  static void SetSuitData(const DressUpActiveShopItem& item, const std::string& suitType);
};

}  // namespace tansy
