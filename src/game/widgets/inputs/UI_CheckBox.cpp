/*
 * Draws the state of a check box on a child node, as a sprite or as a skeletal animation.
 * `ShowState` gets the child from `PrototypeObjectTransform`, which looks it up by name and caches
 * it, and hands its component to `ShowSprite` or `ShowFigure`. Both choose their checked or
 * unchecked values by `isOn_`. `GenerateByShowType` replaces the child and the cached node
 * together.
 */
#include "game/widgets/inputs/UI_CheckBox.h"

#include "engine/core/Scene.h"

namespace tansy::OspreyCore::UI {

COMPONENT(UI_CheckBoxGroup)
COMPONENT(UI_CheckBox)
DERIVED_MEMBERS_OF(UI_CheckBox, CheckBoxBase, (isOn_, As("m_IsChecked")), m_CheckBoxShowType,
                   m_PrototypeObjectTransform, m_checkedSprite, m_unCheckedSprite, m_useSpriteAdvanceOptions,
                   m_CheckSpriteOptions, m_UnCheckSpriteOptions, m_SkeletalData, m_SkeletalCheckedSkinName,
                   m_SkeletalUnCheckedSkinName, m_SkeletalCheckedAnimationName,
                   m_SkeletalUnCheckedAnimationName, m_useSkeletalAdvanceOptions, m_CheckedSkeletalOptions,
                   m_UnCheckedSkeletalOptions, m_SkeletalMaterial, m_PrototypeObjectSizeSynchronousChange)

void UI_CheckBox::OnCreate() {
  if (m_Group) SetToggleGroup(m_Group, false);
  // Sets the current value again without callbacks and without the check for a change, so the
  // unchanged value is still applied and listeners aren't notified.
  Refresh();
}

void UI_CheckBox::FollowGroupRules() {
  // An inactive box doesn't report to the group, so it can't switch off the active ones.
  if (m_Group && Object().ActiveSelf() && isOn_ && !m_Group->allowSwitchOff()) m_Group->NotifyToggleOn(this);
}

// --- The look ----------------------------------------------------------------------------

void UI_CheckBox::ShowState() {
  const Ref<Node> look = PrototypeObjectTransform();
  if (!look) return;
  if (m_CheckBoxShowType == CheckBoxShowType::eSprite) {
    if (const Ref<Image> image = look->Get<Image>()) ShowSprite(*image);
  } else if (const Ref<SkeletalGraphic> figure = look->Get<SkeletalGraphic>(); figure && m_SkeletalData) {
    ShowFigure(*figure);
  }
}

void UI_CheckBox::ShowSprite(Image& image) const {
  image.SetSprite(isOn_ ? m_checkedSprite : m_unCheckedSprite);
  if (m_useSpriteAdvanceOptions)
    (isOn_ ? m_CheckSpriteOptions : m_UnCheckSpriteOptions).SynchronousToImage(image);
}

void UI_CheckBox::ShowFigure(SkeletalGraphic& figure) const {
  // These defaults also apply without advanced options: the figure then loops at speed 1 in white,
  // whatever was set on it before. The image of a sprite, in contrast, keeps its settings.
  SkeletalOptions options;
  if (m_useSkeletalAdvanceOptions) options = isOn_ ? m_CheckedSkeletalOptions : m_UnCheckedSkeletalOptions;
  if (figure.Data() != m_SkeletalData) figure.SetData(m_SkeletalData);
  figure.SetSkin(isOn_ ? m_SkeletalCheckedSkinName : m_SkeletalUnCheckedSkinName);
  figure.SetToSetupPose();
  figure.Play(0, isOn_ ? m_SkeletalCheckedAnimationName : m_SkeletalUnCheckedAnimationName, options.m_Loop);
  // Freezing wins over `m_TimeScale`: with a scale of 2 and `m_Freeze` set, the result is 0, and
  // the animation stays where `Play` started it.
  figure.SetTimeScale(options.m_Freeze ? 0 : options.m_TimeScale);
  figure.SetUnscaledTime(options.m_UnScaleTime);
  figure.SetColor(options.m_Color);
}

// --- Its child ---------------------------------------------------------------------------

const char* UI_CheckBox::LookName() const {
  return m_CheckBoxShowType == CheckBoxShowType::eSprite ? CheckBoxSpriteNodeName : CheckBoxSkeletalNodeName;
}

Ref<Node> UI_CheckBox::PrototypeObjectTransform() {
  // A cached node isn't looked up again when `m_CheckBoxShowType` changes; call
  // `RefreshPrototypeObjectTransform` then.
  if (!m_PrototypeObjectTransform) RefreshPrototypeObjectTransform();
  return m_PrototypeObjectTransform;
}

void UI_CheckBox::RefreshPrototypeObjectTransform() {
  m_PrototypeObjectTransform = GetNode().FindChild(LookName());
}

void UI_CheckBox::RemovePreAddedChild() {
  // Look for both names, since the existing child may have been made for the other show type.
  for (const char* name : {CheckBoxSpriteNodeName, CheckBoxSkeletalNodeName})
    if (const Ref<Node> child = GetNode().FindChild(name)) child->Object().DestroyNow();
  m_PrototypeObjectTransform = nullptr;
}

void UI_CheckBox::GenerateByShowType() {
  RemovePreAddedChild();
  const Ref<SceneObject> child = Scene::Create(LookName(), GetNode());
  if (m_CheckBoxShowType == CheckBoxShowType::eSprite) {
    child->Add<Image>();
  } else {
    child->Add<SkeletalGraphic>();
    child->GetRect()->SetSizeDelta({100, 30});
  }
  m_PrototypeObjectTransform = child->GetNode();
}

void UI_CheckBox::SynchronousRectTransformToChild() {
  const Ref<Node> look = PrototypeObjectTransform();
  if (!look) return;
  look->GetRect()->SetSize(GetRect()->Size());
  look->GetRect()->SetAnchoredPos3({0, 0, 0});
}

}  // namespace tansy::OspreyCore::UI
