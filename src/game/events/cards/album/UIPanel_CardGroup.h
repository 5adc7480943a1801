#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

class Item_CardGroup;
class ShowItemInfo;

/// The front page of the album: its groups, the progress, and the reward for completing it.
class UIPanel_CardGroup : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ShowTip;
  /// The time left of the season. Its parent is hidden if more than 99 days are left.
  Ref<Text> t_LeftTime;
  Ref<Text> t_Complete;
  Ref<SceneObject> inProgressRoot;
  Ref<Text> t_RewardDesc;
  /// The parents of the reward icons, one for each reward.
  std::vector<Ref<Node>> rewardParents;
  /// The counts of the rewards, in the same order as `rewardParents`.
  std::vector<Ref<Text>> t_RewardNum;
  /// The info buttons of the rewards, in the same order as `rewardParents`.
  std::vector<Ref<ShowItemInfo>> showItemInfos;
  Ref<Slider> slider_Progress;
  Ref<Text> t_Progress;
  Ref<Node> trans_Grid;
  /// Covers the panel and catches taps while the tutorial runs.
  Ref<Image> tutorMask;
  /// The cells of the groups, by the group's name.
  OrderedMap<std::string, Ref<Item_CardGroup>> groupItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void InitPanel();
  void RefreshPanel();
  void UpdateEverySecond();
  void RefreshNewCardRedPoint();
  void AddEvent();
  void RemoveEvent();

  HAS_MEMBERS(UIPanel_CardGroup)

 private:
  Routine RunTutorial();

  RewardSlots rewards_;
};

}  // namespace tansy
