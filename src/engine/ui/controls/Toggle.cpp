/*
 * Keeps a toggle, its mark and its group consistent. A change goes through `SetOn`, which switches
 * off the others of the group, then updates the mark and raises `Changed`, so the listeners of the
 * others are called first.
 */
#include "engine/ui/controls/Toggle.h"

#include <algorithm>

#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(Toggle)
DERIVED_MEMBERS_OF(Toggle, Pressable, isOn_, group_, mark_)
COMPONENT(ToggleGroup)
MEMBERS_OF(ToggleGroup, mayBeEmpty_)

Ref<Toggle> ToggleGroup::FirstOn() const {
  const auto found = std::find_if(toggles_.begin(), toggles_.end(), [](const Ref<Toggle>& one) {
    return one && !one->Object().IsDestroyed() && one->IsOn();
  });
  return found == toggles_.end() ? Ref<Toggle>() : *found;
}

void Toggle::SetOn(bool on) {
  JoinGroup();
  if (isOn_ == on) return;
  isOn_ = on;
  const Ref<Toggle> self = this;
  // Loop over a copy, since listeners called by `SetOn` may add toggles to the group or remove
  // them.
  if (on && group_)
    for (const Ref<Toggle>& other : std::vector(group_->toggles_))
      if (other && other != self) other->SetOn(false);
  // Switching off the other toggles has called their listeners. If a listener has switched this toggle back
  // or destroyed it, stop here.
  if (!self || isOn_ != on) return;
  Show();
  Changed.Raise(on);
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (group_ == group) return;
  if (group_) std::erase(group_->toggles_, Ref<Toggle>(this));
  group_ = group;
  JoinGroup();
}

void Toggle::JoinGroup() {
  if (!group_) return;
  std::vector<Ref<Toggle>>& toggles = group_->toggles_;
  if (std::find(toggles.begin(), toggles.end(), Ref<Toggle>(this)) != toggles.end()) return;
  std::erase(toggles, nullptr);
  // Ask before adding this toggle, since `FirstOn` could otherwise find the toggle itself. Adding
  // must still come before `SetOn`, which calls `JoinGroup` again and would recurse endlessly.
  const bool isLate = isOn_ && group_->FirstOn();
  toggles.push_back(this);
  if (isLate) SetOn(false);
}

void Toggle::SetMark(Ref<SceneObject> mark) {
  mark_ = mark;
  Show();
}

void Toggle::Show() {
  if (mark_) mark_->SetActive(isOn_);
}

void Toggle::OnCreate() {
  JoinGroup();
  Show();
}

void Toggle::OnTap(PointerEvent& event) {
  if (event.dragging || (isOn_ && group_ && !group_->MayBeEmpty())) return;
  SetOn(!isOn_);
}

// Leaving the group removes this toggle from the group's list.
void Toggle::OnDispose() { SetGroup(nullptr); }

}  // namespace tansy
