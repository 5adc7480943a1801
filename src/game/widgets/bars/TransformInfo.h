#pragma once

#include <vector>

#include "base/RunState.h"
#include "engine/core/Component.h"
#include "game/widgets/bars/TransformProperties.h"

namespace tansy {

/// Gives its object one position and size on portrait screens, and another on landscape screens. Updates them
/// when the device is turned. Unused by this game.
class TransformInfo : public Component {
 public:
  void SetTransformBaseScreen(bool isLand);

  void OnActivate() override;
  void OnDeactivate() override;

  TransformProperties propertiesPortrait, propertiesLandscape;

  HAS_MEMBERS(TransformInfo)
};

/// Updates all active `TransformInfo` components when the device is turned. Unused by this game.
class TransformInfoManager {
 public:
  static TransformInfoManager& instance() { return *_instance; }

  void Add(Ref<TransformInfo> trans);
  void Remove(const Ref<TransformInfo>& trans) { std::erase(allCachedTransform, trans); }
  static void OrientationChanged(bool isLandscape);

 private:
  static RunState<TransformInfoManager> _instance;
  std::vector<Ref<TransformInfo>> allCachedTransform;
};

}  // namespace tansy
