#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/core/Camera.h"
#include "toolkit/ui_animation/UI_Base.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {
class UIPanelBase;
}

namespace tansy::OspreyCore {

/// Notifies views that they have to refresh. A view registers a handler for a named group, together with its
/// own object. `InvokeRefreshEvent` calls the handlers of a group with `parameter`, except those whose own
/// object is deactivated. If only a parent of the object is inactive, the handler is still called. The class
/// can also keep a list of the open windows.
class UI_Manager : public SceneSingleton<UI_Manager> {
 public:
  /// The handlers of one owner, in the order in which they were registered.
  using UIElementRefreshEvent = Multicast<const std::string&>;
  using Handler = UIElementRefreshEvent::Handler;

  /// Registers a handler for a group. A handler that is registered twice is called twice.
  void RegisterRefreshEvent(Ref<SceneObject> owner, Handler handler, const std::string& group);
  void RegisterRefreshEvent(Ref<UI_Base> owner, Handler handler, const std::string& group) {
    RegisterRefreshEvent(Ref<SceneObject>(owner->Object()), std::move(handler), group);
  }
  /// Removes all handlers that were registered for the owner, in all groups.
  void UnRegisterRefreshEvent(Ref<SceneObject> owner);
  void UnRegisterRefreshEvent(Ref<UI_Base> owner) {
    UnRegisterRefreshEvent(Ref<SceneObject>(owner->Object()));
  }
  void UnRegisterRefreshEvent(const std::string& group);
  void InvokeRefreshEvent(const std::string& parameter, const std::string& group);

  // --- Registers and open windows ---------------------------------------------------
  enum class UIAddType { eNone, eMonopolize, eSuperposition };

  /// Unused by this game.
  void InitWhenEngineInitialize();
  const std::vector<std::string>& GetRegisterLayerNames() const { return uiLayerNameList_; }
  /// Returns the object of the window or, if T is a component type, that component of the object. Returns
  /// null if the window is not open on this layer of the interface.
  template <class T = SceneObject>
  Ref<T> GetWindow(const std::string& windowName, const std::string& layerName) const {
    const Ref<SceneObject> window = FindWindow(windowName, layerName);
    if constexpr (std::is_same_v<T, SceneObject>)
      return window;
    else
      return window ? window->Get<T>() : Ref<T>();
  }
  /// Does nothing, because the game's panel manager opens the windows.
  template <class T>
  void CreateAndAddWindowByName(const std::string& /*windowName*/, const std::string& /*layerName*/,
                                UIAddType /*addType*/, const std::string& /*cameraName*/,
                                const std::function<void(UIPanelBase&)>& /*action*/) {}

  // Functions that remove a window from the list of open windows, or make it play its enter or exit
  // animation. With `releaseObj`, the removed window is also destroyed, after `delayTime` seconds. They
  // return false if there is no such window.
  bool RemoveWindowByName(const std::string& windowName, bool releaseObj, float delayTime);
  bool RemoveWindowByName(const std::string& layerName, const std::string& windowName, bool releaseObj);
  bool RemoveWindowByObj(Ref<SceneObject> obj, bool releaseObj);
  bool NotifyWindowRunEnterOrOutAction(const std::string& windowName, bool enterActionRun);
  bool NotifyWindowRunEnterOrOutAction(const std::string& layerName, const std::string& windowName,
                                       bool enterActionRun);
  void clearDataWhenSceneChanged() { uiFindWindowsDic_.Clear(); }

  using Windows = std::vector<Ref<SceneObject>>;
  /// The open windows of each layer, from bottom to top. The code that opens a window must add it here.
  /// Unused by this game.
  OrderedMap<std::string, Windows> uiFindWindowsDic_;

  // Data for creating windows from the tables in `UI_Registers.h`. Unused by this game.
  static inline int orderInLayer = 1;
  std::unordered_map<std::string, Ref<SceneObject>> uiLayerNameNodeDic_;
  std::unordered_map<std::string, Ref<Camera>> cameraRegisterDic_;
  Ref<SceneObject> uiRootNode_;
  std::string uiRootNodeName_;
  bool firstLoad_ = true;

 private:
  struct Owner {
    Ref<SceneObject> object;
    UIElementRefreshEvent handlers;
  };
  Ref<SceneObject> FindWindow(const std::string& windowName, const std::string& layerName) const;
  template <class Test>
  bool Remove(const std::string* layerName, const Test& test, bool releaseObj, float delayTime);
  bool Notify(const std::string* layerName, const std::string& windowName, bool enterActionRun);

  /// The owners of the handlers in each group, in the order in which they were registered.
  std::unordered_map<std::string, std::vector<Owner>> uiElementRefreshEventRegisterDic;

  std::unordered_map<std::string, int> uiLayerNameIndexDic_;
  std::vector<std::string> uiLayerNameList_;
  /// The names of the windows on each layer of each scene. The first key is the path of the scene, the second
  /// one is the name of the layer.
  std::unordered_map<std::string, OrderedMap<std::string, std::vector<std::string>>> uiSceneLayerWindowDic_;
};

}  // namespace tansy::OspreyCore
