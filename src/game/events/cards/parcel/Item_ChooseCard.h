#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Image;
class Text;

/// A card that a joker can become.
class Item_ChooseCard : public Component {
 public:
  Ref<Button> btn_Choose;
  Ref<Image> img_Card;
  Ref<Text> t_CardName;
  /// Shown when the group lacks nothing but this card.
  Ref<SceneObject> onlyLackOne;
  Ref<Text> t_IsNew, t_LackOne;

  // While the card is missing.
  Ref<SceneObject> InActiveRoot, goldBg_InActive, commonBg_InActive;
  std::vector<Ref<SceneObject>> inActiveStars_Common, inActiveStars_Gold;

  // Once the player has it.
  Ref<SceneObject> activeRoot, goldBg_Active, commonBg_Active;
  std::vector<Ref<SceneObject>> activeStars;
  /// How many there are besides the first.
  Ref<Text> t_ExcessiveNum;

  bool isGoldJokey = false;
  std::string cardName;
  bool lackOnlyOne = false;

  /// From now on a tap asks whether it shall be this card.
  void InitCard();
  void RefreshCard(bool goldJokey, const std::string& name, bool isLastOne);

  HAS_MEMBERS(Item_ChooseCard)
};

}  // namespace tansy
