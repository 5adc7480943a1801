#pragma once

#include <string>
#include <vector>

#include "game/widgets/cells/TipBubble.h"

namespace tansy {

class Text;

/// A bubble that explains a pack of cards: how many cards it holds, and its rarity.
class ShowCardPackage : public TipBubble {
 public:
  Ref<Text> t_CardNum, t_Desc;
  /// The stars of the rarity, from left to right.
  std::vector<Ref<SceneObject>> stars;

  void RefreshInfo(const std::string& packageName);
  void Explain(const std::string& thing) override { RefreshInfo(thing); }
  void FixBackgroundPos() { KeepOnScreen(); }

  HAS_MEMBERS(ShowCardPackage)
};

}  // namespace tansy
