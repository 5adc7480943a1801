#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"

namespace tansy {

class ShowItemInfo;

/// The section that sells energy: some energy for gems, a chest of energy for gems, and some energy for a
/// video. The player's first energy is free. The prices rise with each purchase on the same day.
class UI_Shop_Energy : public UIPanelBase {
 public:
  Ref<Text> lbl_Title;
  Ref<Button> btn_buyEnergy, btn_buyEnergyChest, btn_ADEnergy, btn_NoAd;
  /// `t_EnergyCost` shows the price. While the energy is free, its parent is hidden and `t_EnergyTutorCost`
  /// is shown.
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
