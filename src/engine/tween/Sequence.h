#pragma once

#include "engine/tween/Tween.h"

namespace tansy {

/// A tween that runs other tweens as its steps, one after another or at the same time:
///
///     bounce = Sequence()
///                  .Append(Tween::Scale(icon, 1.2f, 0.1f))
///                  .Join(Tween::Alpha(group, 1, 0.1f))
///                  .AppendPause(0.2f)
///                  .Append(Tween::Scale(icon, 1, 0.1f))
///                  .Call(this, [this] { ShowNext(); })
///                  .Loops(3);
///
/// Each step reads its start value when its turn comes. An ease that is set on the sequence changes the speed
/// of the whole sequence, in addition to the eases of its steps. Add all steps before you set options of the
/// sequence, such as `Loops`, because these functions return a Tween, to which no steps can be added. A
/// sequence starts when it is created. To keep it in a field, make the field a Tween: a field of type
/// Sequence would start an empty one.
class Sequence : public Tween {
 public:
  Sequence();

  /// Adds a step after all earlier ones. The step's delay and loops must be set before it is added. A step
  /// that would repeat forever plays only once.
  Sequence Append(Tween step) const;
  /// Adds a step that starts together with the last appended one.
  Sequence Join(Tween step) const;
  /// Adds a step that starts `time` seconds after the beginning. If it ends after all others, the sequence
  /// becomes longer.
  Sequence Insert(float time, Tween step) const;
  Sequence AppendPause(float seconds) const;

  /// Calls the handler after all earlier steps, each time the sequence passes this point forwards.
  Sequence Call(Delegate<> handler) const;
  template <class Owner, class Function>
  Sequence Call(Owner* owner, Function function) const {
    return Call(Delegate<>(owner, function));
  }
  Sequence CallAt(float time, Delegate<> handler) const;
  template <class Owner, class Function>
  Sequence CallAt(float time, Owner* owner, Function function) const {
    return CallAt(time, Delegate<>(owner, function));
  }

 private:
  Sequence Add(double start, Tween step) const;
};

}  // namespace tansy
