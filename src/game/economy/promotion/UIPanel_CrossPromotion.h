#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class BtnOutlineFX;

/// The panel that recommends another game of the same makers, and rewards the player for installing it.
class UIPanel_CrossPromotion : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ok;
  Ref<Text> txt_ok, txt_title, txt_desc;
  /// The game's picture, and an icon that spins until the picture is loaded.
  Ref<Image> bgGO;
  Ref<Node> loadingIcon;
  Ref<Node> targetTran;
  Ref<Text> txt_num;
  Ref<BtnOutlineFX> btnOutlineFX;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  /// Refreshes the button when the player returns, because they may have installed the game.
  void OnAppFocus(bool focused) override;

  HAS_MEMBERS(UIPanel_CrossPromotion)

 private:
  /// Returns the id of the message that opened the panel; empty if the player opened it on the map.
  std::string MessageId() const;
  void RefreshAction();
  void ShowReward();
  void LoadPicture();
  void Act();

  IconSlot icon_;
  /// Prevents the second of two quick taps on the reward from opening the store.
  TapRest rest_;
  Tween spin_;
};

}  // namespace tansy
