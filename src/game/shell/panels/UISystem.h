#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "sdk/foundation/ui/UISystemBase.h"

namespace tansy {

class Canvas;
class TopResourceManager;
class UIPanelBase;
class UIPanel_Merge;

/// The one panel manager of the game. A panel is made from the template of its name, lies
/// on the layer that its request names, and is destroyed when it hides; only the main
/// panels stay, which are parts of the core interface. A popup takes the place of the one
/// below it.
///
///     UISystem::Instance().ShowUI("UIPanel_Store", UIShowLayer::Popup);
///     UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::Gem));
class UISystem : public Osprey::UI::UISystemBase<UISystem> {
 public:
  using UIBase = Osprey::UI::UIBase;

  /// Builds the core interface. `HasInit` stays false until the town's people have come.
  void InitSystem() override;
  void SetInitSuccess() { HasInit = true; }

  void ShowUI(Request uiData, Action startCB = nullptr, Action endCB = nullptr) override;
  /// With the flag, also when the same panel is being shown already.
  void ShowUI(Request uiData, bool canSameAsCurrentShow);
  /// A panel that needs no more than its name.
  void ShowUI(const std::string& name, UIShowLayer layer) {
    ShowUI(std::make_shared<UIPanelDataBase>(name, layer));
  }
  using UISystemBase::HideUI;
  void HideUI(Ref<UIBase> ui, Action startCB = nullptr, Action endCB = nullptr) override;
  using UISystemBase::AddToWaitShowList;
  void AddToWaitShowList(Request uiData, bool canSameAsCurrentShow);
  /// Shows the next waiting request while no panel but the board is open.
  void TryShowWaitShowUI() override;
  /// The player sees the town or the board, and no request waits to cover it.
  bool IsScreenFree() { return _waitShowUIQueue.empty() && CanShowNext(); }
  /// A panel that opens while those below it leave has the same behind its glass as they had.
  void KeepGlass(const UIBase& opening) const;
  /// The back key: hides the panel on top, unless it may only be left by its own buttons.
  void ExitUI();

  /// A main panel of this name, open or not; else the newest open panel.
  template <class P>
  bool TryGetUI(const std::string& name, Ref<P>& ui) const {
    if ((ui = dynamic_cast<P*>(MainUI(name).Get()))) return true;
    return UISystemBase::TryGetUI(name, ui);
  }

  // --- What others do about it; `game/app` says so at the start ------------------------------

  /// Panels have come over the map, or the last one has gone.
  Multicast<bool> MapCovered;
  /// The board has covered the whole town, or uncovers it.
  Multicast<bool> TownCovered;
  /// Said after every change of the panels.
  Multicast<bool> ShopIsOpen;
  /// While the story needs the screen, or rewards still fly to their counters, requests wait.
  std::function<bool()> IsScreenNeeded;

  /// Whether the map's camera may rest, since panels hide the map.
  bool CloseMapCameraUpdate();
  /// Remembers from where the board was entered first.
  void SetMergePos(Vec3 position);
  /// The top bar leads to the shop, so it is locked while the shop is open.
  void CheckTopResourceCanClick();
  /// The core interface itself for a layer without a root of its own.
  Ref<Node> GetUIParent(UIShowLayer layer) const;
  bool UIIsNeedShowTop(const std::string& name) const;

  Ref<Node> GameUICoreTran;
  /// What waits for reuse lies here, out of sight.
  Ref<Node> poolRootTran;
  Ref<Node> normalRootTran, popupRootTran, topPopupRootTran, dialogRootTran, loadingRootTran, topRootTran;
  Ref<UIPanel_Merge> uiPanel_Merge;
  Ref<TopResourceManager> topResourceManager;
  Ref<SceneObject> chatAndCutScene;
  Ref<SceneObject> cutsceneMask;
  Ref<Camera> UICamera;
  /// Speech bubbles hang here.
  Ref<Canvas> chatCanvas;
  Ref<Canvas> PopupCanvas;
  Ref<Rect> uiSelect;
  Ref<Canvas> selectCanvas;
  std::vector<std::string> uiNeedShowList{"UI_InternalShop", "UIPanel_TopPopup", "UIPanel_Collection"};
  Vec3 enterMergePos{0};

  /// The panels that are parts of the core interface, by their template names.
  static inline RunState<OrderedMap<std::string, Ref<UIPanelBase>>> mainUIDict;

 protected:
  Ref<UIBase> GetOrCreateUI(Osprey::UI::UIDataBase& panelData) override;
  void CycleOrDestoryUI(Ref<UIBase> popupUI) override;

 private:
  void AddSceneUI();
  Ref<UIBase> MainUI(const std::string& name) const;
  /// A panel is open that nobody hides.
  bool HasComingUI() const;
  bool CanShowNext();
  /// The new panel comes in clear, and hides the one on top when it takes its place.
  void PrepareToShow(UIBase& panel);
};

}  // namespace tansy
