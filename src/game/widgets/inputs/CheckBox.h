#pragma once

#include <memory>

#include "game/widgets/inputs/CheckBoxBase.h"
#include "game/widgets/inputs/ImageOptions.h"

namespace tansy::OspreyCore {

/// Always keeps one of its boxes on, unless it allows switching off.
class CheckBoxGroup : public CheckBoxGroupBase {
 public:
  /// Raises an ArgumentError for one that has not joined.
  void ValidateToggleIsInGroup(const Ref<CheckBoxBase>& cb) const;

 private:
  void Admit(const Ref<CheckBoxBase>& cb) override { ValidateToggleIsInGroup(cb); }
};

/// A check box that shows its state with two pictures.
class CheckBox : public CheckBoxBase {
 public:
  enum class CheckTransition { None, Fade };
  enum class CheckBoxType { eNone, eSprite, eSkeletal };

  bool isOn() const { return isOn_; }
  void SetIsOn(bool on) { Set(on); }
  /// Draws it anew.
  void ForceRefresh() { Set(isOn_, false, false); }
  /// Gives the object the graphic that its type needs.
  void OnCheckBoxTypeChanged();

  void OnCreate() override;

  /// Nothing reads it; templates may name it.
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
