#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/shell/assets/SystemItem.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// A reward in an earlier game: an item and how many of it the player gets. Unused by this game.
struct SystemAwardItem {
  SysteItemType type = SysteItemType::None;
  SystemItemSubtype subType;
  int num = 0;
  /// For analytics: where the player got the reward.
  TrackGotSource trackSource = TrackGotSource::None;

  /// Reads a reward from a text such as "Prop-Spoon-3": type, subtype, count.
  static SystemAwardItem FromText(std::string_view text, TrackGotSource trackSource);
  /// Creates a reward. `systemId` is a text such as "Prop-Spoon": type, subtype.
  static SystemAwardItem FromSystemId(std::string_view systemId, int num);
  static SystemAwardItem FromJson(const CustomJSONObject& json);
  CustomJSONObject SerializeToJson() const;
  /// Returns a description of the reward for log messages.
  std::string ToString() const;

  /// Returns the total count of the items of a type. Without a subtype, all subtypes are counted.
  static int GetAwardNum(const std::vector<SystemAwardItem>& awardItems, SysteItemType type,
                         const std::optional<SystemItemSubtype>& subType = {});
};

}  // namespace tansy
