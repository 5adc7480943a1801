#pragma once

#include <memory>

#include "game/widgets/inputs/CheckBoxBase.h"
#include "game/widgets/inputs/ImageOptions.h"

namespace tansy::OspreyCore {

/// A group of check boxes in which one box is always on. If `allowSwitchOff` is true, all boxes can be off.
class CheckBoxGroup : public CheckBoxGroupBase {
 public:
  /// Throws an `ArgumentError` if the box isn't in the group.
  void ValidateToggleIsInGroup(const Ref<CheckBoxBase>& cb) const;

 private:
  void EnsureMember(const Ref<CheckBoxBase>& cb) override { ValidateToggleIsInGroup(cb); }
};

/// A check box that shows its state with one of two sprites.
class CheckBox : public CheckBoxBase {
 public:
  enum class CheckTransition { None, Fade };
  enum class CheckBoxType { eNone, eSprite, eSkeletal };

  bool isOn() const { return isOn_; }
  void SetIsOn(bool on) { Set(on); }
  /// Shows the sprite that fits the current state of the box.
  void ForceRefresh() { Set(isOn_, /*sendCallback=*/false, /*checkValueChange=*/false); }
  /// Adds the component that `m_CheckBoxType` needs to display the box, an `Image` or a `SkeletalGraphic`,
  /// and removes the other one. Unused by this game.
  void OnCheckBoxTypeChanged();
  /// Called after an animation has changed the box. If its graphic is now visible although the box is off, or
  /// invisible although it is on, shows and reports the box's state again. Unused by this game.
  void OnAnimated();

  void OnCreate() override;

  /// Set in templates, but never read.
  CheckTransition checkBoxTransition = CheckTransition::Fade;
  CheckBoxType m_CheckBoxType = CheckBoxType::eNone;
  std::shared_ptr<const Sprite> CheckedSprite, UnCheckedSprite;
  ImageAdvancedOptions CheckSpriteAdvancedOptions, UnCheckSpriteAdvancedOptions;

  HAS_MEMBERS(CheckBox)

 private:
  void FollowGroupRules() override;
  void ShowState() override;
  Ref<Image> ShowSprite();
};
ENUM_NAMES(CheckBox::CheckTransition, None, Fade)
ENUM_NAMES(CheckBox::CheckBoxType, eNone, eSprite, eSkeletal)

}  // namespace tansy::OspreyCore
