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
/// popup closes, each icon flies to its place on the screen: a coin to the top bar, an item to the reward
/// box.
class UIPanel_ShowRewards : public UIPanelBase {
 public:
  Ref<Text> textTitle, textContinue;
  /// Parent of the reward cells.
  Ref<Node> groupTrans;
  Ref<Button> btnClose;
  std::vector<Ref<Item_Reward>> rewardItemList;
  /// The rewards in the order in which they are shown: first the items, in the order of the request, then the
  /// currencies, from the last one of the request to the first.
  std::vector<MergeRewardItem> rewardList_Sort;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Lets the reward icons fly, unless the close button has already done so. This must always happen: the
  /// amounts in the top bar are only refreshed when the icons arrive there, and a level-up may wait for them.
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
