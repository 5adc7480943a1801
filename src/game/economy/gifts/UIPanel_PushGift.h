#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/packs/OfferPanel.h"
#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// A panel with a gift that is available for some days. `PushGiftManager` chooses the gift.
class UIPanel_PushGift : public OfferPanel {
 public:
  Ref<Text> text_title, t_LeftTime;
  Ref<Button> btn_Close, btn_Buy;
  Ref<Rect> rect_RewardBg;
  /// Three lists with one entry per reward: the icon's parent, the count, and the info button.
  std::vector<Ref<Node>> itemRoot;
  std::vector<Ref<Text>> t_ItemNum;
  std::vector<Ref<ShowItemInfo>> showItemInfos;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshRewardItem(const std::vector<MergeRewardItem>& rewards);
  /// Places the cells: up to four in one row, five or six in two rows. If there are more, `RewardGrid` places
  /// them.
  void LayoutItems(const std::vector<Ref<Node>>& cells);

  HAS_MEMBERS(UIPanel_PushGift)

 protected:
  void OnSecond() override { ShowTimeLeft(); }

 private:
  void ShowTimeLeft();
  void Buy();

  PushGiftManager::PushGiftStruct shownGift_;
  std::vector<RewardIcon> icons_;
};

}  // namespace tansy
