#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"

namespace tansy {

class ShowItemInfo;

/// The section of the shop that sells energy: energy for gems, a chest of energy for gems, and energy for a
/// video. The player's first purchase of energy is free. The prices in gems rise with each purchase, and are
/// reset every day.
class UI_Shop_Energy : public UIPanelBase {
 public:
  Ref<Text> lbl_Title;
  Ref<Button> btn_buyEnergy, btn_buyEnergyChest, btn_ADEnergy, btn_NoAd;
  /// `t_EnergyCost` shows the price in gems. If the energy is free, `t_EnergyTutorCost` is shown instead.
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
