#pragma once

#include "engine/tween/Tween.h"

namespace tansy {

/// Steps one after another and side by side, as one tween:
///
///     bounce = Sequence()
///                  .Append(Tween::Scale(icon, 1.2f, 0.1f))
///                  .Join(Tween::Alpha(group, 1, 0.1f))
///                  .AppendPause(0.2f)
///                  .Append(Tween::Scale(icon, 1, 0.1f))
///                  .Call(this, [this] { ShowNext(); })
///                  .Loops(3);
///
/// Each reads its start value when its turn comes. An ease given to the whole bends
/// the time of all its steps. Steps come first, what holds for the whole after them.
/// Making one starts it, so a field that remembers it is a Tween.
class Sequence : public Tween {
 public:
  Sequence();

  /// After everything so far. A step's delay and loops are set before it joins; one
  /// without end plays once.
  Sequence Append(Tween step) const;
  /// Together with what was appended last.
  Sequence Join(Tween step) const;
  /// So many seconds after the beginning; beyond the end this lengthens the whole.
  Sequence Insert(float time, Tween step) const;
  Sequence AppendPause(float seconds) const;

  /// Calls after everything so far, each time the sequence comes by on its way forward.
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
