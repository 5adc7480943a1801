#pragma once

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The layers of the older interface, in the order in which a canvas draws them.
enum class UIHolderType { ChatAndCutScene, MapUI, Info, Effect };
ENUM_NAMES(UIHolderType, ChatAndCutScene, MapUI, Info, Effect)

/// The base of widgets that exist only once, although several templates contain them. Each instance registers
/// with `UIManager` when it is created. If another instance is already registered, the new one is destroyed.
class UICacheInfo : public Component {
 public:
  virtual UIHolderType HolderType() const { return UIHolderType::Info; }
  /// Whether the widget stays registered when `UIManager` removes the layers of the interface.
  virtual bool GlobalCache() const { return true; }
  virtual Ref<SceneObject> CacheSceneObject() const { return Object(); }
};

}  // namespace tansy
