#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy::Osprey::UI {

/// Shows and hides panels on request, and has a queue of requests that wait until no panel is open. The
/// derived class finds or creates the panel for a request, and decides whether a hidden panel is reused or
/// destroyed.
class UISystemCore {
 public:
  using Request = std::shared_ptr<UIDataBase>;
  using Action = std::function<void()>;
  virtual ~UISystemCore() = default;

  bool HasInit = false;
  virtual void InitSystem() { HasInit = true; }

  virtual void ShowUI(Request uiData, Action startCB = nullptr, Action endCB = nullptr) {
    Internal_ShowUI(std::move(uiData), std::move(startCB), std::move(endCB), nullptr);
  }
  virtual void HideUI(const std::string& name, Action startCB = nullptr, Action endCB = nullptr);
  virtual void HideUI(Ref<UIBase> ui, Action startCB = nullptr, Action endCB = nullptr) {
    Internal_HideUI(ui, std::move(startCB), std::move(endCB));
  }
  /// Hides all panels, beginning with the top one.
  void HideAllUI();
  virtual void AddToWaitShowList(Request uiData) { Internal_AddToWaitShowList(std::move(uiData)); }
  /// Removes all waiting requests. Called after another saved game was restored, because the requests belong
  /// to the previous saved game.
  void DropWaiting() { _waitShowUIQueue.clear(); }
  /// Shows the next waiting request if no panel is open or being shown.
  virtual void TryShowWaitShowUI();

  /// Returns whether a panel is open or being shown, or a request is waiting.
  bool HasUI() const { return HasUIInShow() || !_waitShowUIQueue.empty(); }
  /// Returns whether a request with this id is waiting or being shown, or its panel is open.
  bool HasRequest(const std::string& uniqueID) const;
  bool HasUIInShow() const { return !CurrentShowingUIUniqueID.empty() || HasOpenUI(); }

  /// Returns the open panel on top, ignoring panels that are being hidden. Returns nullptr if there is none.
  Ref<UIBase> TopUI() const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(),
                                  [this](const Ref<UIBase>& ui) { return IsComing(ui); });
    return top == _uiList.rend() ? Ref<UIBase>() : *top;
  }
  /// Finds the topmost open panel that was created from the template with this name.
  template <class P>
  bool TryGetUI(const std::string& name, Ref<P>& ui) const {
    ui = nullptr;
    for (auto panel = _uiList.rbegin(); panel != _uiList.rend() && !ui; ++panel) ui = Match<P>(*panel, name);
    return ui.Exists();
  }
  /// Finds all open panels with one of these template names, the topmost first.
  template <class P>
  bool TryGetUIList(const std::vector<std::string>& names, std::vector<Ref<P>>& uiList) const {
    uiList.clear();
    for (auto panel = _uiList.rbegin(); panel != _uiList.rend(); ++panel)
      for (const std::string& name : names)
        if (const Ref<P> ui = Match<P>(*panel, name)) {
          uiList.push_back(ui);
          break;
        }
    return !uiList.empty();
  }
  /// Returns whether the topmost panel has this template name, and sets `ui` to that panel, otherwise to
  /// nullptr.
  template <class P>
  bool IsFirstUI(const std::string& name, Ref<P>& ui) const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(), IsOpen);
    ui = top == _uiList.rend() ? Ref<P>() : Match<P>(*top, name);
    return ui.Exists();
  }

 protected:
  using GetPrefabAction = std::function<void(UIBase&)>;

  /// Finds the panel for a request, or creates it from its template. Returns nullptr if the panel can't be
  /// created.
  virtual Ref<UIBase> GetOrCreateUI(UIDataBase& panelData) = 0;
  /// Called after a panel was hidden. Decides whether to reuse the panel later or to destroy it.
  virtual void CycleOrDestoryUI(Ref<UIBase> popupUI) = 0;
  virtual void ShowCurrentMaskGroup(Ref<UIBase> currentUI);
  virtual void HideCurrentMaskGroup(Ref<UIBase> currentUI);

  /// Shows the panel for a request. Ignores the request if one with the same id is being shown. Calls
  /// `getPrefabCB` with the panel before all other callbacks.
  void Internal_ShowUI(Request uiData, Action startCB, Action endCB, GetPrefabAction getPrefabCB);
  void Internal_HideUI(Ref<UIBase> ui, Action startCB, Action endCB);
  void Internal_AddToWaitShowList(Request uiData);
  Routine Routine_ShowUI(Request uiData, Action startCB, Action endCB, GetPrefabAction getPrefabCB);
  Routine Routine_HideUI(Ref<UIBase> ui, Action startCB, Action endCB);

  bool IsListed(const Ref<UIBase>& ui) const {
    return ui && std::find(_uiList.begin(), _uiList.end(), ui) != _uiList.end();
  }
  /// Returns whether the panel is open and not being hidden.
  bool IsComing(const Ref<UIBase>& ui) const { return IsListed(ui) && !ui->IsHiding; }

  /// The id of the newest request while its panel is still appearing; otherwise empty. If several panels
  /// appear at once, it becomes empty as soon as the first of them has appeared.
  std::string CurrentShowingUIUniqueID;
  /// The open panels in the order in which they were opened; the last one is on top.
  std::vector<Ref<UIBase>> _uiList;
  /// Panels that will be shown in the next frame for the first time. They don't count as open yet, but can be
  /// hidden.
  std::vector<Ref<UIBase>> _enteringList;
  std::deque<Request> _waitShowUIQueue;

 private:
  /// Returns whether the panel still exists. It may have been destroyed together with its scene.
  static bool IsOpen(const Ref<UIBase>& ui) { return ui.Exists(); }
  bool HasOpenUI() const { return std::any_of(_uiList.begin(), _uiList.end(), IsOpen); }
  template <class P>
  static Ref<P> Match(const Ref<UIBase>& panel, const std::string& name) {
    if (name.empty() || !panel || !panel->UIPanelData || panel->UIPanelData->UIPrefabName != name) return {};
    return dynamic_cast<P*>(panel.Get());
  }
  /// Shows a panel. Ends after the panel's show animation.
  Routine Open(Ref<UIBase> panel, Request uiData, Action startCB, GetPrefabAction getPrefabCB);
  /// Calls the callbacks for the start of hiding, and then plays the hide animation. This is a separate
  /// routine, so that the panel is closed even if an error occurs here.
  Routine PlayHideAnimation(Ref<UIBase> ui, Action startCB);
  /// Removes a panel from the list of open panels. Called after its hide animation.
  void Close(Ref<UIBase> ui);
  /// Hides the masks of all other open panels. If `showFirst` is true, the topmost of them shows its mask
  /// instead.
  void ChangeMasksBelow(const Ref<UIBase>& currentUI, bool showFirst);
};

/// Base class of a game's panel system: `class UISystem : public UISystemBase<UISystem>`.
template <class T>
class UISystemBase : public UISystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::UI
