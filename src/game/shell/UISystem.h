#pragma once

#include "sdk/foundation/ui/UISystemBase.h"

namespace tansy {

/// The one panel manager of the game. A panel is made from the template of its name and
/// lies on one of the layers of the core interface: "Normal", "Popup", "Dialog",
/// "TopPopup", "Loading" and "Top", the last one on top. A popup takes the place of the
/// one below it.
class UISystem : public Osprey::UI::UISystemBase<UISystem> {
 public:
  using UIBase = Osprey::UI::UIBase;

  /// Builds the core interface. `HasInit` stays false until the game can be played.
  void InitSystem() override;
  void SetInitSuccess() { HasInit = true; }

  using UISystemBase::ShowUI;
  void ShowUI(Request uiData, Action startCB = nullptr, Action endCB = nullptr) override;
  /// The back key: hides the panel on top, unless it may only be left by its own buttons.
  void ExitUI();

  /// The core interface itself for a name that no layer has.
  Ref<Node> GetUIParent(const std::string& layer) const;

 protected:
  Ref<UIBase> GetOrCreateUI(Osprey::UI::UIDataBase& panelData) override;
  void CycleOrDestoryUI(Ref<UIBase> popupUI) override;

 private:
  /// The new panel comes in clear, and hides the one on top when it takes its place.
  void PrepareToShow(UIBase& panel);

  Ref<Node> GameUICoreTran;
  Ref<Node> popupCanvas_;
};

}  // namespace tansy
