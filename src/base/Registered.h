#pragma once

#include <algorithm>
#include <deque>
#include <utility>

namespace tansy {

/// One of several things of a kind that features bring along. It stands beside the code of its feature,
/// and whoever asks for all of them knows none:
///
///     const Registered<Wisher> Bingo({.turn = 30, ...});
///
/// Kinds with a `turn` come in its order, the lowest first.
template <class T>
class Registered {
 public:
  explicit Registered(T one) {
    auto place = Known().end();
    if constexpr (requires { one.turn; }) place = std::ranges::upper_bound(Known(), one.turn, {}, &T::turn);
    Known().insert(place, std::move(one));
  }

  /// Complete, and in its place for good, once the program has begun.
  static const std::deque<T>& All() { return Known(); }

 private:
  static std::deque<T>& Known() {
    static std::deque<T> all;
    return all;
  }
};

}  // namespace tansy
