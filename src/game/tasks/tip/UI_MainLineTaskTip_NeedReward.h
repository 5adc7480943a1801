#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// One thing that a story task costs, and how many of it the player has.
class UI_MainLineTaskTip_NeedReward : public Component {
 public:
  /// The `icon` for coins. Shown without the player's own coins, which are in the top bar.
  static constexpr const char* Coins = "Coins";

  /// Filled as far as the need is met.
  Ref<Image> img;
  Ref<Text> tmp_Count;
  Ref<Node> itemRoot;
  /// Explains where the thing comes from.
  Ref<ShowItemInfo> Info;
  IconSlot lastPrefab;

  void SetInfo(const std::string& icon, int32_t owned, int32_t needed);

  HAS_MEMBERS(UI_MainLineTaskTip_NeedReward)
};

}  // namespace tansy
