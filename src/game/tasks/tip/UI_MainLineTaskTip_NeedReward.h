#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A cell for one thing that a story task needs, with the number that the player has.
class UI_MainLineTaskTip_NeedReward : public Component {
 public:
  /// Name of the template with the icon of coins. For coins, the cell shows only the needed number, since the
  /// top bar already shows how many the player has.
  static constexpr const char* Coins = "Coins";

  /// A picture that works as a progress bar: it is filled by the fraction of the needed things that the
  /// player has.
  Ref<Image> img;
  Ref<Text> tmp_Count;
  Ref<Node> itemRoot;
  /// The info button, which explains where the player can get the thing.
  Ref<ShowItemInfo> Info;
  IconSlot lastPrefab;

  void SetInfo(const std::string& icon, int32_t owned, int32_t needed);

  HAS_MEMBERS(UI_MainLineTaskTip_NeedReward)
};

}  // namespace tansy
