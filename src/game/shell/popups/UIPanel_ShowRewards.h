#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/popups/ShowRewardsData.h"

namespace tansy {

class Item_Reward;
class Text;

/// Shows what the player has just received. When the panel closes, the icons fly to their counters. The
/// rewards are already granted.
class UIPanel_ShowRewards : public UIPanelBase {
 public:
  Ref<Text> textTitle, textContinue;
  /// Parent of the cells.
  Ref<Node> groupTrans;
  Ref<Button> btnClose;
  std::vector<Ref<Item_Reward>> rewardItemList;
  /// The rewards in the order in which they are shown: items
  /// first, then currencies from the last to the first.
  std::vector<MergeRewardItem> rewardList_Sort;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Animates the rewards to their counters if the close button hasn't done so. The counters are only
  /// refreshed when the icons arrive, and a level-up may wait for them.
  Routine OnHideUI() override;
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_ShowRewards)

 private:
  void TakeRequest(ShowRewardsData& request);
  void RefreshRewardData(ShowRewardsData& request);
  void RefreshRewardPrefab();
  /// Scales the cells so that any number of them fits into the same square.
  void MakeRoom();
  void LetRewardsFly();
  /// Moves the cells out of the panel, starts the flight, and hides the panel.
  Routine HideUI();

  std::string season;
  std::string levelName;
  bool isDouble = false;
  std::function<void()> cb;
  bool is_noOpenUI = false;
  bool haveFlown_ = false;
};

}  // namespace tansy
