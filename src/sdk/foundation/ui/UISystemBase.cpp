#include "sdk/foundation/ui/UISystemBase.h"

#include "base/Guard.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::UI {

namespace {

/// Runs `work` and logs its errors, so that other panels still work if one panel or callback fails.
template <class Work>
void Guard(const Work& work) {
  RunGuarded("[UISystem] A panel or who shows it", work);
}

void Call(const std::function<void()>& action) {
  if (action) Guard(action);
}

/// Calls one of the callbacks in the panel's current request, if that callback is set.
void CallPanelCallback(UIBase& panel, UIDataBase::CallBack UIDataBase::*callback) {
  const std::shared_ptr<UIDataBase> data = panel.UIPanelData;
  if (data && (*data).*callback) Guard([&] { ((*data).*callback)(panel); });
}

Routine WaitAFrame() { co_await NextFrame(); }

}  // namespace

void UISystemCore::HideUI(const std::string& name, Action startCB, Action endCB) {
  Ref<UIBase> ui;
  TryGetUI(name, ui);
  for (size_t i = 0; i < _enteringList.size() && !ui; ++i) ui = Match<UIBase>(_enteringList[i], name);
  if (ui) HideUI(ui, std::move(startCB), std::move(endCB));
}

void UISystemCore::HideAllUI() {
  for (const Ref<UIBase>& panel : std::exchange(_enteringList, {})) HideUI(panel);
  const std::vector<Ref<UIBase>> open = _uiList;
  // Hiding a panel can also close other panels, and a panel that was requested twice is in the list twice. So
  // each panel is only hidden if it is still open.
  for (auto panel = open.rbegin(); panel != open.rend(); ++panel)
    if (IsListed(*panel)) HideUI(*panel);
}

// --- Showing ---------------------------------------------------------------------

void UISystemCore::Internal_ShowUI(Request uiData, Action startCB, Action endCB,
                                   GetPrefabAction getPrefabCB) {
  if (!uiData || uiData->UIPrefabName.empty() || uiData->UIUniqueID() == CurrentShowingUIUniqueID) return;
  CurrentShowingUIUniqueID = uiData->UIUniqueID();
  SystemHostEvent::Instance()->Start(
      Routine_ShowUI(std::move(uiData), std::move(startCB), std::move(endCB), std::move(getPrefabCB)));
}

Routine UISystemCore::Routine_ShowUI(Request uiData, Action startCB, Action endCB,
                                     GetPrefabAction getPrefabCB) {
  Ref<UIBase> panel;
  Guard([&] { panel = GetOrCreateUI(*uiData); });
  if (panel) co_await Open(panel, uiData, std::move(startCB), std::move(getPrefabCB));
  // If a callback has hidden the panel while it was being shown, stop here. `Routine_HideUI` has already
  // reset the panel's state, and the callbacks for the end of showing must not be called.
  if (panel && !IsComing(panel)) co_return;
  // `panel` is null if it couldn't be created, or was destroyed together with its scene in the meantime.
  if (panel) {
    panel->Routine_ShowUI = {};
    panel->IsShowing = false;
    CallPanelCallback(*panel, &UIDataBase::ShowEndCallBack);
  }
  CurrentShowingUIUniqueID.clear();
  if (panel) Call(endCB);
  // Show the next waiting request if the panel couldn't be opened, or if one of the two callbacks above has
  // hidden it again.
  if (!IsComing(panel)) TryShowWaitShowUI();
}

Routine UISystemCore::Open(Ref<UIBase> panel, Request uiData, Action startCB, GetPrefabAction getPrefabCB) {
  if (getPrefabCB) Guard([&] { getPrefabCB(*panel); });
  panel->IsShowing = true;
  panel->IsHiding = false;
  Call(startCB);
  if (!panel || !panel->IsShowing) co_return;
  panel->OnSetUIData(uiData);
  if (!panel->IsInit) {
    Guard([&] { panel->OnInitUI(); });
    // The panel is first shown in the next frame. The wait is stored in `Routine_ShowUI`, so that
    // `Routine_HideUI` can stop it if the panel is hidden before that.
    panel->Routine_ShowUI = SystemHostEvent::Instance()->Start(WaitAFrame());
    _enteringList.push_back(panel);
    co_await panel->Routine_ShowUI;
    std::erase(_enteringList, panel);
    if (!panel) co_return;
  }
  _uiList.push_back(panel);
  Guard([&] { ShowCurrentMaskGroup(panel); });
  panel->Object().SetActive(true);
  CallPanelCallback(*panel, &UIDataBase::ShowStartCallBack);
  if (!IsComing(panel)) co_return;
  panel->Routine_ShowUI = SystemHostEvent::Instance()->Start(panel->OnShowUI());
  co_await panel->Routine_ShowUI;
}

