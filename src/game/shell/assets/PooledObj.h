#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

class Particles;
class SceneObjectPool;
class SkeletalAnim;

enum class PoolObjectResource { Resource, AssetsBundle };
ENUM_NAMES(PoolObjectResource, Resource, AssetsBundle)

/// A copy that a `SceneObjectPool` hands out. Unused by this game.
class PooledObj : public Component {
 public:
  using Component::Get;

  Ref<SceneObjectPool> pool;
  bool isInPool = false;
  /// Whether this component was added by code, not by the template. If true, the pool activates each new copy
  /// of the object, so that the components of the copy are initialized.
  bool scriptIsDynamicAdded = false;
  // Set in templates to record the origin of the object. No code reads these fields.
  PoolObjectResource resource = PoolObjectResource::Resource;
  int place = 0;

  /// Activates the copy. Called when it leaves the pool.
  virtual void Get();
  /// Deactivates the copy. Called when it returns to the pool.
  virtual void Release();

  void SetAnimationsState(bool enabled);
  void PlayParticles();
  /// Does nothing, since skeletal animations continue automatically when they are enabled.
  void PlayAnimations() {}
  /// Finds the skeletal animations and particles that start and stop with the copy.
  void UpdateCache();

  HAS_MEMBERS(PooledObj)

 private:
  std::vector<Ref<SkeletalAnim>> cachedSkeletalAnim;
  std::vector<Ref<Particles>> cachedParticles;
};

}  // namespace tansy
