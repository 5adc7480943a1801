#pragma once

#include "engine/core/Component.h"

namespace tansy {

class ScrollView;

/// Passes each drag to one of two scroll views, an inner and an outer one that scroll in different
/// directions. Belongs on the object of the inner view. Unused by this game.
class UI_NestedScrollRect : public Component {
 public:
  Ref<ScrollView> thisScrollRect;
  /// The outer view. By default the nearest one among the parents.
  Ref<ScrollView> anotherScrollRect;
  /// Whether the inner view scrolls vertically and the outer one horizontally.
  bool thisIsUpAndDown = true;

  void OnCreate() override;
  void OnDragBegin(PointerEvent& event) override;
  /// Passes a movement of the finger to one of the scroll views. The view is chosen again for each movement,
  /// so a single drag can scroll both views, one after the other.
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  HAS_MEMBERS(UI_NestedScrollRect)

 private:
  /// Enables only the view that scrolls in the direction of the movement.
  void Choose(const PointerEvent& event);
  void EnableBoth();
};

}  // namespace tansy
