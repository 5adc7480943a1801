#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/events/dress_up/DressUpActiveDefinition.h"
#include "game/events/dress_up/DressUpActiveTaskItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

struct TableRow;

/// The tables of the dress-up events: the events, their tasks and what their shops sell. The start
/// doesn't read them, since none ships.
class DressUpActiveConfig : public Singleton<DressUpActiveConfig> {
 public:
  using DressUpActive = DressUpActiveDefinition::DressUpActive;
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  using ShopItemRef = std::shared_ptr<const DressUpActiveShopItem>;

  /// The look that the parts of a whole suit have.
  static constexpr int32_t ChristmasSkin = 3;

  // By the name of the event. Its first task stands under a name of its own.
  static inline RunState<OrderedMap<std::string, DressUpActive>> DressUpActiveDict;
  static inline RunState<OrderedMap<std::string, std::vector<TaskRef>>> DressUpActiveTaskDict;
  static inline RunState<OrderedMap<std::string, std::vector<ShopItemRef>>> DressUpActiveShopDict;
  /// What belongs to the suit of each area.
  static inline RunState<OrderedMap<std::string, std::vector<std::string>>> ChristmasSuitDict;

  static void Init();

  static DressUpActive LoadActiveConfig(const TableRow& row);
  /// None without an id.
  static TaskRef LoadTaskConfig(const TableRow& row);
  static DressUpActiveShopItem LoadShopConfig(const TableRow& row);
  static void SetSuitData(const DressUpActiveShopItem& item, const std::string& suitType);
};

}  // namespace tansy
