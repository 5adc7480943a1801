#pragma once

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The layers of the older interface, from back to front within a canvas.
enum class UIHolderType { ChatAndCutScene, MapUI, Info, Effect };
ENUM_NAMES(UIHolderType, ChatAndCutScene, MapUI, Info, Effect)

/// Base of widgets that stand in several templates while the game wants one of them: each
/// offers itself to the `UIManager` when it is created.
class UICacheInfo : public Component {
 public:
  virtual UIHolderType HolderType() const { return UIHolderType::Info; }
  /// Whether it stays known when the layers are taken down.
  virtual bool GlobalCache() const { return true; }
  virtual Ref<SceneObject> CacheSceneObject() const { return Object(); }
};

}  // namespace tansy
