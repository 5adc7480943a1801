#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class BtnOutlineFX;

/// The panel that recommends another game by the same studio, and rewards the player for installing it.
class UIPanel_CrossPromotion : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ok;
  Ref<Text> txt_ok, txt_title, txt_desc;
  /// The picture of the game. Hidden until it is loaded.
  Ref<Image> bgGO;
  /// An icon that spins while the picture is being loaded.
  Ref<Node> loadingIcon;
  Ref<Node> targetTran;
  Ref<Text> txt_num;
  Ref<BtnOutlineFX> btnOutlineFX;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  /// Refreshes the button when the player returns to the game, because they may have installed the other
  /// game.
  void OnAppFocus(bool focused) override;

  HAS_MEMBERS(UIPanel_CrossPromotion)

 private:
  /// Returns the id of the in-app message that opened the panel; empty if the player opened it in the town.
  std::string MessageId() const;
  void RefreshAction();
  void ShowReward();
  void LoadPicture();
  void ClaimOrOpenPage();

  IconSlot icon_;
  /// Ignores the second of two quick taps. After the first has taken the reward, the second would open the
  /// app store.
  TapRest rest_;
  Tween spin_;
};

}  // namespace tansy
