#pragma once

#include "engine/core/Component.h"
#include "engine/core/ReferenceFields.h"
#include "engine/graphics/Affine.h"
#include "engine/ui/controls/Spring.h"

namespace tansy {

/// What a player can use: base of the controls and of the board's views. While it
/// is not interactable no component of its object hears of touches, and nobody
/// above it either.
class Selectable : public Component {
 public:
  /// A switch of its own beside Enabled.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool on) { interactable_ = on; }

  HAS_MEMBERS(Selectable)

 private:
  bool interactable_ = true;
};

/// A control that gives way a little under the finger. Only its picture does:
/// the object keeps its scale, and its edge stays where the finger met it.
class Pressable : public Selectable {
 public:
  void SetShowsPress(bool on) { showsPress_ = on; }

  /// False while it stands as its node says.
  bool IsYielding() const { return depth_.value != 0; }
  /// How the whole branch is drawn meanwhile, in this node's units.
  Affine Look() const;

  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent& event) override;
  void OnDeactivate() override;

  HAS_MEMBERS(Pressable)

 private:
  Routine Yield();

  bool showsPress_ = true;
  bool pressed_ = false;
  /// 0 at rest, 1 pressed down.
  Spring depth_{40, 0.6f};
  RoutineHandle yielding_;
};

}  // namespace tansy
