#pragma once

#include "engine/core/Component.h"

namespace tansy {

class ScrollView;

/// Belongs on a scroll view inside another scroll view. When the player drags the inner view, the outer one
/// scrolls as well.
/// Unused by this game.
class DoubleScrollView : public Component {
 public:
  void OnActivate() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

 private:
  Ref<ScrollView> _outerScrollView;
};

}  // namespace tansy
