#pragma once

#include "engine/core/Component.h"

namespace tansy {

class ScrollView;

/// Stands beside a scroll view that lies inside another one which scrolls the other way, and
/// gives each drag to the one that it is meant for. No template of this game has one.
class UI_NestedScrollRect : public Component {
 public:
  Ref<ScrollView> thisScrollRect;
  /// The next one above, unless the template names another.
  Ref<ScrollView> anotherScrollRect;
  /// Whether the inner view scrolls up and down, and the outer one sideways.
  bool thisIsUpAndDown = true;

  void OnCreate() override;
  void OnDragBegin(PointerEvent& event) override;
  /// Decides anew each time, so that one drag can move both, one after the other.
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  HAS_MEMBERS(UI_NestedScrollRect)

 private:
  /// Leaves on only the view that the movement is meant for.
  void Choose(const PointerEvent& event);
  void EnableBoth();
};

}  // namespace tansy
