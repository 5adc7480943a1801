#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Image;
class Text;

/// The view of a card from an opened pack.
class Item_OpenPackageCard : public Component {
 public:
  Ref<SceneObject> activeBg_Commom, activeBg_Gold;
  Ref<Image> img_Card;
  std::vector<Ref<SceneObject>> activeStars;
  Ref<Text> t_CardName;
  /// Shown only for the first copy of a card.
  Ref<Text> t_IsNew;

  void RefreshCard(const std::string& cardName);

  HAS_MEMBERS(Item_OpenPackageCard)
};

}  // namespace tansy
