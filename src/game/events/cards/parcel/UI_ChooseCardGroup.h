#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingView.h"
#include "game/events/cards/CollectCardDefinition.h"
#include "game/events/cards/parcel/Item_ChooseCard.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

/// A row in the list from which the player chooses a joker's card. Shows a group: the reward for completing
/// it, and the cards that the joker can become.
class UI_ChooseCardGroup : public RecyclingCell {
 public:
  Ref<Image> img_HeadIcon;
  Ref<Text> t_GroupName, t_OwnCardsThisGroup;
  std::vector<Ref<Node>> RewardParents;
  std::vector<Ref<Text>> t_RewardNums;
  Ref<Text> t_SetPrize;
  Ref<Node> trans_CardParent;
  /// The cells of the cards, created when needed.
  std::vector<Ref<Item_ChooseCard>> cardItems;

  void RefreshPage(const CardGroupData& group, bool isGoldJokey);
  void RefreshItems(const CardGroupData& group, bool isGoldJokey);

  /// Returns the cards that the joker can become. Only a golden joker can become a golden card. Owned cards
  /// are left out if the player has chosen to see only missing ones.
  static std::vector<CardRef> CardsFor(const CardGroupData& group, bool isGoldJokey);
  /// Returns the height of a row that shows this number of cards.
  static float HeightFor(size_t cards);

  HAS_MEMBERS(UI_ChooseCardGroup)

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
