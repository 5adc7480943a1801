#pragma once

#include "engine/ui/Canvas.h"

namespace tansy::Osprey::UI2 {

/// What can be hidden without being switched off: a layer or a view.
class AUIHideable : public Component {
 public:
  bool IsVisible() const { return isVisible; }
  /// Added when the object lacks one.
  tansy::CanvasGroup& CanvasGroup();
  /// Whether this changed anything.
  virtual bool SetViewVisibility(bool state);

  HAS_MEMBERS(AUIHideable)

 protected:
  bool blocksRaycasts = true;
  bool isVisible = true;

 private:
  Ref<tansy::CanvasGroup> cachedCanvasGroup;
};

}  // namespace tansy::Osprey::UI2
