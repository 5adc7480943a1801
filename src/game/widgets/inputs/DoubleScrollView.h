#pragma once

#include "engine/core/Component.h"

namespace tansy {

class ScrollView;

/// Passes the drags of its object on to the scroll view that this lies in, so that both move. No
/// template of this game has one.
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
