#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class UI_RewardItem;

/// The panel of `OneAndOneGiftPack`. It shows the pack to buy and the free pack side by side.
class UIPanel_OneAddOneGift : public UIPanelBase {
 public:
  Ref<Text> t_title, t_desc, txt_Claimed, txt_Free, t_CountDown;
  Ref<Button> btn_close, btn_buy, btn_free;
  /// Covers for the packs: `go_lockfree` covers the free pack until the first pack is bought. After that,
  /// `go_nobuy` covers the first pack.
  Ref<SceneObject> go_lockfree, go_nobuy;
  Ref<Node> trans_buyPart, trans_freePart;
  std::vector<Ref<UI_RewardItem>> buyItem, freeItem;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_OneAddOneGift)

 private:
  void InitContent();
  static void Fill(const std::vector<MergeRewardItem>& rewards, std::vector<Ref<UI_RewardItem>>& cells,
                   const Ref<Node>& parent);
  void RefreshButtonState();
  void RefreshCountDown();
  void BTNBuyClickEvent();
  void BTNFreeClickEvent();
  /// Returns whether the offer that the panel shows is still available. False if the offer has ended or was
  /// replaced by another one, or if the panel is closing.
  bool ShowsPresentOffer() const;

  DateTime offerEnd_;
};

}  // namespace tansy
