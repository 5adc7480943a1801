/*
 * Switches objects between two stored layouts when the screen is turned. On activation, a
 * component registers with the shared manager and applies the layout for the current orientation
 * at once. Later changes arrive at the manager's static listener, which passes them to the
 * registered components until they deactivate.
 */
#include "game/widgets/bars/TransformInfo.h"

#include "toolkit/components/DeviceOrientationInfo.h"

namespace tansy {

COMPONENT(TransformInfo)
MEMBERS_OF(TransformInfo, propertiesPortrait, propertiesLandscape)

void TransformInfo::SetTransformBaseScreen(bool isLand) {
  (isLand ? propertiesLandscape : propertiesPortrait).SetTransformBaseProperties(GetNode());
}

void TransformInfo::OnActivate() {
  TransformInfoManager::instance().Add(this);
  SetTransformBaseScreen(DeviceOrientationInfo::instance()->isLandscape());
}

void TransformInfo::OnDeactivate() { TransformInfoManager::instance().Remove(this); }

RunState<TransformInfoManager> TransformInfoManager::_instance;

void TransformInfoManager::Add(Ref<TransformInfo> trans) {
  allCachedTransform.push_back(trans);
  // Add the listener again if it is missing. It is lost when the `DeviceOrientationInfo` is destroyed with
  // its scene.
  Multicast<bool>& changed = DeviceOrientationInfo::instance()->orientationChanged;
  // The check also keeps a second component from adding a second listener, which would apply the
  // layouts twice per turn.
  if (!changed.Has(&TransformInfoManager::OrientationChanged))
    changed.Add(&TransformInfoManager::OrientationChanged);
}

void TransformInfoManager::OrientationChanged(bool isLandscape) {
  // Loop over a copy, so that the iteration stays valid if applying a layout adds or removes
  // components.
  for (const Ref<TransformInfo>& info : std::vector(instance().allCachedTransform))
    if (info) info->SetTransformBaseScreen(isLandscape);
}

}  // namespace tansy
