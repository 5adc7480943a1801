#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy::OspreyCore {

class CheckBoxBase;

/// Boxes of which, as a rule, one is on. The boxes join while they are active.
class CheckBoxGroupBase : public Component {
 public:
  bool allowSwitchOff() const { return m_AllowSwitchOff; }
  void SetAllowSwitchOff(bool on) { m_AllowSwitchOff = on; }

  void RegisterToggle(Ref<CheckBoxBase> cb);
  void UnregisterToggle(const Ref<CheckBoxBase>& cb);
  /// Switches all others off.
  void NotifyToggleOn(const Ref<CheckBoxBase>& cb);
  bool AnyTogglesOn() const { return !ActiveToggles().empty(); }
  /// Those that are on, in the order in which they joined.
  std::vector<Ref<CheckBoxBase>> ActiveToggles() const;
  /// Whatever the group allows the player.
  void SetAllTogglesOff();

  HAS_MEMBERS(CheckBoxGroupBase)

 protected:
  bool IsMember(const Ref<CheckBoxBase>& cb) const;
  /// One that may be no member has been switched on.
  virtual void Admit(const Ref<CheckBoxBase>& cb) = 0;

 private:
  bool m_AllowSwitchOff = false;
  std::vector<Ref<CheckBoxBase>> m_CheckBoxes;
};

/// What the two generations of check boxes have in common. They differ in what their groups
/// allow and in how they show whether they are on.
class CheckBoxBase : public Selectable {
 public:
  /// Told the new state.
  using CheckedEvent = Multicast<bool>;
  CheckedEvent onValueChanged;

  void Set(bool value, bool sendCallback = true, bool checkValueChange = true);
  Ref<CheckBoxGroupBase> group() const { return m_Group; }
  void SetGroup(Ref<CheckBoxGroupBase> group) { SetToggleGroup(group, true); }
  /// Without `setMemberValue` the box still knows its own group, for when it is active again.
  void SetToggleGroup(Ref<CheckBoxGroupBase> newGroup, bool setMemberValue);

  void OnActivate() override { SetToggleGroup(m_Group, false); }
  void OnDeactivate() override;
  void OnPress(PointerEvent&) override { ScaleTo(0.8f); }
  void OnRelease(PointerEvent&) override { ScaleTo(1); }
  void OnTap(PointerEvent& event) override;

  HAS_MEMBERS(CheckBoxBase)

 protected:
  friend class CheckBoxGroupBase;

  /// The state has changed. May change it back.
  virtual void FollowGroupRules() = 0;
  virtual bool MayBeTapped() const { return true; }
  virtual void ShowState() = 0;

  bool isOn_ = true;
  Ref<CheckBoxGroupBase> m_Group;

 private:
  void ScaleTo(float scale);

  Tween scaling_;
};

}  // namespace tansy::OspreyCore
