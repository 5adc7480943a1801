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
  /// The value of `icon` for coins. For coins, only the needed number is shown, since the top bar shows how
  /// many the player has.
  static constexpr const char* Coins = "Coins";

  /// Progress picture, filled by the fraction of the needed things that the player has.
  Ref<Image> img;
  Ref<Text> tmp_Count;
  Ref<Node> itemRoot;
  /// The button that explains where the player can get the thing.
  Ref<ShowItemInfo> Info;
  IconSlot lastPrefab;

  void SetInfo(const std::string& icon, int32_t owned, int32_t needed);

  HAS_MEMBERS(UI_MainLineTaskTip_NeedReward)
};

}  // namespace tansy
