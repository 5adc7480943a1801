#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/popups/ShowRewardsData.h"

namespace tansy {

class Item_Reward;
class Text;

/// Shows what the player has just received and, when it closes, sends it flying to its
/// places. It grants nothing.
class UIPanel_ShowRewards : public UIPanelBase {
 public:
  Ref<Text> textTitle, textContinue;
  /// Holds the cells.
  Ref<Node> groupTrans;
  Ref<Button> btnClose;
  std::vector<Ref<Item_Reward>> rewardItemList;
  /// As they are shown: items first, then currencies from the last to the first.
  std::vector<MergeRewardItem> rewardList_Sort;

  void OnInitUI() override;
  Routine OnShowUI() override;
  /// Also without the close button nothing stays ungiven: the counters and a level-up wait
  /// for the end of the flight.
  Routine OnHideUI() override;
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_ShowRewards)

 private:
  void TakeRequest(ShowRewardsData& request);
  void RefreshRewardData(ShowRewardsData& request);
  void RefreshRewardPrefab();
  /// Many cells come smaller, as a square that takes no more room than a few.
  void MakeRoom();
  void LetRewardsFly();
  /// The cells leave the panel and make room for the flight.
  Routine HideUI();

  std::string season;
  std::string levelName;
  bool isDouble = false;
  std::function<void()> cb;
  bool is_noOpenUI = false;
  bool haveFlown_ = false;
};

}  // namespace tansy
