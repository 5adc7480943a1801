/*
 * Builds the core interface, then opens, replaces and closes panels inside it. `ShowUI` passes
 * each request to `Internal_ShowUI` with a callback to `PrepareToShow`, which may hide the panel
 * at the end of `_uiList`. `GetOrCreateUI` and `CycleOrDestoryUI` create and remove the objects.
 * `InitSystem` must run first, because it sets the nodes under which panels are placed.
 */
#include "game/shell/UISystem.h"

#include "base/Log.h"
#include "engine/core/Scene.h"
#include "game/shell/UIPanelBase.h"
#include "sdk/foundation/assets/AddressableSystem.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy {

using Osprey::Addressable::AddressableSystem;

void UISystem::InitSystem() {
  const Ref<SceneObject> host = Scene::Create("UISystem");
  host->Persist();
  const Ref<SceneObject> core = AddressableSystem::Instance.Instantiate("GameCoreUI", host->GetNode());
  if (!core) throw UsageError("The template GameCoreUI is missing; no panel can be shown.");
  GameUICoreTran = core->GetNode();
  popupCanvas_ = GameUICoreTran->FindChild("PopupCanvas");
  *OspreyCore::UI_Window::HidePanel = [](SceneObject& panel) { Instance().HideUI(panel.Get<UIBase>()); };
}

void UISystem::ShowUI(Request uiData, Action startCB, Action endCB) {
  if (uiData && !GameUICoreTran)
    Log::Warning("[UISystem.ShowUI] " + uiData->UIPrefabName +
                 " comes before InitSystem, so nobody will see it.");
  Internal_ShowUI(std::move(uiData), std::move(startCB), std::move(endCB),
                  [this](UIBase& panel) { PrepareToShow(panel); });
}

void UISystem::PrepareToShow(UIBase& panel) {
  panel.SetMainGroupAlpha(false);
  panel.SetMaskGroupAlpha(false, false);
  const auto* const next = dynamic_cast<const UIPanelBase*>(&panel);
  const auto* const top = _uiList.empty() ? nullptr : dynamic_cast<const UIPanelBase*>(_uiList.back().Get());
  // The panel on top stays if it is of type BASE or if the new one is a Tip. For example, a Tip
  // over a popup leaves the popup open. Panels that aren't a `UIPanelBase` neither hide others nor
  // are hidden here.
  if (!top || !next || top->uiType == UIPanelBase::UIType::BASE || next->uiType == UIPanelBase::UIType::Tip)
    return;
  panel.Object().SetActive(false);
  HideUI(_uiList.back());
}

void UISystem::ExitUI() {
  const Ref<UIBase> top = _uiList.empty() ? Ref<UIBase>() : _uiList.back();
  const auto* const panel = dynamic_cast<const UIPanelBase*>(top.Get());
  if (panel && !panel->isIgnoreMask) HideUI(top);
}

Ref<Node> UISystem::GetUIParent(const std::string& layer) const {
  // A missing "PopupCanvas" leads to the same fallback as an unknown layer. Before `InitSystem`,
  // both nodes are null, and so is the result.
  const Ref<Node> root = popupCanvas_ ? popupCanvas_->FindChild(layer) : Ref<Node>();
  return root ? root : GameUICoreTran;
}

Ref<Osprey::UI::UIBase> UISystem::GetOrCreateUI(Osprey::UI::UIDataBase& panelData) {
  const Ref<SceneObject> object =
      AddressableSystem::Instance.Instantiate(panelData.UIPrefabName, GetUIParent(panelData.UIShowLayer));
  const Ref<UIPanelBase> panel = object ? object->Get<UIPanelBase>() : Ref<UIPanelBase>();
  if (!panel) return {};
  panel->GetNode().SetLast();
  // With the flag cleared, `CycleOrDestoryUI` destroys the panel instead of only deactivating it.
  panel->IsAlwaysInHierarchy = false;
  return panel;
}

void UISystem::CycleOrDestoryUI(Ref<UIBase> popupUI) {
  popupUI->Object().SetActive(false);
  if (!popupUI->IsAlwaysInHierarchy) popupUI->Object().Destroy();
}

}  // namespace tansy
