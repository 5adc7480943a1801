#pragma once

#include "engine/ui/Canvas.h"

namespace tansy::Osprey::UI2 {

/// A layer or view that can be hidden without being deactivated. Unused by this game.
class AUIHideable : public Component {
 public:
  bool IsVisible() const { return isVisible; }
  /// Returns the object's canvas group, which is added if there is none.
  tansy::CanvasGroup& CanvasGroup();
  /// Returns whether the visibility has changed.
  virtual bool SetViewVisibility(bool state);

  HAS_MEMBERS(AUIHideable)

 protected:
  bool blocksRaycasts = true;
  bool isVisible = true;

 private:
  Ref<tansy::CanvasGroup> cachedCanvasGroup;
};

}  // namespace tansy::Osprey::UI2
