#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/packs/OfferPanel.h"
#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// A cell with one reward of `UIPanel_CombinatieGift`.
class Item_CombinatieGift : public Component {
 public:
  Ref<Node> Icon;
  Ref<Text> t_count;

  void SetData(const MergeRewardItem& reward) {
    icon.Show(reward, Icon, t_count, "x");
    Object().SetActive(true);
  }

  HAS_MEMBERS(Item_CombinatieGift)

 private:
  RewardIcon icon;
};

/// The panel of `CombinatieGiftManager`. It shows three packs side by side. The player takes either one of
/// them or all three.
class UIPanel_CombinatieGift : public OfferPanel {
 public:
  using Cells = std::vector<Ref<Item_CombinatieGift>>;

  Ref<Text> t_title, t_time;
  Ref<SceneObject> trans_gift1, trans_gift2, trans_gift3;
  Ref<Node> trans_gift1Item, trans_gift2Item, trans_gift3Item;
  Ref<Button> btn_gift1Buy, btn_gift2Buy, btn_gift3Buy, btn_buyAll, btn_Close;
  Cells ItemList1, ItemList2, ItemList3;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshInfo();

  HAS_MEMBERS(UIPanel_CombinatieGift)

 protected:
  void OnSecond() override;
};

}  // namespace tansy
