#pragma once

#include "base/RunState.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_Currency_Item;
class UI_Main_Experience;

namespace Osprey::UIExtension {
class UIButtonScale;
}

/// The bar at the top of the screen: experience, energy, coins, gems and the way to the
/// shop. A part of the core interface, which the start switches on. It follows the wallet
/// through the refresh groups.
class TopResourceManager : public UIPanelBase {
 public:
  /// The cells, to which rewards fly.
  Ref<SceneObject> gO_Exp, gO_Energy, gO_TaskCoin, gO_Gem;
  Vec3 expStartPos{1}, energyStartPos{1}, coinStartPos{1}, gemStartPos{1};
  Ref<UI_Main_Experience> ui_Exp;
  Ref<UI_Currency_Item> ui_energy, ui_Taskcoin, ui_gem;
  Ref<Button> btn_Shop;
  Ref<SceneObject> shopRedPoint;
  Ref<Osprey::UIExtension::UIButtonScale> shopBtnScale;
  /// The next tap on the shop button leads to the page of free items.
  static inline RunState<bool> IsTutoringShopFree;

  void SetExperienceValue(bool animate);
  void SetTaskCoinValue(int value) { SetCell(ui_Taskcoin, gO_TaskCoin, value); }
  void SetGemValue(int value) { SetCell(ui_gem, gO_Gem, value); }
  void SetEnergyValue(int value) { SetCell(ui_energy, gO_Energy, value); }
  /// Whether taps on the cells and on the shop button lead anywhere.
  void SetAllBTNActive(bool active);
  /// Remembers where the cells stand, the first time.
  void SetFlyPos();

  void OnCreate() override;
  /// What the player gets while the bar is hidden is announced to nobody.
  void OnActivate() override;
  void OnDispose() override;

  HAS_MEMBERS(TopResourceManager)

 private:
  static void SetCell(Ref<UI_Currency_Item>& cell, const Ref<SceneObject>& object, int value);
  void FollowTheWallet();
  void OpenShop();

  bool isInit = false;
};

}  // namespace tansy
