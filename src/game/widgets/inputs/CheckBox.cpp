/*
 * Draws a box's state with sprites and applies strict group rules. A change enters through the
 * base class's `Set`, which calls `FollowGroupRules`, where the box may be switched on again, and
 * then `ShowState`, so the sprite matches the settled state. A box must be registered in its group
 * before it announces that it is on, or `ValidateToggleIsInGroup` throws.
 */
#include "game/widgets/inputs/CheckBox.h"

#include "base/Errors.h"
#include "engine/effects/SkeletalAnim.h"

namespace tansy::OspreyCore {

COMPONENT(CheckBoxGroup)
COMPONENT(CheckBox)
DERIVED_MEMBERS_OF(CheckBox, CheckBoxBase, (isOn_, As("m_IsOn")), checkBoxTransition, m_CheckBoxType,
                   (CheckedSprite, As("m_checkedSprite")), (UnCheckedSprite, As("m_unCheckedSprite")),
                   (CheckSpriteAdvancedOptions, As("m_CheckSpriteAdvancedOptions")),
                   (UnCheckSpriteAdvancedOptions, As("m_UnCheckSpriteAdvancedOptions")))

void CheckBoxGroup::ValidateToggleIsInGroup(const Ref<CheckBoxBase>& cb) const {
  if (!IsMember(cb))
    throw ArgumentError("CheckBox " + (cb ? cb->Name() : "null") + " is not part of CheckBoxGroup " + Name());
}

void CheckBox::OnCreate() {
  if (m_CheckBoxType == CheckBoxType::eSprite) ShowSprite();
}

void CheckBox::FollowGroupRules() {
  if (!m_Group || !IsActive()) return;
  if (!isOn_ && (m_Group->AnyTogglesOn() || m_Group->allowSwitchOff())) return;
  // An off box gets here only if no box in the group is on and the group forbids that. The state
  // must be set before the others are notified: their own `Set(false)` asks `AnyTogglesOn`, and
  // they stay off because this box counts.
  isOn_ = true;
  m_Group->NotifyToggleOn(this);
}

Ref<Image> CheckBox::ShowSprite() {
  const Ref<Image> image = Get<Image>();
  image->SetSprite(isOn_ ? CheckedSprite : UnCheckedSprite);
  return image;
}

void CheckBox::ShowState() {
  if (m_CheckBoxType != CheckBoxType::eSprite) return;
  const Ref<Image> image = ShowSprite();
  const ImageAdvancedOptions& options = isOn_ ? CheckSpriteAdvancedOptions : UnCheckSpriteAdvancedOptions;
  if (options.mUsingAdvancedOptions) options.SynchronousToImage(*image);
}

void CheckBox::OnAnimated() {
  const Ref<Graphic> graphic = Get<Graphic>();
  if (graphic && isOn_ != (graphic->Alpha() > 0))
    Set(isOn_, /*sendCallback=*/true, /*checkValueChange=*/false);
}

void CheckBox::OnCheckBoxTypeChanged() {
  const auto carry = [this]<class Look>(Ref<Look> look, bool needed) {
    if (needed)
      GetOrAdd<Look>();
    else if (look)
      look->DestroyComponent();
  };
  // With `eNone`, neither component is needed, so both are removed.
  carry(Get<Image>(), m_CheckBoxType == CheckBoxType::eSprite);
  carry(Get<SkeletalGraphic>(), m_CheckBoxType == CheckBoxType::eSkeletal);
}

}  // namespace tansy::OspreyCore
