#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/shell/assets/SystemItem.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// So many of one item of an earlier game, as a reward.
struct SystemAwardItem {
  SysteItemType type = SysteItemType::None;
  SystemItemSubtype subType;
  int num = 0;
  /// Where the player got it.
  int trackSource = 0;

  /// "Prop-Spoon-3".
  static SystemAwardItem FromText(std::string_view text, int trackSource);
  /// "Prop-Spoon" and a count.
  static SystemAwardItem FromSystemId(std::string_view systemId, int num);
  static SystemAwardItem FromJson(const CustomJSONObject& json);
  CustomJSONObject SerializeToJson() const;
  /// For the log.
  std::string ToString() const;

  /// How many there are of the type; without a subtype, of all its kinds.
  static int GetAwardNum(const std::vector<SystemAwardItem>& awardItems, SysteItemType type,
                         const std::optional<SystemItemSubtype>& subType = {});
};

}  // namespace tansy
