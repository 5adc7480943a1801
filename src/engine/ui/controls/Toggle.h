#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class Toggle;

/// Keeps at most one of its toggles on. If one is already on, a toggle that joins the group is switched off.
class ToggleGroup final : public Component {
 public:
  /// Returns the toggle that is on, or null if all are off.
  Ref<Toggle> FirstOn() const;
  /// Whether the player can switch off the toggle that is on.
  bool MayBeEmpty() const { return mayBeEmpty_; }
  void SetMayBeEmpty(bool on) { mayBeEmpty_ = on; }

  HAS_MEMBERS(ToggleGroup)

 private:
  friend class Toggle;
  bool mayBeEmpty_ = false;
  std::vector<Ref<Toggle>> toggles_;
};

/// A switch, such as a check box or a tab. It can stand alone or belong to a group.
class Toggle final : public Pressable {
 public:
  /// Raised when the value changes, by a tap or by code.
  Multicast<bool> Changed;

  bool IsOn() const { return isOn_; }
  /// Switches the toggle on or off. If it is switched on, the others of its group are switched off first.
  void SetOn(bool on);
  void SetGroup(Ref<ToggleGroup> group);
  /// Sets the object that is shown only while the toggle is on, such as the tick.
  void SetMark(Ref<SceneObject> mark);

  void OnCreate() override;
  void OnTap(PointerEvent& event) override;
  void OnDispose() override;

  HAS_MEMBERS(Toggle)

 private:
  void JoinGroup();
  void Show();

  bool isOn_ = false;
  Ref<ToggleGroup> group_;
  Ref<SceneObject> mark_;
};

}  // namespace tansy