// --- Hiding ----------------------------------------------------------------------

void UISystemCore::Internal_HideUI(Ref<UIBase> ui, Action startCB, Action endCB) {
  if (ui) SystemHostEvent::Instance()->Start(Routine_HideUI(ui, std::move(startCB), std::move(endCB)));
}

Routine UISystemCore::Routine_HideUI(Ref<UIBase> ui, Action startCB, Action endCB) {
  if (!ui || ui->IsHiding) co_return;
  if (ui->IsShowing) {
    // Stopping `ui->Routine_ShowUI` also stops the routine that shows the panel, because that routine waits
    // for it. So the callbacks for the end of showing are not called.
    SystemHostEvent::Instance()->Stop(ui->Routine_ShowUI);
    std::erase(_enteringList, ui);
    ui->IsShowing = false;
    CurrentShowingUIUniqueID.clear();
  }
  ui->IsHiding = true;
  co_await PlayHideAnimation(ui, std::move(startCB));
  // If the panel was requested again while it was being hidden, it stays open.
  if (!ui || ui->IsHiding) Close(ui);
  Call(endCB);
  TryShowWaitShowUI();
}

Routine UISystemCore::PlayHideAnimation(Ref<UIBase> ui, Action startCB) {
  Call(startCB);
  Guard([&] { HideCurrentMaskGroup(ui); });
  CallPanelCallback(*ui, &UIDataBase::HideStartCallBack);
  ui->Routine_HideUI = SystemHostEvent::Instance()->Start(ui->OnHideUI());
  co_await ui->Routine_HideUI;
}

void UISystemCore::Close(Ref<UIBase> ui) {
  // If a panel was requested again while it was open, it is in the list twice. `erase` removes both entries.
  std::erase(_uiList, ui);
  if (!ui) return;
  ui->Routine_HideUI = {};
  ui->IsHiding = false;
  CallPanelCallback(*ui, &UIDataBase::HideEndCallBack);
  // The callback may have requested the panel again. The panel then stays active.
  if (!ui || IsListed(ui)) return;
  ui->Object().SetActive(false);
  Guard([&] { CycleOrDestoryUI(ui); });
}

// --- Queue -----------------------------------------------------------------------

bool UISystemCore::HasRequest(const std::string& uniqueID) const {
  const auto isIt = [&](const Request& request) { return request && request->UIUniqueID() == uniqueID; };
  return CurrentShowingUIUniqueID == uniqueID || std::ranges::any_of(_waitShowUIQueue, isIt) ||
         std::ranges::any_of(_uiList, [&](const Ref<UIBase>& ui) { return ui && isIt(ui->UIPanelData); });
}

void UISystemCore::Internal_AddToWaitShowList(Request uiData) {
  if (!uiData || uiData->UIPrefabName.empty()) return;
  const std::string next =
      _waitShowUIQueue.empty() ? CurrentShowingUIUniqueID : _waitShowUIQueue.front()->UIUniqueID();
  if (uiData->UIUniqueID() == next) return;
  _waitShowUIQueue.push_back(std::move(uiData));
  TryShowWaitShowUI();
}

void UISystemCore::TryShowWaitShowUI() {
  if (_waitShowUIQueue.empty() || HasUIInShow()) return;
  const Request request = std::move(_waitShowUIQueue.front());
  _waitShowUIQueue.pop_front();
  ShowUI(request);
}

// --- Masks -----------------------------------------------------------------------

void UISystemCore::ShowCurrentMaskGroup(Ref<UIBase> currentUI) {
  currentUI->SetMaskGroupAlpha(/*show=*/false, /*withTween=*/false);
  currentUI->SetMaskGroupAlpha(/*show=*/true, /*withTween=*/true);
  ChangeMasksBelow(currentUI, false);
}

void UISystemCore::HideCurrentMaskGroup(Ref<UIBase> currentUI) {
  currentUI->SetMaskGroupAlpha(/*show=*/false, /*withTween=*/true);
  ChangeMasksBelow(currentUI, true);
}

void UISystemCore::ChangeMasksBelow(const Ref<UIBase>& currentUI, bool showFirst) {
  bool isFirst = true;
  for (auto panel = _uiList.rbegin(); panel != _uiList.rend(); ++panel) {
    if (!IsComing(*panel) || *panel == currentUI || !(*panel)->AutoChangeMaskAlphaWhenCovered) continue;
    (*panel)->SetMaskGroupAlpha(isFirst && showFirst, isFirst);
    isFirst = false;
  }
}

}  // namespace tansy::Osprey::UI
