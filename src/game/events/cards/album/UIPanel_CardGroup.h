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

/// The album's front page: its groups, how full it is, and what it brings once it is.
class UIPanel_CardGroup : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ShowTip;
  /// What is left of the season. Its parent hides while there is no hurry.
  Ref<Text> t_LeftTime;
  Ref<Text> t_Complete;
  Ref<SceneObject> inProgressRoot;
  Ref<Text> t_RewardDesc;
  /// The places of the rewards, each with its count and its button.
  std::vector<Ref<Node>> rewardParents;
  std::vector<Ref<Text>> t_RewardNum;
  std::vector<Ref<ShowItemInfo>> showItemInfos;
  Ref<Slider> slider_Progress;
  Ref<Text> t_Progress;
  Ref<Node> trans_Grid;
  /// Lies over everything, and catches taps while the tutorial talks.
  Ref<Image> tutorMask;
  /// By the names of the groups.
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
  Routine Teach();

  RewardSlots rewards_;
};

}  // namespace tansy
