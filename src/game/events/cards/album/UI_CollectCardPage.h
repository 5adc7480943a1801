#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/cards/CollectCardDefinition.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

class Item_CollectCard;
class ShowItemInfo;
class UIPanel_CollectCard;

/// A page of the album: the cards of a group, and the reward for completing the group. Only the current page
/// and the pages next to it hold cards.
class UI_CollectCardPage : public Component {
 public:
  Ref<Image> t_GroupHead;
  /// The text with the group's name.
  Ref<Text> t_SuperStory;
  Ref<SceneObject> notCompleteRoot;
  Ref<Text> t_RewardDesc;
  /// The parents of the reward icons, one for each reward.
  std::vector<Ref<Node>> rewardParents;
  /// The counts of the rewards, in the same order as `rewardParents`.
  std::vector<Ref<Text>> t_RewardNums;
  /// The info buttons of the rewards, in the same order as `rewardParents`.
  std::vector<Ref<ShowItemInfo>> showItemInfos;
  Ref<Slider> slider_Progress;
  Ref<Text> t_Progress, t_CompleteGroup;
  Ref<Node> itemGroup;
  std::vector<Ref<Item_CollectCard>> itemList;
  CardGroupData cardGroupData;
  Ref<UIPanel_CollectCard> uIPanel_CollectCard;
  /// The asset key of the group's picture.
  std::string assetKey;

  void InitPage(const CardGroupData& groupData, const std::vector<CardRef>& cardDataList,
                const Ref<UIPanel_CollectCard>& panel);
  void RefreshPage();
  /// Marks the new cards of the page. If it is the current page, the cards are then saved as seen, so that
  /// they have no mark the next time.
  void RefreshCardIsNew();
  void DestroyCard();

  HAS_MEMBERS(UI_CollectCardPage)

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
