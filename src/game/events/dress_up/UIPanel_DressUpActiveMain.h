#pragma once

#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_DressUpActiveShopItem;
class UI_ThemeTask_StageReward;

/// The panel of the dress-up event, with its description and its shop for decorations. The player also gets
/// rewards for the number of decorations that they own.
class UIPanel_DressUpActiveMain : public UIPanelBase {
 public:
  void RefreshPage();
  /// Grants the reward for the number of decorations that the player owns now, if there is one. Call this
  /// only after a purchase, because each call grants the reward again.
  void ChickRateReward() const;
  void ShowIllustrate();

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UIPanel_DressUpActiveMain)

 private:
  void ShowTime() const;
  void ShowShop();

  Asset<Sprite> CoinIcon;
  Ref<Text> t_Title, t_Time, t_Describe;
  Ref<Image> img_Coin;
  Ref<Text> t_CoinCount;
  Ref<Slider> s_ProgressBar;
  Ref<Rect> rewardList;
  Ref<ScrollView> ScrollViewRect;
  Ref<Node> shopContentTrans;
  Ref<Button> btn_GoTO;
  Ref<Text> t_GoTO;
  Ref<Button> btn_Illustrate, btn_close;

  std::vector<Ref<UI_DressUpActiveShopItem>> ShopItemList;
  std::vector<Ref<UI_ThemeTask_StageReward>> showCountReward;
  /// The number of the event's decorations that the player owns.
  int32_t buyCount = 0;
  /// The value to which the progress bar is moving.
  float sliderValue = 0;
  float TimeClock = 1;
};

/// The panel of the Christmas event. It has its own template, but behaves like `UIPanel_DressUpActiveMain`.
class UIPanel_DressUpActiveMain_Christmas : public UIPanel_DressUpActiveMain {
 public:
  HAS_MEMBERS(UIPanel_DressUpActiveMain_Christmas)
};

}  // namespace tansy
