#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/cards/CollectCardDefinition.h"

namespace tansy {

/// A card on a page of the album, or the placeholder of a missing one. A tap shows it enlarged.
class Item_CollectCard : public Component {
 public:
  Ref<Button> btn_ShowInfo;
  /// The backgrounds of a missing card: the parent, the plain background and the golden one.
  Ref<SceneObject> inactiveBg, inactiveBg_Commom, inactiveBg_Gold;
  /// The backgrounds of an owned card: the parent, the plain background and the golden one.
  Ref<SceneObject> activeBg, activeBg_Commom, activeBg_Gold;
  Ref<Image> img_Card;
  std::vector<Ref<SceneObject>> activeStars, InActiveStars_Common, InActiveStars_Gold;
  Ref<Text> t_CardName;
  Ref<SceneObject> newCardTag;
  Ref<Text> t_New, t_ExcessiveCardNum;
  CardRef cardData;

  void InitCard(CardRef card);
  /// Updates the view, and calls `cardActiveCB` if the player has the card.
  void RefreshCard(const std::function<void()>& cardActiveCB);
  void RefreshIsNew();
  void ShowCardInfoClick();

  HAS_MEMBERS(Item_CollectCard)
};

}  // namespace tansy
