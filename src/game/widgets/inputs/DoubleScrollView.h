#pragma once

#include "engine/core/Component.h"

namespace tansy {

class ScrollView;

/// Passes the drags on its object to the scroll view around the object as well, so that both scroll.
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
