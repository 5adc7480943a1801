#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/popups/ShowRewardsData.h"

namespace tansy {

class Item_Reward;
class Text;

/// The popup that shows which rewards the player has just received. The rewards are already granted. When the
/// popup closes, their icons fly to the counters.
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
  /// Starts the flight of the reward icons to the counters, unless the close button has already started it.
  /// The flight must always happen: a counter is only refreshed when its icons arrive, and a level-up may
  /// wait for them.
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
  /// Called when the player taps the close button. Moves the cells to the topmost layer, starts the flight of
  /// the reward icons, and hides the panel half a second later.
  Routine HideUI();

  std::string season;
  std::string levelName;
  bool isDouble = false;
  std::function<void()> cb;
  bool is_noOpenUI = false;
  bool haveFlown_ = false;
};

}  // namespace tansy
