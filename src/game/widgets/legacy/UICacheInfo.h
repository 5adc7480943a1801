#pragma once

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The layers of a canvas in which `UIManager` can arrange its widgets, in the order in which they are drawn.
/// `UIManager` only creates `ChatAndCutScene` and `MapUI`, so it doesn't arrange widgets of the other layers.
enum class UIHolderType { ChatAndCutScene, MapUI, Info, Effect };
ENUM_NAMES(UIHolderType, ChatAndCutScene, MapUI, Info, Effect)

/// The base of widgets that exist only once, although several templates contain them. The `OnCreate` of a
/// subclass must call `UIManager::AddCacheSceneObject`, which destroys the new instance if there is already
/// another one.
class UICacheInfo : public Component {
 public:
  virtual UIHolderType HolderType() const { return UIHolderType::Info; }
  /// Whether the widget stays registered when `UIManager::ResetUIHierarchy` removes the layers that hold the
  /// widgets.
  virtual bool GlobalCache() const { return true; }
  virtual Ref<SceneObject> CacheSceneObject() const { return Object(); }
};

}  // namespace tansy
