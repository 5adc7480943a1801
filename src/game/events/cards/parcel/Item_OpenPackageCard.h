#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Image;
class Text;

/// A card that came out of a pack.
class Item_OpenPackageCard : public Component {
 public:
  Ref<SceneObject> activeBg_Commom, activeBg_Gold;
  Ref<Image> img_Card;
  /// From left to right.
  std::vector<Ref<SceneObject>> activeStars;
  Ref<Text> t_CardName;
  /// On a ribbon of its own, which only the first copy of a card has.
  Ref<Text> t_IsNew;

  void RefreshCard(const std::string& cardName);

  HAS_MEMBERS(Item_OpenPackageCard)
};

}  // namespace tansy
