/*
 * Builds the hop from tweens of equal length that follow each other, with the vertical movement
 * laid over them.
 */
#include "game/widgets/effects/Hop.h"

namespace tansy {

Sequence Hop::Of(const Ref<Node>& thing) const {
  constexpr float step = 0.1875f;
  const auto scale = [&](float to) { return Tween::ScaleX(thing, to, step).Ease(Ease::OutQuad); };
  const auto tilt = [&](float to) {
    return Tween::LocalRotation(thing, Vec3(0, 0, to), step).Ease(Ease::OutQuad);
  };
  const auto rise = [&](float to) { return Tween::LocalY(thing, to, step).Ease(Ease::OutQuad); };
  // The eight appended tweens take 8 * 0.1875 = 1.5 seconds, so with the pause it lasts 2. The
  // fall starts at 1.125, together with the first release.
  return Sequence()
      .Append(scale(squeeze[0]))
      .Append(scale(squeeze[1]))
      .Append(tilt(15))
      .Append(tilt(0))
      .Append(tilt(15))
      .Append(tilt(0))
      .Append(scale(release[0]))
      .Append(scale(release[1]))
      .Insert(step, rise(raisedY))
      .Insert(6 * step, rise(restY))
      .AppendPause(0.5f);
}

}  // namespace tansy
