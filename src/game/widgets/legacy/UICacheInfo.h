#pragma once

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The layers of the older interface, from back to front within a canvas.
enum class UIHolderType { ChatAndCutScene, MapUI, Info, Effect };
ENUM_NAMES(UIHolderType, ChatAndCutScene, MapUI, Info, Effect)

/// The base of widgets that several templates contain, although the game only needs one instance. Each
/// instance registers with `UIManager` when it is created.
class UICacheInfo : public Component {
 public:
  virtual UIHolderType HolderType() const { return UIHolderType::Info; }
  /// Whether the widget stays registered when the layers are removed.
  virtual bool GlobalCache() const { return true; }
  virtual Ref<SceneObject> CacheSceneObject() const { return Object(); }
};

}  // namespace tansy
