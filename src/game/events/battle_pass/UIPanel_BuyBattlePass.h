#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The offer of the two paid tiers of the pass. Each tier has pictures of its rewards; a tap on a picture
/// explains the reward.
class UIPanel_BuyBattlePass : public UIPanelBase {
 public:
  Ref<Text> lbl_title;
  Ref<Button> btn_Close, btn_BuyVip, btn_BuyGoldVip;
  Ref<Image> img_BuyVip, img_BuyGoldVip;
  Ref<Text> t_BuyVip, t_BuyGoldVip;
  /// The material of the button for a tier that the player can't buy.
  std::shared_ptr<Material> grayMaterial;
  /// Views of rewards that both tiers include. Hidden for players who have the lower tier, because they
  /// already have these rewards.
  std::vector<Ref<SceneObject>> levelUpLacks;
  std::vector<Ref<Button>> btn_VipRewards, btn_GoldRewards;
  /// The bubble that explains the tapped picture. Its `PanelTipScale` closes it at the next touch.
  Ref<Node> trans_Tips;
  Ref<Rect> rect;
  Ref<Text> t_TipDesc;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_BuyBattlePass)

 private:
  void RefreshButtons();
  void Explain(const Ref<Button>& reward, size_t place);
};

}  // namespace tansy
