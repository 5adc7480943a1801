#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// One thing that a story task costs, and how much of it is there.
class UI_MainLineTaskTip_NeedReward : public Component {
 public:
  /// How many coins the player has, the top bar tells.
  static constexpr const char* Coins = "Coins";

  /// As full as the need.
  Ref<Image> img;
  Ref<Text> tmp_Count;
  Ref<Node> itemRoot;
  /// Where a thing comes from.
  Ref<ShowItemInfo> Info;
  IconSlot lastPrefab;

  void SetInfo(const std::string& icon, int32_t owned, int32_t needed);

  HAS_MEMBERS(UI_MainLineTaskTip_NeedReward)
};

}  // namespace tansy
