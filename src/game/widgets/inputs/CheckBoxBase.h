#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy::OspreyCore {

class CheckBoxBase;

/// A group of check boxes. When a box is switched on, the others are usually switched off. Boxes leave their
/// group while they are inactive.
class CheckBoxGroupBase : public Component {
 public:
  bool allowSwitchOff() const { return m_AllowSwitchOff; }
  void SetAllowSwitchOff(bool on) { m_AllowSwitchOff = on; }

  void RegisterToggle(Ref<CheckBoxBase> cb);
  void UnregisterToggle(const Ref<CheckBoxBase>& cb);
  /// Called when `cb` was switched on. Switches all other boxes off.
  void NotifyToggleOn(const Ref<CheckBoxBase>& cb);
  bool AnyTogglesOn() const { return !ActiveToggles().empty(); }
  /// Returns the boxes that are on, in the order in which they were added to the group.
  std::vector<Ref<CheckBoxBase>> ActiveToggles() const;
  /// Switches all boxes off, even if the group doesn't allow this. Unused by this game.
  void SetAllTogglesOff();

  HAS_MEMBERS(CheckBoxGroupBase)

 protected:
  bool IsMember(const Ref<CheckBoxBase>& cb) const;
  /// Called when a box was switched on, before the others are switched off. If the box doesn't belong to the
  /// group, a subclass either adds it or throws an exception.
  virtual void EnsureMember(const Ref<CheckBoxBase>& cb) = 0;

 private:
  bool m_AllowSwitchOff = false;
  std::vector<Ref<CheckBoxBase>> m_CheckBoxes;
};

/// The base of `CheckBox` and `UI_CheckBox`. They differ in the rules of their groups, and in how they show
/// whether they are on.
class CheckBoxBase : public Selectable {
 public:
  /// Called with the new state of the box.
  using CheckedEvent = Multicast<bool>;
  CheckedEvent onValueChanged;

  /// Switches the box on or off. Does nothing if it already has this state, unless `checkValueChange` is
  /// false.
  void Set(bool value, bool sendCallback = true, bool checkValueChange = true);
  Ref<CheckBoxGroupBase> group() const { return m_Group; }
  void SetGroup(Ref<CheckBoxGroupBase> group) { SetToggleGroup(group, true); }
  /// Moves the box to another group. If `setMemberValue` is false, this is temporary: the box returns to its
  /// previous group when it becomes active again.
  void SetToggleGroup(Ref<CheckBoxGroupBase> newGroup, bool setMemberValue);

  void OnActivate() override { SetToggleGroup(m_Group, false); }
  void OnDeactivate() override;
  void OnPress(PointerEvent&) override { ScaleTo(0.8f); }
  void OnRelease(PointerEvent&) override { ScaleTo(1); }
  void OnTap(PointerEvent& event) override;
  /// Switches the box on or off, as the submit key does for a selected box. Unlike a tap, it can also switch
  /// off a box that belongs to a group. Unused by this game.
  void OnSubmit();

  HAS_MEMBERS(CheckBoxBase)

 protected:
  friend class CheckBoxGroupBase;

  /// Called when the box was switched on or off. Applies the rules of its group, which may switch other boxes
  /// off, or this box on again.
  virtual void FollowGroupRules() = 0;
  virtual bool MayBeTapped() const { return true; }
  virtual void ShowState() = 0;

  bool isOn_ = true;
  Ref<CheckBoxGroupBase> m_Group;

 private:
  void ScaleTo(float scale);

  Tween scaleTween_;
};

}  // namespace tansy::OspreyCore
