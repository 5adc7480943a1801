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

/// Shows and hides panels on request, and holds a queue of requests that wait until the screen is free. The
/// derived class finds or creates the panel of a request, and decides what happens to panels after they were
/// hidden.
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
  /// Removes all waiting requests. Used after another saved game was restored, because they belong to the old
  /// one.
  void DropWaiting() { _waitShowUIQueue.clear(); }
  /// Shows the next waiting request if no panel is open or being shown.
  virtual void TryShowWaitShowUI();

  /// Returns whether a panel is open or being shown, or a request waits.
  bool HasUI() const { return HasUIInShow() || !_waitShowUIQueue.empty(); }
  /// Returns whether a request with this id waits, is being shown, or has its panel open.
  bool HasRequest(const std::string& uniqueID) const;
  bool HasUIInShow() const { return !CurrentShowingUIUniqueID.empty() || HasOpenUI(); }

  /// Returns the newest open panel that isn't being hidden, or nullptr.
  Ref<UIBase> TopUI() const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(),
                                  [this](const Ref<UIBase>& ui) { return IsComing(ui); });
    return top == _uiList.rend() ? Ref<UIBase>() : *top;
  }
  /// Finds the newest open panel with this template name.
  template <class P>
  bool TryGetUI(const std::string& name, Ref<P>& ui) const {
    ui = nullptr;
    for (auto panel = _uiList.rbegin(); panel != _uiList.rend() && !ui; ++panel) ui = Match<P>(*panel, name);
    return ui.Exists();
  }
  /// Finds all open panels that have one of these template names, newest first.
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
  /// Returns whether the top panel has this template name. If so, `ui` is that panel.
  template <class P>
  bool IsFirstUI(const std::string& name, Ref<P>& ui) const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(), IsOpen);
    ui = top == _uiList.rend() ? Ref<P>() : Match<P>(*top, name);
    return ui.Exists();
  }

 protected:
  using GetPrefabAction = std::function<void(UIBase&)>;

  /// Finds or creates the panel of a request. Returns nullptr if there is no such panel.
  virtual Ref<UIBase> GetOrCreateUI(UIDataBase& panelData) = 0;
  /// Keeps or destroys a panel that was hidden.
  virtual void CycleOrDestoryUI(Ref<UIBase> popupUI) = 0;
  virtual void ShowCurrentMaskGroup(Ref<UIBase> currentUI);
  virtual void HideCurrentMaskGroup(Ref<UIBase> currentUI);

  /// Ignores a request with the id of the one that is being shown. `getPrefabCB` gets the panel before
  /// anything else happens to it.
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

  /// The id of the request that is being shown, or of the last one if there are several. Empty if there is
  /// none.
  std::string CurrentShowingUIUniqueID;
  /// The open panels in the order in which they were opened; the last one is on top.
  std::vector<Ref<UIBase>> _uiList;
  /// Panels in the frame before they are first shown. They don't count as open yet, but can be hidden.
  std::vector<Ref<UIBase>> _enteringList;
  std::deque<Request> _waitShowUIQueue;

 private:
  /// Returns false if the panel was destroyed together with its scene.
  static bool IsOpen(const Ref<UIBase>& ui) { return ui.Exists(); }
  bool HasOpenUI() const { return std::any_of(_uiList.begin(), _uiList.end(), IsOpen); }
  template <class P>
  static Ref<P> Match(const Ref<UIBase>& panel, const std::string& name) {
    if (name.empty() || !panel || !panel->UIPanelData || panel->UIPanelData->UIPrefabName != name) return {};
    return dynamic_cast<P*>(panel.Get());
  }
  /// Shows the panel that was found or created, until its show animation has ended.
  Routine Open(Ref<UIBase> panel, Request uiData, Action startCB, GetPrefabAction getPrefabCB);
  /// Runs the hide animation and everything before it. This is a routine of its own, like `Open`, so that an
  /// error ends only this part and the panel is still closed.
  Routine Leave(Ref<UIBase> ui, Action startCB);
  /// Removes the panel from the open ones, after its hide animation.
  void Close(Ref<UIBase> ui);
  void ChangeMasksBelow(const Ref<UIBase>& currentUI, bool showFirst);
};

/// The base of a game's panel system: `class UISystem : public UISystemBase<UISystem>`.
template <class T>
class UISystemBase : public UISystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::UI
