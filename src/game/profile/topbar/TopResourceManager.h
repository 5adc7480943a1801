#pragma once

#include "base/RunState.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_Currency_Item;
class UI_Main_Experience;

namespace Osprey::UIExtension {
class UIButtonScale;
}

/// The bar at the top of the screen, with experience, energy, coins, gems and the shop button. Part of the
/// template `GameCoreUI`, and activated during the start of the game. Updated by refresh events of
/// `UI_Manager` when the wallet changes.
class TopResourceManager : public UIPanelBase {
 public:
  /// The cells of the top bar. The icons of rewards fly to them.
  Ref<SceneObject> gO_Exp, gO_Energy, gO_TaskCoin, gO_Gem;
  /// Positions of the cells when `SetFlyPos` was called for the first time. Unused by this game.
  Vec3 expStartPos{1}, energyStartPos{1}, coinStartPos{1}, gemStartPos{1};
  Ref<UI_Main_Experience> ui_Exp;
  Ref<UI_Currency_Item> ui_energy, ui_Taskcoin, ui_gem;
  Ref<Button> btn_Shop;
  Ref<SceneObject> shopRedPoint;
  Ref<Osprey::UIExtension::UIButtonScale> shopBtnScale;
  /// Whether a tutorial is asking the player to open the shop. The next tap on the shop button then opens the
  /// page with the free items.
  static inline RunState<bool> IsTutoringShopFree;

  void SetExperienceValue(bool animate);
  void SetTaskCoinValue(int value) { SetCell(ui_Taskcoin, gO_TaskCoin, value); }
  void SetGemValue(int value) { SetCell(ui_gem, gO_Gem, value); }
  void SetEnergyValue(int value) { SetCell(ui_energy, gO_Energy, value); }
  /// Enables or disables the buttons of all cells and the shop button.
  void SetAllBTNActive(bool active);
  /// Stores the positions of the cells when it is called for the first time. Unused by this game.
  void SetFlyPos();

  void OnCreate() override;
  /// Refreshes all cells when the bar becomes visible, because it isn't told about changes while it is
  /// hidden.
  void OnActivate() override;
  void OnDispose() override;

  HAS_MEMBERS(TopResourceManager)

 private:
  static void SetCell(Ref<UI_Currency_Item>& cell, const Ref<SceneObject>& object, int value);
  void RegisterEvents();
  void OpenShop();

  bool isInit = false;
};

}  // namespace tansy
