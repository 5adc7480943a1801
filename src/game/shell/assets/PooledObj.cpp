/*
 * Switches a pooled copy between use and rest, using cached lists of its animations and particles.
 * `Get` can only start what these lists hold, so they must come from the template's members or
 * from a call of `UpdateCache`.
 */
#include "game/shell/assets/PooledObj.h"

#include "engine/effects/Particles.h"
#include "engine/effects/SkeletalAnim.h"
#include "game/shell/assets/SceneObjectPool.h"

namespace tansy {

COMPONENT(PooledObj)
MEMBERS_OF(PooledObj, resource, place, scriptIsDynamicAdded, cachedSkeletalAnim, cachedParticles)

void PooledObj::Get() {
  SetAnimationsState(true);
  Object().SetActive(true);
  PlayParticles();
  isInPool = false;
}

void PooledObj::Release() {
  Object().SetActive(false);
  isInPool = true;
}

void PooledObj::SetAnimationsState(bool enabled) {
  // Entries whose component no longer exists are skipped.
  for (const Ref<SkeletalAnim>& figure : cachedSkeletalAnim)
    if (figure) figure->SetEnabled(enabled);
}

void PooledObj::PlayParticles() {
  for (const Ref<Particles>& particles : cachedParticles) {
    if (!particles) continue;
    particles->SetEmitting(true);
    particles->Play();
  }
}

// Replaces both lists, so call it again after effects were added below this object.
void PooledObj::UpdateCache() {
  cachedSkeletalAnim = Object().AllInChildren<SkeletalAnim>();
  cachedParticles = Object().AllInChildren<Particles>();
}

}  // namespace tansy
