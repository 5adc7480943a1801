#pragma once

#include <array>
#include <typeindex>

#include "base/OrderedMap.h"
#include "game/widgets/legacy/UICacheInfo.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

class Canvas;

/// Knows the one widget of each shared kind of the older interface, such as its top bar, and
/// can sort them into layers of a canvas. Panels are the business of `UISystem`. Made when
/// first asked for.
class UIManager : public SceneSingleton<UIManager> {
 public:
  static constexpr std::array createOrderHolders{UIHolderType::ChatAndCutScene, UIHolderType::MapUI};
  /// Later ones lie on top.
  static constexpr std::array showOrderHolders{UIHolderType::ChatAndCutScene, UIHolderType::MapUI};
  /// Whether layers are drawn in an order of their own, apart from the hierarchy.
  static inline RunState<bool> isOpenUISortingOrderGroup;

  /// Notes for callers among each other; the manager heeds neither.
  float backBlockTime = 0;
  bool isNotDoUpdate = false;

  /// False when there is one of this kind already: the newcomer's object is then destroyed.
  template <class T>
  bool AddCacheSceneObject(Ref<T> widget) {
    return Add(typeid(T), widget);
  }
  template <class T>
  Ref<T> GetCacheSceneObject() const {
    const Ref<UICacheInfo> widget = GetCacheSceneObject(typeid(T));
    return widget ? Ref<T>(static_cast<T&>(*widget)) : Ref<T>();
  }
  Ref<UICacheInfo> GetCacheSceneObject(std::type_index type) const;
  /// The same for callers that may outlive the manager.
  template <class T>
  static Ref<T> Find() {
    const Ref<UIManager> manager = Instance();
    return manager ? manager->GetCacheSceneObject<T>() : Ref<T>();
  }
  /// Destroys its object too.
  template <class T>
  void RemoveCacheSceneObject() {
    Remove(typeid(T));
  }

  /// Builds the layers in the canvas named "UI".
  void CreateUIHierarchy();
  void SetCanvas(Ref<Canvas> canvas);
  /// A layer that fills the canvas. The lowest one takes in what the canvas held before.
  Ref<SceneObject> CreateHolder(UIHolderType type, Ref<Canvas> canvas);
  void AddUISortingOrderGroup(Ref<Node> node);
  void AddToHolder(Ref<UICacheInfo> widget);
  /// Without such a layer the node stays where it is.
  void AddToHolder(UIHolderType type, Ref<Node> node, bool worldStay);
  Ref<Rect> GetHolderByType(UIHolderType type) const;
  /// Forgets the layers, and all widgets but the global ones, which it takes to itself.
  void ResetUIHierarchy();

  void CreateUILoadingOverlay(Ref<Node> /*root*/) {}
  void ShowUILoadingOverlay() {}
  void HideUILoadingOverlay() {}

 private:
  bool Add(std::type_index type, Ref<UICacheInfo> widget);
  void Remove(std::type_index type);

  OrderedMap<UIHolderType, Ref<Rect>> _holders;
  OrderedMap<std::type_index, Ref<UICacheInfo>> _cacheObjects;
};

}  // namespace tansy
