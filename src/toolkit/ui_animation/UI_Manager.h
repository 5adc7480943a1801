#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/ui_animation/UI_Base.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::OspreyCore {

/// Tells views to redraw: a view registers a handler for a named group under its
/// own object, and whoever raises the group reaches the handlers of every owner
/// whose object is active itself. A view that is hidden at that moment misses it.
/// Also knows which windows are open on which layer.
class UI_Manager : public SceneSingleton<UI_Manager> {
 public:
  using Handler = std::function<void(const std::string& parameter)>;

  /// A handler registered twice runs twice.
  void RegisterRefreshEvent(Ref<SceneObject> owner, Handler handler, const std::string& group);
  void RegisterRefreshEvent(Ref<UI_Base> owner, Handler handler, const std::string& group) { RegisterRefreshEvent(Ref<SceneObject>(owner->Object()), std::move(handler), group); }
  /// The owner leaves every group.
  void UnRegisterRefreshEvent(Ref<SceneObject> owner);
  void UnRegisterRefreshEvent(Ref<UI_Base> owner) { UnRegisterRefreshEvent(Ref<SceneObject>(owner->Object())); }
  void UnRegisterRefreshEvent(const std::string& group);
  void InvokeRefreshEvent(const std::string& parameter, const std::string& group);

  // --- Registers and open windows ---------------------------------------------------
  enum class UIAddType { eNone, eMonopolize, eSuperposition };

  void InitWhenEngineInitialize();
  const std::vector<std::string>& GetRegisterLayerNames() const { return uiLayerNameList_; }
  Ref<SceneObject> GetWindow(const std::string& windowName, const std::string& layerName) const;
  template <class T>
  Ref<T> GetWindow(const std::string& windowName, const std::string& layerName) const {
    const Ref<SceneObject> window = GetWindow(windowName, layerName);
    return window ? window->Get<T>() : Ref<T>();
  }
  /// Each is false when no such window is open.
  bool RemoveWindowByName(const std::string& windowName, bool releaseObj, float delayTime);
  bool RemoveWindowByName(const std::string& layerName, const std::string& windowName, bool releaseObj);
  bool RemoveWindowByObj(Ref<SceneObject> obj, bool releaseObj);
  bool NotifyWindowRunEnterOrOutAction(const std::string& windowName, bool enterActionRun);
  bool NotifyWindowRunEnterOrOutAction(const std::string& layerName, const std::string& windowName, bool enterActionRun);
  void clearDataWhenSceneChanged() { uiFindWindowsDic_.Clear(); }

 private:
  struct Owner {
    Ref<SceneObject> object;
    std::vector<Handler> handlers;
  };
  using Windows = std::vector<Ref<SceneObject>>;
  template <class Test>
  bool Remove(const std::string* layerName, const Test& test, bool releaseObj, float delayTime);
  bool Notify(const std::string* layerName, const std::string& windowName, bool enterActionRun);

  std::unordered_map<std::string, std::vector<Owner>> uiElementRefreshEventRegisterDic;

  std::unordered_map<std::string, int> uiLayerNameIndexDic_;
  std::vector<std::string> uiLayerNameList_;
  /// Scene, then layer, then the windows in order.
  std::unordered_map<std::string, OrderedMap<std::string, std::vector<std::string>>> uiSceneLayerWindowDic_;
  OrderedMap<std::string, Windows> uiFindWindowsDic_;
};

}  // namespace tansy::OspreyCore
