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

/// A page of the album: the photos of one group, and what they bring once all are there. It holds them
/// only while it can be seen or is the next one to be.
class UI_CollectCardPage : public Component {
 public:
  Ref<Image> t_GroupHead;
  /// The group's name.
  Ref<Text> t_SuperStory;
  Ref<SceneObject> notCompleteRoot;
  Ref<Text> t_RewardDesc;
  /// The places of the rewards, each with its count and its button.
  std::vector<Ref<Node>> rewardParents;
  std::vector<Ref<Text>> t_RewardNums;
  std::vector<Ref<ShowItemInfo>> showItemInfos;
  Ref<Slider> slider_Progress;
  Ref<Text> t_Progress, t_CompleteGroup;
  Ref<Node> itemGroup;
  std::vector<Ref<Item_CollectCard>> itemList;
  CardGroupData cardGroupData;
  Ref<UIPanel_CollectCard> uIPanel_CollectCard;
  /// Of the group's picture.
  std::string assetKey;

  void InitPage(const CardGroupData& groupData, const std::vector<CardRef>& cardDataList,
                const Ref<UIPanel_CollectCard>& panel);
  void RefreshPage();
  /// Marks the new photos. On the page that is open the player has seen them now: the marks are gone
  /// when it is shown again.
  void RefreshCardIsNew();
  void DestroyCard();

  HAS_MEMBERS(UI_CollectCardPage)

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
