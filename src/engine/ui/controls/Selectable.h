#pragma once

#include "engine/core/Component.h"
#include "engine/core/ReferenceFields.h"
#include "engine/graphics/Affine.h"
#include "engine/ui/controls/Spring.h"

namespace tansy {

/// Base of buttons, toggles, text inputs and the items on the board. If a button is not interactable, a tap
/// on it does nothing, and doesn't reach the button's parents either. A drag still scrolls the list that
/// contains the button.
class Selectable : public Component {
 public:
  /// Whether the player can use the object. Independent of `Enabled`.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool on) { interactable_ = on; }

  HAS_MEMBERS(Selectable)

 private:
  bool interactable_ = true;
};

/// A control that is drawn a little smaller while it is pressed. The object
/// itself keeps its scale, so that a touch near its edge still hits it.
class Pressable : public Selectable {
 public:
  void SetShowsPress(bool on) { showsPress_ = on; }

  /// Whether the control is currently drawn at another size than its own.
  bool IsYielding() const { return depth_.value != 0; }
  /// Returns the transform that draws the control and all objects below it smaller while the control is
  /// pressed. It applies in the local coordinates of the control's object.
  Affine PressTransform() const;

  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent& event) override;
  void OnDeactivate() override;

  HAS_MEMBERS(Pressable)

 private:
  Routine AnimatePress();

  bool showsPress_ = true;
  bool pressed_ = false;
  /// How far the control is pressed down: 0 at rest, 1 fully pressed.
  Spring depth_{40, 0.6f};
  RoutineHandle pressRoutine_;
};

}  // namespace tansy
