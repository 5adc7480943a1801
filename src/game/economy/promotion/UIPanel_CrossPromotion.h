#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class BtnOutlineFX;

/// Recommends another game of the house, and rewards the player who has installed it.
class UIPanel_CrossPromotion : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ok;
  Ref<Text> txt_ok, txt_title, txt_desc;
  /// The game's picture, and what turns until it has come.
  Ref<Image> bgGO;
  Ref<Node> loadingIcon;
  Ref<Node> targetTran;
  Ref<Text> txt_num;
  Ref<BtnOutlineFX> btnOutlineFX;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  /// Whoever comes back has perhaps installed the game.
  void OnAppFocus(bool focused) override;

  HAS_MEMBERS(UIPanel_CrossPromotion)

 private:
  /// Empty when the player opened the panel on the map.
  std::string MessageId() const;
  void RefreshAction();
  void ShowReward();
  void LoadPicture();
  void Act();

  IconSlot icon_;
  /// The second of two quick taps on the reward must not lead out of the game.
  TapRest rest_;
  Tween spin_;
};

}  // namespace tansy
