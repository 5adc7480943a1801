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

/// Shows panels from requests, hides them again, and holds a queue of requests
/// that wait until the screen is free. Which panel belongs to a request, and what
/// becomes of it afterwards, the derived manager decides.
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
  /// From the top panel to the lowest.
  void HideAllUI();
  virtual void AddToWaitShowList(Request uiData) { Internal_AddToWaitShowList(std::move(uiData)); }
  /// For when the game that they tell of is another one now.
  void DropWaiting() { _waitShowUIQueue.clear(); }
  /// Shows the next waiting request when no panel is open or being shown.
  virtual void TryShowWaitShowUI();

  /// A show runs, a panel is open, or a request waits.
  bool HasUI() const { return HasUIInShow() || !_waitShowUIQueue.empty(); }
  /// Whether a request with this id waits, is being shown, or has its panel open.
  bool HasRequest(const std::string& uniqueID) const;
  bool HasUIInShow() const { return !CurrentShowingUIUniqueID.empty() || HasOpenUI(); }

  /// The newest open panel that isn't on its way out; none without one.
  Ref<UIBase> TopUI() const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(),
                                  [this](const Ref<UIBase>& ui) { return IsComing(ui); });
    return top == _uiList.rend() ? Ref<UIBase>() : *top;
  }
  /// The open panel with this template name, the newest first.
  template <class P>
  bool TryGetUI(const std::string& name, Ref<P>& ui) const {
    ui = nullptr;
    for (auto panel = _uiList.rbegin(); panel != _uiList.rend() && !ui; ++panel) ui = Match<P>(*panel, name);
    return ui.Exists();
  }
  /// All open panels whose template name is among these, the newest first.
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
  /// Whether the panel on top has this template name.
  template <class P>
  bool IsFirstUI(const std::string& name, Ref<P>& ui) const {
    const auto top = std::find_if(_uiList.rbegin(), _uiList.rend(), IsOpen);
    ui = top == _uiList.rend() ? Ref<P>() : Match<P>(*top, name);
    return ui.Exists();
  }

 protected:
  using GetPrefabAction = std::function<void(UIBase&)>;

  /// Finds or makes the panel of a request; none when there is no such panel.
  virtual Ref<UIBase> GetOrCreateUI(UIDataBase& panelData) = 0;
  /// Keeps or destroys a panel that was hidden.
  virtual void CycleOrDestoryUI(Ref<UIBase> popupUI) = 0;
  virtual void ShowCurrentMaskGroup(Ref<UIBase> currentUI);
  virtual void HideCurrentMaskGroup(Ref<UIBase> currentUI);

  /// Ignores a request for the very panel that is being shown. `getPrefabCB` gets
  /// the panel before anything else happens to it.
  void Internal_ShowUI(Request uiData, Action startCB, Action endCB, GetPrefabAction getPrefabCB);
  void Internal_HideUI(Ref<UIBase> ui, Action startCB, Action endCB);
  void Internal_AddToWaitShowList(Request uiData);
  Routine Routine_ShowUI(Request uiData, Action startCB, Action endCB, GetPrefabAction getPrefabCB);
  Routine Routine_HideUI(Ref<UIBase> ui, Action startCB, Action endCB);

  bool IsListed(const Ref<UIBase>& ui) const {
    return ui && std::find(_uiList.begin(), _uiList.end(), ui) != _uiList.end();
  }
  /// Open, and nobody hides it.
  bool IsComing(const Ref<UIBase>& ui) const { return IsListed(ui) && !ui->IsHiding; }

  /// The id of the show that began last, while one runs.
  std::string CurrentShowingUIUniqueID;
  /// In the order in which they opened; the last one is on top.
  std::vector<Ref<UIBase>> _uiList;
  /// In the frame before their first show: not open yet, but hidden like the others.
  std::vector<Ref<UIBase>> _enteringList;
  std::deque<Request> _waitShowUIQueue;

 private:
  /// Panels that a scene took along when it ended are open no more.
  static bool IsOpen(const Ref<UIBase>& ui) { return ui.Exists(); }
  bool HasOpenUI() const { return std::any_of(_uiList.begin(), _uiList.end(), IsOpen); }
  template <class P>
  static Ref<P> Match(const Ref<UIBase>& panel, const std::string& name) {
    if (name.empty() || !panel || !panel->UIPanelData || panel->UIPanelData->UIPrefabName != name) return {};
    return dynamic_cast<P*>(panel.Get());
  }
  /// From the panel that was found to the end of its show animation.
  Routine Open(Ref<UIBase> panel, Request uiData, Action startCB, GetPrefabAction getPrefabCB);
  /// The hide animation and what comes before it. A routine of its own, as Open is:
  /// an error ends it, and the panel is closed all the same.
  Routine Leave(Ref<UIBase> ui, Action startCB);
  /// What follows the hide animation.
  void Close(Ref<UIBase> ui);
  void ChangeMasksBelow(const Ref<UIBase>& currentUI, bool showFirst);
};

/// The panel system of a game: `class UISystem : public UISystemBase<UISystem>`.
template <class T>
class UISystemBase : public UISystemCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy::Osprey::UI
