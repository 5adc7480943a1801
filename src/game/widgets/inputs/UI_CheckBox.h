#pragma once

#include <memory>
#include <string>

#include "engine/effects/SkeletalAnim.h"
#include "game/widgets/inputs/CheckBoxBase.h"
#include "game/widgets/inputs/ImageOptions.h"

namespace tansy::OspreyCore::UI {

/// A group of check boxes in which a tap can switch a box on, but never off. When a box is switched on, all
/// others are switched off, unless `allowSwitchOff` is true: then several boxes can be on. Despite its name,
/// `allowSwitchOff` doesn't let the player switch a box off.
class UI_CheckBoxGroup : public CheckBoxGroupBase {
 public:
  bool ValidateToggleIsInGroup(const Ref<CheckBoxBase>& cb) const { return IsMember(cb); }
  bool IsCheckBoxRegisted(const Ref<CheckBoxBase>& cb) const { return IsMember(cb); }

 private:
  void EnsureMember(const Ref<CheckBoxBase>& cb) override { RegisterToggle(cb); }
};

/// How a check box plays its skeletal animation while the box is on, or while it is off.
struct SkeletalOptions {
  Color m_Color = Color::White;
  bool m_Loop = true;
  float m_TimeScale = 1;
  bool m_UnScaleTime = false;
  bool m_Freeze = false;
  MEMBERS(SkeletalOptions, m_Color, m_Loop, m_TimeScale, m_UnScaleTime, m_Freeze)
};

/// A check box that shows whether it is on. It uses either one of two sprites, or a skeletal animation with a
/// skin and an animation for each state. The sprite or the animation is on a child node.
class UI_CheckBox : public CheckBoxBase {
 public:
  enum class CheckBoxShowType { eSprite, eSkeletal };
  static constexpr const char* CheckBoxSpriteNodeName = "CheckBoxSprite";
  static constexpr const char* CheckBoxSkeletalNodeName = "CheckBoxSkeletal";

  bool isChecked() const { return isOn_; }
  void SetIsChecked(bool on) { Set(on); }
  /// Updates the sprite or the skeletal animation.
  void Refresh() { Set(isOn_, /*sendCallback=*/false, /*checkValueChange=*/false); }

  /// Creates the child node that shows the sprite or the skeletal animation, and removes existing ones. For
  /// tools that create check boxes. Unused by this game.
  void GenerateByShowType();
  void RemovePreAddedChild();
  void RefreshPrototypeObjectTransform();
  /// Resizes the sprite or the skeletal animation to the size of the box. Unused by this game.
  void SynchronousRectTransformToChild();
  Ref<Node> PrototypeObjectTransform();

  void OnCreate() override;

  CheckBoxShowType m_CheckBoxShowType = CheckBoxShowType::eSprite;
  std::shared_ptr<const Sprite> m_checkedSprite, m_unCheckedSprite;
  bool m_useSpriteAdvanceOptions = false;
  ImageOptions m_CheckSpriteOptions, m_UnCheckSpriteOptions;
  std::shared_ptr<const SkeletalData> m_SkeletalData;
  std::string m_SkeletalCheckedSkinName, m_SkeletalUnCheckedSkinName;
  std::string m_SkeletalCheckedAnimationName, m_SkeletalUnCheckedAnimationName;
  bool m_useSkeletalAdvanceOptions = false;
  SkeletalOptions m_CheckedSkeletalOptions, m_UnCheckedSkeletalOptions;
  /// This field and the next one can be set in templates, but have no effect.
  std::shared_ptr<Material> m_SkeletalMaterial;
  bool m_PrototypeObjectSizeSynchronousChange = true;

  HAS_MEMBERS(UI_CheckBox)

 private:
  const char* LookName() const;
  void FollowGroupRules() override;
  bool MayBeTapped() const override { return !m_Group || !isOn_; }
  void ShowState() override;
  void ShowSprite(Image& image) const;
  void ShowFigure(SkeletalGraphic& figure) const;

  Ref<Node> m_PrototypeObjectTransform;
};
ENUM_NAMES(UI_CheckBox::CheckBoxShowType, eSprite, eSkeletal)

}  // namespace tansy::OspreyCore::UI
