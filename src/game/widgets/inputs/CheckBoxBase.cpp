/*
 * Keeps the states of boxes consistent with their groups. Taps, submits and groups all change a
 * box through `Set`, which may lead to nested `Set` calls on the other boxes of the group. A group
 * lists only registered boxes, whereas a box remembers its group in `m_Group` even while it is not
 * listed there.
 */
#include "game/widgets/inputs/CheckBoxBase.h"

#include <algorithm>

#include "engine/input/Pointer.h"

namespace tansy::OspreyCore {

MEMBERS_OF(CheckBoxGroupBase, m_AllowSwitchOff)
DERIVED_MEMBERS_OF(CheckBoxBase, Selectable, m_Group)

// --- The group ---------------------------------------------------------------------------

bool CheckBoxGroupBase::IsMember(const Ref<CheckBoxBase>& cb) const {
  return cb && std::find(m_CheckBoxes.begin(), m_CheckBoxes.end(), cb) != m_CheckBoxes.end();
}

void CheckBoxGroupBase::RegisterToggle(Ref<CheckBoxBase> cb) {
  if (cb && !IsMember(cb)) m_CheckBoxes.push_back(cb);
}
void CheckBoxGroupBase::UnregisterToggle(const Ref<CheckBoxBase>& cb) { std::erase(m_CheckBoxes, cb); }

void CheckBoxGroupBase::NotifyToggleOn(const Ref<CheckBoxBase>& cb) {
  EnsureMember(cb);
  // Loops over a copy, because `Set` runs callbacks that may add or remove boxes.
  for (const Ref<CheckBoxBase>& other : std::vector(m_CheckBoxes))
    if (other && other != cb) other->Set(false);
}

std::vector<Ref<CheckBoxBase>> CheckBoxGroupBase::ActiveToggles() const {
  std::vector<Ref<CheckBoxBase>> on;
  for (const Ref<CheckBoxBase>& box : m_CheckBoxes)
    if (box && box->isOn_) on.push_back(box);
  return on;
}

void CheckBoxGroupBase::SetAllTogglesOff() {
  // Without this, the last box could switch itself on again in `FollowGroupRules`.
  const bool allowed = std::exchange(m_AllowSwitchOff, true);
  for (const Ref<CheckBoxBase>& box : ActiveToggles()) box->Set(false);
  m_AllowSwitchOff = allowed;
}

// --- The box -----------------------------------------------------------------------------

void CheckBoxBase::Set(bool value, bool sendCallback, bool checkValueChange) {
  if (checkValueChange && value == isOn_) return;
  isOn_ = value;
  // The rules may change `isOn_`, so the steps below use it instead of `value`. For example,
  // `Set(false)` on the only `CheckBox` that is on in a strict group reports true.
  FollowGroupRules();
  ShowState();
  if (sendCallback) onValueChanged.Raise(isOn_);
}

void CheckBoxBase::SetToggleGroup(Ref<CheckBoxGroupBase> newGroup, bool setMemberValue) {
  const Ref<CheckBoxGroupBase> before = m_Group;
  if (before && before != newGroup) before->UnregisterToggle(this);
  if (setMemberValue) m_Group = newGroup;
  if (!newGroup || !IsActive()) return;
  // Registration comes first, since `NotifyToggleOn` may reject a box that isn't a member.
  newGroup->RegisterToggle(this);
  if (!isOn_) return;
  // A box that is on wins when it joins a different group, but gives way when it returns to its
  // own.
  if (newGroup != before)
    newGroup->NotifyToggleOn(this);
  else if (!newGroup->allowSwitchOff() && newGroup->ActiveToggles().size() > 1)
    Set(false);  // Another box was switched on while this box was inactive.
}

void CheckBoxBase::OnDeactivate() {
  SetToggleGroup(nullptr, false);
  // If the box becomes inactive while it is pressed, it isn't told when the player lifts the finger. So end
  // the animation of the press here.
  scaleTween_.Stop();
  GetNode().SetLocalScale(1);
}

void CheckBoxBase::OnTap(PointerEvent& event) {
  if (event.primary && !event.dragging && MayBeTapped()) Set(!isOn_);
}

void CheckBoxBase::OnSubmit() {
  if (IsActive() && Interactable()) Set(!isOn_);
}

void CheckBoxBase::ScaleTo(float scale) {
  // Otherwise the animations of a press and a quick release would both change the scale.
  scaleTween_.Stop();
  scaleTween_ = Tween::Scale(GetNode(), scale, 0.3f);
}

}  // namespace tansy::OspreyCore
