#pragma once

#include <vector>

#include "base/RunState.h"
#include "engine/core/Component.h"
#include "game/widgets/bars/TransformProperties.h"

namespace tansy {

/// Gives its object one place on an upright picture and another one on a picture that lies,
/// also when the device turns while the object is there. No template of this game has one.
class TransformInfo : public Component {
 public:
  void SetTransformBaseScreen(bool isLand);

  void OnActivate() override;
  void OnDeactivate() override;

  TransformProperties propertiesPortrait, propertiesLandscape;

  HAS_MEMBERS(TransformInfo)
};

/// Tells all those that are active when the picture turns.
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
