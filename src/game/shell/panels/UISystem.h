#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "sdk/foundation/ui/UISystemBase.h"

namespace tansy {

class Canvas;
class TapShield;
class TopResourceManager;
class UIPanelBase;
class UIPanel_Merge;

/// Opens and closes all panels of the game. A panel is created from the template of its name, on the layer
/// that its request names, and destroyed when it is hidden. Only the panels that are parts of the template
/// `GameCoreUI` always exist. `UIPanelBase::UIType` decides whether a new panel replaces the current one.
///
///     UISystem::Instance().ShowUI("UIPanel_Store", UIShowLayer::Popup);
///     UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Gem));
class UISystem : public Osprey::UI::UISystemBase<UISystem> {
 public:
  using UIBase = Osprey::UI::UIBase;

  /// Creates the interface from the template `GameCoreUI`. `HasInit` is still false afterwards.
  /// `SetInitSuccess` sets it to true when the characters of the town have appeared.
  void InitSystem() override;
  void SetInitSuccess() { HasInit = true; }

  void ShowUI(Request uiData, Action startCB = nullptr, Action endCB = nullptr) override;
  /// Shows the panel that the request names. If `canSameAsCurrentShow` is false, the request is ignored while
  /// the panel of an equal request is just opening. If it is true, the panel is always shown.
  void ShowUI(Request uiData, bool canSameAsCurrentShow);
  /// Shows a panel that needs no other data than its name.
  void ShowUI(const std::string& name, UIShowLayer layer) {
    ShowUI(std::make_shared<UIPanelDataBase>(name, layer));
  }
  using UISystemBase::HideUI;
  void HideUI(Ref<UIBase> ui, Action startCB = nullptr, Action endCB = nullptr) override;
  // These functions add a request to a queue, so that its panel is shown as soon as the screen is free. A
  // request that equals the first one in the queue is ignored, unless `canSameAsCurrentShow` is true.
  using UISystemBase::AddToWaitShowList;
  void AddToWaitShowList(Request uiData, bool canSameAsCurrentShow);
  /// Shows the panel of the next waiting request. Does nothing if a panel other than the board is open, or if
  /// `IsScreenNeeded` returns true.
  void TryShowWaitShowUI() override;
  /// Whether a panel can be shown now without disturbing the player: no request is waiting, no panel other
  /// than the board is open, and `IsScreenNeeded` returns false.
  bool IsScreenFree() { return _waitShowUIQueue.empty() && CanShowNext(); }
  /// Reuses the backdrop of the closing panels, a blurred picture of the town, for the opening panel. A new
  /// picture would also show the closing panels.
  void ReuseBackdrop(const UIBase& opening) const;
  /// Ignores taps around the place of the last touch, until the player hasn't tapped for `pause` seconds, but
  /// not much longer if they don't stop. Call this when something that the player may be tapping quickly
  /// disappears or changes. Otherwise, the next tap would press what has just appeared under the finger.
  /// Panels that open or close do this themselves. The default is a little longer than their exit animation.
  void IgnoreTapsBriefly(double pause = 0.4) const;
  /// Whether the player is tapping items on the board. They then didn't ask for a panel that opens.
  bool IsPlayerBusy() const;
  /// Handles the back key: hides the topmost panel, unless only its own buttons may close it.
  void ExitUI();

  /// Finds a panel by its name. Panels that are parts of the template `GameCoreUI` are found even if they
  /// aren't open. For other panels, the newest open panel of this name is found.
  template <class P>
  bool TryGetUI(const std::string& name, Ref<P>& ui) const {
    if ((ui = dynamic_cast<P*>(MainUI(name).Get()))) return true;
    return UISystemBase::TryGetUI(name, ui);
  }

  // --- Signals and handlers, connected in `game/app/start` -----------------------------------

  /// Raised with true when panels cover the map, and with false when the last of them has gone.
  Multicast<bool> MapCovered;
  /// Raised with true when the board has covered the whole town, and with false when it starts to close.
  Multicast<bool> TownCovered;
  /// Raised after a panel was shown or hidden. The argument is whether the shop is open.
  Multicast<bool> ShopIsOpen;
  /// Returns whether waiting requests must keep waiting, because a panel would interrupt a cut scene or a
  /// tutorial.
  std::function<bool()> IsScreenNeeded;

  /// Whether the map's camera can pause, because panels hide the map.
  bool CloseMapCameraUpdate();
  /// Stores the world position of the button that opens the board. Only the first call has an effect. No code
  /// reads the position.
  void SetMergePos(Vec3 position);
  /// Checks whether the shop is open, and raises `ShopIsOpen` with the result. The top bar then disables or
  /// enables its buttons, which lead to the shop.
  void CheckTopResourceCanClick();
  /// Returns the node to which the panels of a layer are added. For `UIShowLayer::None`, this is the root of
  /// `GameCoreUI`.
  Ref<Node> GetUIParent(UIShowLayer layer) const;
  /// Whether `uiNeedShowList` contains the panel. Unused by this game.
  bool UIIsNeedShowTop(const std::string& name) const;

  Ref<Node> GameUICoreTran;
  /// Parent of pooled objects, which are inactive.
  Ref<Node> poolRootTran;
  Ref<Node> normalRootTran, popupRootTran, topPopupRootTran, dialogRootTran, loadingRootTran, topRootTran;
  Ref<UIPanel_Merge> uiPanel_Merge;
  Ref<TopResourceManager> topResourceManager;
  Ref<SceneObject> chatAndCutScene;
  Ref<SceneObject> cutsceneMask;
  Ref<Camera> UICamera;
  /// Canvas of the speech bubbles.
  Ref<Canvas> chatCanvas;
  Ref<Canvas> PopupCanvas;
  Ref<Rect> uiSelect;
  Ref<Canvas> selectCanvas;
  std::vector<std::string> uiNeedShowList{"UI_InternalShop", "UIPanel_TopPopup", "UIPanel_Collection"};
  Vec3 enterMergePos{0};

  /// The panels that are parts of the template `GameCoreUI`, by their names.
  static inline RunState<OrderedMap<std::string, Ref<UIPanelBase>>> mainUIDict;

 protected:
  Ref<UIBase> GetOrCreateUI(Osprey::UI::UIDataBase& panelData) override;
  void CycleOrDestoryUI(Ref<UIBase> popupUI) override;

 private:
  void AddSceneUI();
  Ref<UIBase> MainUI(const std::string& name) const;
  /// Whether there is an open panel that isn't being hidden.
  bool HasComingUI() const;
  bool CanShowNext();
  /// Makes the new panel transparent for its entrance. Hides the topmost panel if the new panel replaces it.
  void PrepareToShow(UIBase& panel);

  Ref<TapShield> tapShield_;
  /// The panel that the player tapped last; null if that tap hit no panel.
  Ref<UIPanelBase> lastTapped_;
  /// When the player last tapped an item on the board, in the time of `Clock::UnscaledTime`. nullopt if they
  /// have tapped something else since then.
  std::optional<double> lastItemTap_;
};

}  // namespace tansy
