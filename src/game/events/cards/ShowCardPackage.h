#pragma once

#include <string>
#include <vector>

#include "game/widgets/cells/TipBubble.h"

namespace tansy {

class Text;

/// The bubble about a pack of cards for the collection: how many, and how rare.
class ShowCardPackage : public TipBubble {
 public:
  Ref<Text> t_CardNum, t_Desc;
  /// From left to right.
  std::vector<Ref<SceneObject>> stars;

  void RefreshInfo(const std::string& packageName);
  void Explain(const std::string& thing) override { RefreshInfo(thing); }
  void FixBackgroundPos() { KeepOnScreen(); }

  HAS_MEMBERS(ShowCardPackage)
};

}  // namespace tansy
