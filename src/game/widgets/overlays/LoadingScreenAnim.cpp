/*
 * Drives three skeletal animations as one: skins and animations are applied to all of them, but
 * the end is heard from a single panel. SetCallback must come before Play, because ListenFor
 * copies the callback when Play calls it.
 */
#include "game/widgets/overlays/LoadingScreenAnim.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(LoadingScreenAnim)
DERIVED_MEMBERS_OF(LoadingScreenAnim, LoadingAnimBase, Left, Mid, Right)

void LoadingScreenAnim::OnCreate() {
  FitTo(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
}

void LoadingScreenAnim::FitTo(float screenWidth, float screenHeight) {
  // Compares the ratios without dividing: 1920 by 1080 gives 17280 on both sides and changes
  // nothing, while 2400 by 1080 gives 21600 against 17280 and widens the panels.
  if (screenWidth * 9 <= screenHeight * 16) return;
  for (const Ref<SkeletalGraphic>& panel : {Left, Mid, Right})
    if (panel) panel->GetNode().SetLocalScale({1.2f, 1, 1});
}

int32_t LoadingScreenAnim::SkinsOf(const Ref<SkeletalGraphic>& panel) {
  return panel->Data() ? static_cast<int32_t>(panel->Data()->skins.Count()) : 0;
}

int32_t LoadingScreenAnim::GetSkinCount() const {
  return std::min({SkinsOf(Left), SkinsOf(Mid), SkinsOf(Right)});
}

bool LoadingScreenAnim::SetSkin(int32_t skinIndex) {
  // With three skins, the bounds are 1 and 2. The max keeps the upper bound from falling below the
  // lower one.
  if (skinIndex < 0) skinIndex = Random::Int(1, std::max(1, GetSkinCount() - 1));
  return SetSkin(Left, skinIndex) && SetSkin(Mid, skinIndex) && SetSkin(Right, skinIndex);
}

bool LoadingScreenAnim::SetSkin(Ref<SkeletalGraphic> skeleton, int32_t skinIndex) {
  if (skinIndex < 0 || skinIndex >= SkinsOf(skeleton)) return false;
  skeleton->SetSkin(skeleton->Data()->skins.EntryAt(static_cast<size_t>(skinIndex)).first);
  return true;
}

void LoadingScreenAnim::Play(bool isFolding) {
  ListenFor(isFolding, Right, Left);
  for (const Ref<SkeletalGraphic>& panel : {Left, Mid, Right})
    LoadingAnimBase::Play(panel, isFolding ? FoldingAnimName : UnfoldingAnimName);
}

}  // namespace tansy
