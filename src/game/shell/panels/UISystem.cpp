#include "game/shell/panels/UISystem.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/controls/Toggle.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/TapShield.h"
#include "game/shell/panels/UIPanelBase.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy {

namespace {

constexpr const char* Board = Consts::UIPanel_Merge;

RunState<int64_t> LastUniqueId;

/// Gives the request a new unique id, so that it isn't ignored because it equals another request. The id
/// can't simply be the current time, since two requests may be made at the same moment.
void MakeUnique(const UISystem::Request& request) {
  *LastUniqueId = std::max(*LastUniqueId + 1, Osprey::Timer::TimerSystem::UtcNow().Ticks());
  request->SetUniqueID(std::to_string(*LastUniqueId));
}

/// Calls the callback. If it throws, logs the exception, so that the caller can continue.
void Call(const UISystem::Action& callback) {
  if (callback) RunGuarded("[UISystem] A callback", callback);
}

/// Plays the default click if the tapped panel button made no sound of its own.
void HearTap(SceneObject& tapped) {
  const Ref<Button> button = tapped.Get<Button>();
  const bool leadsSomewhere = button ? !button->Clicked.Empty() : static_cast<bool>(tapped.Get<Toggle>());
  if (leadsSomewhere && tapped.GetInParents<UIPanelBase>()) AudioManager::Instance()->ClickUnlessHeard();
}

/// Returns the panel that contains the object; null if there is none. Some panels consist of smaller ones, so
/// this is the outermost.
Ref<UIPanelBase> PanelAround(const SceneObject& object) {
  Ref<UIPanelBase> panel;
  for (const Node* node = &object.GetNode(); node; node = node->ParentPointer())
    if (const Ref<UIPanelBase> outer = node->Object().Get<UIPanelBase>()) panel = outer;
  return panel;
}

const UIPanelBase* AsPanel(const Ref<UISystem::UIBase>& panel) {
  return dynamic_cast<const UIPanelBase*>(panel.Get());
}

}  // namespace

// --- The interface from the template `GameCoreUI` --------------------------------

void UISystem::InitSystem() {
  const Ref<SceneObject> host = Scene::Create("UISystem");
  host->Persist();
  const Ref<SceneObject> core = AssetSystem::Instance().Instantiate("GameCoreUI", host->GetNode());
  if (!core) throw UsageError("The template GameCoreUI is missing; no panel can be shown.");
  GameUICoreTran = core->GetNode();
  chatCanvas = GameUICoreTran->FindChild("ChatCanvas")->Get<Canvas>();
  UICamera = Camera::Interface();
  const Ref<Node> popups = GameUICoreTran->FindChild("PopupCanvas");
  PopupCanvas = popups->Get<Canvas>();
  poolRootTran = Scene::Create("PoolRoot", popups)->GetNode();
  const auto layer = [&popups](const std::string& name) {
    const Ref<Node> found = popups->FindChild(name);
    if (!found) Log::Error("GameCoreUI: PopupCanvas has no layer \"" + name + "\"; its panels can't be seen");
    return found;
  };
  normalRootTran = layer("Normal");
  popupRootTran = layer("Popup");
  dialogRootTran = layer("Dialog");
  topPopupRootTran = layer("TopPopup");
  loadingRootTran = layer("Loading");
  topRootTran = layer("Top");
  chatAndCutScene = popups->FindChild("ChatAndCutScene")->Object();
  cutsceneMask = chatAndCutScene->GetNode().FindChild("Mask")->Object();
  uiSelect = GameUICoreTran->FindChild("UIPanel_LevelSelect")->GetRect();
  selectCanvas = uiSelect->Get<Canvas>();
  AddSceneUI();
  // Waiting panels are shown when another panel is hidden. Check for them every second as well, in case a
  // panel was destroyed without being hidden.
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UISystem::TryShowWaitShowUI);
  tapShield_ = popups->FindChild("TapShield")->Object().Get<TapShield>();
  PointerEvents::Tapping().Add(HearTap);
  PointerEvents::Tapping().Add(this, [this](SceneObject& tapped) {
    lastTapped_ = PanelAround(tapped);
    const bool isItem = lastTapped_ && lastTapped_ == MainUI(Board) && !tapped.Get<Button>();
    lastItemTap_ = isItem ? std::optional(Clock::UnscaledTime()) : std::nullopt;
  });
  *OspreyCore::UI_Window::HidePanel = [](SceneObject& panel) { Instance().HideUI(panel.Get<UIBase>()); };
}

