#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Image;
class Text;

/// The view of a card that the player can choose for a joker. The joker then becomes this card.
class Item_ChooseCard : public Component {
 public:
  Ref<Button> btn_Choose;
  Ref<Image> img_Card;
  Ref<Text> t_CardName;
  /// Shown if the player lacks only one card of the group, also on the cards that they have.
  Ref<SceneObject> onlyLackOne;
  Ref<Text> t_IsNew, t_LackOne;

  // Shown while the card is missing.
  Ref<SceneObject> InActiveRoot, goldBg_InActive, commonBg_InActive;
  std::vector<Ref<SceneObject>> inActiveStars_Common, inActiveStars_Gold;

  // Shown if the player has the card.
  Ref<SceneObject> activeRoot, goldBg_Active, commonBg_Active;
  std::vector<Ref<SceneObject>> activeStars;
  /// The number of spare copies that the player has.
  Ref<Text> t_ExcessiveNum;

  bool isGoldJokey = false;
  std::string cardName;
  bool lackOnlyOne = false;

  /// Connects the button, which asks the player to confirm the choice.
  void InitCard();
  void RefreshCard(bool goldJokey, const std::string& name, bool isLastOne);

  HAS_MEMBERS(Item_ChooseCard)
};

}  // namespace tansy
