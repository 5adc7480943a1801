/*
 * Picks the folding or unfolding animation and leaves the playing to the base class.
 */
#include "game/widgets/behaviours/MapSwitchAnim.h"

namespace tansy {

COMPONENT(MapSwitchAnim)
DERIVED_MEMBERS_OF(MapSwitchAnim, LoadingAnimBase, Anim)

void MapSwitchAnim::Play(bool isFolding) {
  // `Anim` is passed twice because one graphic plays both directions.
  ListenFor(isFolding, Anim, Anim);
  LoadingAnimBase::Play(Anim, isFolding ? FoldingAnimName : UnfoldingAnimName);
}

}  // namespace tansy
