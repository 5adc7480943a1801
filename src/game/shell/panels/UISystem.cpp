#include "game/shell/panels/UISystem.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/core/Scene.h"
#include "game/shell/panels/UIPanelBase.h"
#include "sdk/foundation/assets/AddressableSystem.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy {

using Osprey::Addressable::AddressableSystem;

namespace {

/// So that the request repeats no other, neither one that is shown nor one that waits.
void MakeUnique(const UISystem::Request& request) {
  request->SetUniqueID(std::to_string(Osprey::Timer::TimerSystem::UtcNow().Ticks()));
}

const UIPanelBase* AsPanel(const Ref<UISystem::UIBase>& panel) {
  return dynamic_cast<const UIPanelBase*>(panel.Get());
}

}  // namespace

// --- The core interface ----------------------------------------------------------

void UISystem::InitSystem() {
  const Ref<SceneObject> host = Scene::Create("UISystem");
  host->Persist();
  const Ref<SceneObject> core = AddressableSystem::Instance.Instantiate("GameCoreUI", host->GetNode());
  if (!core) throw UsageError("The template GameCoreUI is missing; no panel can be shown.");
  GameUICoreTran = core->GetNode();
  chatCanvas = GameUICoreTran->FindChild("ChatCanvas")->Get<Canvas>();
  const Ref<Node> popups = GameUICoreTran->FindChild("PopupCanvas");
  PopupCanvas = popups->Get<Canvas>();
  poolRootTran = Scene::Create("PoolRoot", popups)->GetNode();
  UICamera = Camera::Interface();
  normalRootTran = popups->FindChild("Normal");
  popupRootTran = popups->FindChild("Popup");
  dialogRootTran = popups->FindChild("Dialog");
  topPopupRootTran = popups->FindChild("TopPopup");
  loadingRootTran = popups->FindChild("Loading");
  topRootTran = popups->FindChild("Top");
  *OspreyCore::UI_Window::HidePanel = [](SceneObject& panel) { Instance().HideUI(panel.Get<UIBase>()); };
}

Ref<Node> UISystem::GetUIParent(UIShowLayer layer) const {
  switch (layer) {
    case UIShowLayer::Normal:
      return normalRootTran;
    case UIShowLayer::Popup:
      return popupRootTran;
    case UIShowLayer::TopPopup:
      return topPopupRootTran;
    case UIShowLayer::Dialog:
      return dialogRootTran;
    case UIShowLayer::Loading:
      return loadingRootTran;
    case UIShowLayer::Top:
      return topRootTran;
    default:
      return GameUICoreTran;
  }
}

bool UISystem::UIIsNeedShowTop(const std::string& name) const {
  return std::ranges::find(uiNeedShowList, name) != uiNeedShowList.end();
}

Ref<UISystem::UIBase> UISystem::MainUI(const std::string& name) const {
  const Ref<UIPanelBase>* const panel = mainUIDict->Find(name);
  return panel ? *panel : Ref<UIPanelBase>();
}

void UISystem::SetMergePos(Vec3 position) {
  if (glm::dot(enterMergePos, enterMergePos) < 1e-10f) enterMergePos = position;
}

// --- Showing ---------------------------------------------------------------------

void UISystem::ShowUI(Request uiData, Action startCB, Action endCB) {
  if (uiData && !GameUICoreTran)
    Log::Warning("[UISystem.ShowUI] " + uiData->UIPrefabName +
                 " comes before InitSystem, so nobody will see it.");
  Internal_ShowUI(std::move(uiData), std::move(startCB), std::move(endCB),
                  [this](UIBase& panel) { PrepareToShow(panel); });
}

void UISystem::ShowUI(Request uiData, bool canSameAsCurrentShow) {
  if (uiData && canSameAsCurrentShow) MakeUnique(uiData);
  ShowUI(std::move(uiData));
}

Ref<UISystem::UIBase> UISystem::GetOrCreateUI(Osprey::UI::UIDataBase& panelData) {
  if (const Ref<UIBase> main = MainUI(panelData.UIPrefabName)) {
    main->IsAlwaysInHierarchy = true;
    return main;
  }
  const auto* const request = dynamic_cast<const UIPanelDataBase*>(&panelData);
  const Ref<Node> parent = GetUIParent(request ? request->UIShowLayer : UIShowLayer::None);
  const Ref<SceneObject> object = AddressableSystem::Instance.Instantiate(panelData.UIPrefabName, parent);
  const Ref<UIPanelBase> panel = object ? object->Get<UIPanelBase>() : Ref<UIPanelBase>();
  if (!panel) return {};
  panel->GetNode().SetLast();
  panel->IsAlwaysInHierarchy = false;
  return panel;
}

void UISystem::PrepareToShow(UIBase& panel) {
  panel.SetMainGroupAlpha(false, false);
  panel.SetMaskGroupAlpha(false, false);
  const UIPanelBase* const next = AsPanel(panel);
  const UIPanelBase* const top = _uiList.empty() ? nullptr : AsPanel(_uiList.back());
  if (!top || !next || top->uiType == UIPanelBase::UIType::BASE || next->uiType == UIPanelBase::UIType::Tip)
    return;
  panel.Object().SetActive(false);
  HideUI(_uiList.back());
}

// --- Hiding ----------------------------------------------------------------------

void UISystem::HideUI(Ref<UIBase> ui, Action startCB, Action endCB) {
  Internal_HideUI(ui, std::move(startCB), std::move(endCB));
}

void UISystem::ExitUI() {
  const Ref<UIBase> top = _uiList.empty() ? Ref<UIBase>() : _uiList.back();
  const UIPanelBase* const panel = AsPanel(top);
  if (panel && !panel->isIgnoreMask) HideUI(top);
}

void UISystem::CycleOrDestoryUI(Ref<UIBase> popupUI) {
  popupUI->Object().SetActive(false);
  if (!popupUI->IsAlwaysInHierarchy) popupUI->Object().Destroy();
}

bool UISystem::CloseMapCameraUpdate() {
  if (_uiList.size() != 1) return !_uiList.empty();
  if (!_uiList.front()) {
    _uiList.clear();
    return false;
  }
  const auto& request = _uiList.front()->UIPanelData;
  return !request || request->UIPrefabName != "UIPanel_ChangeDress";
}

// --- The wait queue --------------------------------------------------------------

void UISystem::AddToWaitShowList(Request uiData, bool canSameAsCurrentShow) {
  if (uiData && canSameAsCurrentShow) MakeUnique(uiData);
  AddToWaitShowList(std::move(uiData));
}

void UISystem::TryShowWaitShowUI() {
  const bool isBusy = CurrentShowingUIUniqueID.find_first_not_of(" \t\r\n") != std::string::npos;
  if (_waitShowUIQueue.empty() || isBusy) return;
  Ref<UIPanelBase> board;
  if (!_uiList.empty() && (_uiList.size() > 1 || !IsFirstUI("UIPanel_Merge", board))) return;
  const Request next = std::move(_waitShowUIQueue.front());
  _waitShowUIQueue.pop_front();
  ShowUI(next);
}

}  // namespace tansy