void UISystem::AddSceneUI() {
  mainUIDict->Clear();
  mainUIDict->Add("UIPanel_LevelSelect", uiSelect->Get<UIPanelBase>());
  mainUIDict->Add(Board, GameUICoreTran->FindChild(Board)->Get<UIPanelBase>());
  mainUIDict->Add("UI_TopResource", PopupCanvas->GetNode().FindChild("UI_TopResource")->Get<UIPanelBase>());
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
  const bool isBoard = uiData && uiData->UIPrefabName == Board;
  const auto begin = [startCB = std::move(startCB)] {
    Call(startCB);
    AudioManager::PlayEffect(&AudioClipSO::Window_Open);
  };
  const auto end = [this, isBoard, endCB = std::move(endCB)] {
    // Only raise `MapCovered` if a panel is still open. The panel's own callback may already have hidden the
    // panel again.
    if (HasComingUI()) MapCovered.Raise(true);
    Call(endCB);
    if (isBoard && IsComing(MainUI(Board))) TownCovered.Raise(true);
    CheckTopResourceCanClick();
  };
  Internal_ShowUI(std::move(uiData), begin, end, [this](UIBase& panel) { PrepareToShow(panel); });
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
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(panelData.UIPrefabName, parent);
  const Ref<UIPanelBase> panel = object ? object->Get<UIPanelBase>() : Ref<UIPanelBase>();
  if (!panel) {
    Log::Error("[UISystem.ShowUI] There is no panel " + panelData.UIPrefabName +
               (object ? ": its template has no component of one" : ""));
    return {};
  }
  panel->GetNode().SetLast();
  panel->IsAlwaysInHierarchy = false;
  return panel;
}

void UISystem::PrepareToShow(UIBase& panel) {
  panel.SetMainGroupAlpha(/*show=*/false, /*withTween=*/false);
  panel.SetMaskGroupAlpha(/*show=*/false, /*withTween=*/false);
  // A panel that is part of `GameCoreUI` may already be open. Remove it from the list of open panels, since
  // it is added again on top.
  std::erase(_uiList, Ref<UIBase>(panel));
  const UIPanelBase* const next = AsPanel(panel);
  const std::vector<Ref<UIBase>>& newest = _enteringList.empty() ? _uiList : _enteringList;
  const Ref<UIBase> last = newest.empty() ? Ref<UIBase>() : newest.back();
  const UIPanelBase* const top = AsPanel(last);
  if (!top || !next || top->uiType == UIPanelBase::UIType::BASE || next->uiType == UIPanelBase::UIType::Tip)
    return;
  panel.Object().SetActive(false);
  HideUI(last);
}

void UISystem::ReuseBackdrop(const UIBase& opening) const {
  const Ref<Backdrop> glass = opening.Object().GetInChildren<Backdrop>();
  if (!glass) return;
  for (auto panel = _uiList.rbegin(); panel != _uiList.rend(); ++panel) {
    if (!*panel || panel->Get() == &opening) continue;
    if (!(*panel)->IsHiding) return;
    if (const Ref<Backdrop> leaving = (*panel)->Object().GetInChildren<Backdrop>())
      glass->ReusePictureOf(*leaving);
  }
}

// --- Hiding ----------------------------------------------------------------------

