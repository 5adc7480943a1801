#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"

namespace tansy {

class ShowItemInfo;

/// Energy for gems, at first for nothing and dearer with each purchase of a day; a chest full of it;
/// and some for a video.
class UI_Shop_Energy : public UIPanelBase {
 public:
  Ref<Text> lbl_Title;
  Ref<Button> btn_buyEnergy, btn_buyEnergyChest, btn_ADEnergy, btn_NoAd;
  /// The price, in a holder that is hidden while it is free.
  Ref<Text> t_EnergyCost, t_EnergyTutorCost;
  Ref<Text> t_EnergyChestCost;
  Ref<ShowItemInfo> info_EnergyChest;
  Ref<Text> t_ADEnergy, t_NoAd;

  void DisplayCurrentEnergyPackage();
  void RefreshEnergyUI();
  void BuyDailyEnergy();
  void BuyDailyEnergyChest();
  void GetEnergyByWatchAd();

  void OnCreate() override;

  HAS_MEMBERS(UI_Shop_Energy)

 private:
  void ShowEnergyPrice();
  void ShowVideo();

  TapRest energyRest_, chestRest_, videoRest_;
};

}  // namespace tansy
