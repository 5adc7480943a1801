#pragma once

#include "engine/ui/Canvas.h"

namespace tansy::Osprey::UI2 {

/// Base class of layers and views, which can be hidden without being deactivated. A layer is a canvas that
/// shows views, such as panels. Unused by this game.
class AUIHideable : public Component {
 public:
  bool IsVisible() const { return isVisible; }
  /// Returns the object's canvas group. If there is none, adds one.
  tansy::CanvasGroup& CanvasGroup();
  /// Shows or hides the layer or view. Returns false if it already was in that state.
  virtual bool SetViewVisibility(bool state);

  HAS_MEMBERS(AUIHideable)

 protected:
  bool blocksRaycasts = true;
  bool isVisible = true;

 private:
  Ref<tansy::CanvasGroup> cachedCanvasGroup;
};

}  // namespace tansy::Osprey::UI2