void UISystem::HideUI(Ref<UIBase> ui, Action startCB, Action endCB) {
  const bool isBoard = ui && ui->UIPanelData && ui->UIPanelData->UIPrefabName == Board;
  const auto begin = [this, ui, isBoard, startCB = std::move(startCB)] {
    if (isBoard) TownCovered.Raise(false);
    if (ui && ui == lastTapped_) IgnoreTapsBriefly();
    Call(startCB);
    AudioManager::PlayEffect(&AudioClipSO::Window_Close);
  };
  const auto end = [this, endCB = std::move(endCB)] {
    if (!HasComingUI()) MapCovered.Raise(false);
    Call(endCB);
    CheckTopResourceCanClick();
  };
  Internal_HideUI(ui, begin, end);
}

void UISystem::IgnoreTapsBriefly(double pause) const {
  if (tapShield_) tapShield_->Raise(pause);
}

bool UISystem::IsPlayerBusy() const { return lastItemTap_ && Clock::UnscaledTime() < *lastItemTap_ + 1; }

bool UISystem::HasComingUI() const {
  return std::ranges::any_of(_uiList, [this](const Ref<UIBase>& panel) { return IsComing(panel); });
}

void UISystem::ExitUI() {
  // While a panel is opening, the back key must not hide the panel below it.
  if (!_enteringList.empty()) return;
  const Ref<UIBase> top = _uiList.empty() ? Ref<UIBase>() : _uiList.back();
  const UIPanelBase* const panel = AsPanel(top);
  if (!panel || panel->isIgnoreMask) return;
  // Act as if the player tapped the dark area around the panel. The button on this area may have more
  // handlers than the one that hides the panel.
  if (panel->BgCloseBtn)
    panel->BgCloseBtn->Clicked.Raise();
  else
    HideUI(top);
}

void UISystem::CycleOrDestoryUI(Ref<UIBase> popupUI) {
  popupUI->Object().SetActive(false);
  if (!popupUI->IsAlwaysInHierarchy) popupUI->Object().Destroy();
}

bool UISystem::CloseMapCameraUpdate() {
  if (_uiList.size() != 1) return !_uiList.empty();
  if (!_uiList.front()) {
    _uiList.clear();
    MapCovered.Raise(false);
    return false;
  }
  const auto& request = _uiList.front()->UIPanelData;
  return !request || request->UIPrefabName != Consts::UIPanel_ChangeDress;
}

void UISystem::CheckTopResourceCanClick() {
  Ref<UIPanelBase> shop;
  ShopIsOpen.Raise(TryGetUI(Consts::UI_InternalShop, shop));
}

// --- The wait queue --------------------------------------------------------------

void UISystem::AddToWaitShowList(Request uiData, bool canSameAsCurrentShow) {
  if (uiData && canSameAsCurrentShow) MakeUnique(uiData);
  AddToWaitShowList(std::move(uiData));
}

bool UISystem::CanShowNext() {
  // Also check `_enteringList`. If two panels were requested in the same frame, the second one hides the
  // first, which clears `CurrentShowingUIUniqueID` while the second one is still about to open.
  const bool isBusy =
      CurrentShowingUIUniqueID.find_first_not_of(" \t\r\n") != std::string::npos || !_enteringList.empty();
  if (isBusy || (IsScreenNeeded && IsScreenNeeded())) return false;
  // Remove panels from the list of open panels if they were destroyed without being hidden.
  std::erase_if(_uiList, [](const Ref<UIBase>& panel) { return !panel; });
  Ref<UIPanelBase> board;
  return _uiList.empty() || (_uiList.size() == 1 && IsFirstUI(Board, board));
}

void UISystem::TryShowWaitShowUI() {
  if (_waitShowUIQueue.empty() || !CanShowNext()) return;
  const Request next = std::move(_waitShowUIQueue.front());
  _waitShowUIQueue.pop_front();
  ShowUI(next);
}

}  // namespace tansy
