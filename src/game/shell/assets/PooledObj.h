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

/// One of the copies that a SceneObjectPool hands out.
class PooledObj : public Component {
 public:
  using Component::Get;

  Ref<SceneObjectPool> pool;
  bool isInPool = false;
  /// Its component came by code, so that an inactive copy has to be switched on once.
  bool scriptIsDynamicAdded = false;
  // Notes of a template on where it comes from.
  PoolObjectResource resource = PoolObjectResource::Resource;
  int place = 0;

  /// As it leaves the pool, and as it comes back.
  virtual void Get();
  virtual void Release();

  void SetAnimationsState(bool enabled);
  void PlayParticles();
  /// Figures go on with what they play by themselves.
  void PlayAnimations() {}
  /// Finds the figures and particles that come and go with it.
  void UpdateCache();

  HAS_MEMBERS(PooledObj)

 private:
  std::vector<Ref<SkeletalAnim>> cachedSkeletalAnim;
  std::vector<Ref<Particles>> cachedParticles;
};

}  // namespace tansy
