/*
 * Creates the animation from its template when the overlay is shown and destroys it when the
 * overlay is hidden. A release on the content reaches Hide through the listener that OnBegin adds.
 */
#include "game/widgets/overlays/Casino.h"

#include <utility>

#include "engine/core/Screen.h"
#include "game/shell/assets/AssetUtility.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(Casino)
DERIVED_MEMBERS_OF(Casino, ContentUIBase<Casino>)

void Casino::OnBegin() {
  Hide();
  if (_content) EventTriggerListener::Get(_content)->onUp.Add(this, &Casino::OnRelease);
  // The animation was made for screens with the ratio 16:9. Enlarge it on narrower screens, so that it also
  // fills their height.
  const float shape = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  // At 1024 by 768, the factor is 1.33.
  GetNode().SetLocalScale(GetNode().LocalScale() * (16.0f / 9 / shape));
}

void Casino::Show() {
  ContentUIBase::Show();
  // A second call while the animation exists keeps it instead of adding another.
  if (_skeletal || !_content) return;
  const Ref<SceneObject> animation = AssetUtility::InstantiatePrefab(AnimationTemplate);
  if (!animation) return;
  _skeletal = animation->Get<SkeletalGraphic>();
  animation->SetParent(_content, Keep::World);
  Node& node = animation->GetNode();
  node.SetLocalPosition({0, 0, 0});
  node.SetLocalScale(1);
  node.SetLocalEuler({0, 0, 0});
}

void Casino::Hide() {
  // Clears _skeletal along with destroying the object, so that the next Show creates a new
  // animation.
  if (const Ref<SkeletalGraphic> skeletal = std::exchange(_skeletal, nullptr)) skeletal->Object().Destroy();
  ContentUIBase::Hide();
}

void Casino::OnRelease(Ref<SceneObject> /*target*/) { Hide(); }

}  // namespace tansy
