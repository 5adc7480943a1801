/*
 * Checks at a fixed interval whether any particles are still running, and destroys the object when
 * none are.
 */
#include "toolkit/components/ParticleDestroyer.h"

#include <algorithm>

#include "engine/effects/Particles.h"

namespace tansy {

COMPONENT(ParticleDestroyer)
MEMBERS_OF(ParticleDestroyer, checkInterval)

void ParticleDestroyer::OnBegin() {
  CallEvery(checkInterval, checkInterval, [this] { Check(); });
}

void ParticleDestroyer::Check() {
  const std::vector<Ref<Particles>> all = Object().AllInChildren<Particles>();
  // `all_of` is true for an empty list, so an object without particles is destroyed at the first
  // check.
  if (!std::all_of(all.begin(), all.end(), [](const Ref<Particles>& one) { return one->HasStopped(); }))
    return;
  CancelCalls();
  Object().Destroy();
}

}  // namespace tansy
