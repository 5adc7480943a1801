#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class Toggle;

/// Keeps at most one of its toggles on. Whoever is on already stays so when another
/// one that is on joins.
class ToggleGroup final : public Component {
 public:
  /// None while all are off.
  Ref<Toggle> FirstOn() const;
  /// Whether the player may switch off the one that is on.
  bool MayBeEmpty() const { return mayBeEmpty_; }
  void SetMayBeEmpty(bool on) { mayBeEmpty_ = on; }

  HAS_MEMBERS(ToggleGroup)

 private:
  friend class Toggle;
  bool mayBeEmpty_ = false;
  std::vector<Ref<Toggle>> toggles_;
};

/// A switch: a check box, a tab. Alone or one of a group.
class Toggle final : public Pressable {
 public:
  /// Raised by taps and by code alike, when the value changes.
  Multicast<bool> Changed;

  bool IsOn() const { return isOn_; }
  /// Switching on turns the others of the group off first.
  void SetOn(bool on);
  void SetGroup(Ref<ToggleGroup> group);
  /// The object that shows while the toggle is on, such as the tick.
  void SetMark(Ref<SceneObject> mark);

  void OnCreate() override;
  void OnTap(PointerEvent& event) override;
  void OnDispose() override;

  HAS_MEMBERS(Toggle)

 private:
  void Join();
  void Show();

  bool isOn_ = false;
  Ref<ToggleGroup> group_;
  Ref<SceneObject> mark_;
};

}  // namespace tansy
