#pragma once

#include <array>
#include <typeindex>

#include "base/OrderedMap.h"
#include "game/widgets/legacy/UICacheInfo.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

class Canvas;

/// Holds the widgets that derive from `UICacheInfo`, each of which exists only once. Can arrange these
/// widgets in layers of a canvas. Created when it is first used. Panels are managed by `UISystem` instead.
class UIManager : public SceneSingleton<UIManager> {
 public:
  static constexpr std::array createOrderHolders{UIHolderType::ChatAndCutScene, UIHolderType::MapUI};
  /// The layers in the order in which they are drawn. The last layer is on top.
  static constexpr std::array showOrderHolders{UIHolderType::ChatAndCutScene, UIHolderType::MapUI};
  /// Whether each layer gets its own canvas, so that its drawing order doesn't depend on its position in the
  /// hierarchy.
  static inline RunState<bool> isOpenUISortingOrderGroup;

  // `backBlockTime` and `isNotDoUpdate` are only stored here, so that different parts of a game can share
  // them. Unused by this game.
  float backBlockTime = 0;
  bool isNotDoUpdate = false;

  /// Registers a widget. If a widget of this type is already registered, destroys the object of the new one
  /// and returns false.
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
  /// Returns the widget of this type; null if there is none, or if the manager no longer exists.
  template <class T>
  static Ref<T> Find() {
    const Ref<UIManager> manager = Instance();
    return manager ? manager->GetCacheSceneObject<T>() : Ref<T>();
  }
  /// Unregisters the widget of this type and destroys its object. Unused by this game.
  template <class T>
  void RemoveCacheSceneObject() {
    Remove(typeid(T));
  }

  /// Creates the layers in the canvas named "UI". Unused by this game.
  void CreateUIHierarchy();
  void SetCanvas(Ref<Canvas> canvas);
  /// Creates a layer that fills the canvas. The lowest layer takes over the existing children of the canvas.
  Ref<SceneObject> CreateHolder(UIHolderType type, Ref<Canvas> canvas);
  void AddUISortingOrderGroup(Ref<Node> node);
  void AddToHolder(Ref<UICacheInfo> widget);
  /// Moves the node to a layer. If `worldStay` is true, it looks the same as before, even if the layer has
  /// another position or scale. If the layer doesn't exist, does nothing.
  void AddToHolder(UIHolderType type, Ref<Node> node, bool worldStay);
  Ref<Rect> GetHolderByType(UIHolderType type) const;
  /// Removes the layers and unregisters their widgets. Widgets whose `GlobalCache` returns true stay
  /// registered, and become children of this object. Unused by this game.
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
