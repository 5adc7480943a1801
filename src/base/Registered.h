#pragma once

#include <algorithm>
#include <deque>
#include <utility>

namespace tansy {

/// An entry that a feature adds to a list of its kind. It is declared next to the
/// feature's code, so that the code that reads the list doesn't need to know the feature:
///
///     const Registered<Wisher> Bingo({.turn = 30, ...});
///
/// Entries with a field `turn` are sorted by it, lowest first.
template <class T>
class Registered {
 public:
  explicit Registered(T one) {
    auto place = Known().end();
    if constexpr (requires { one.turn; }) place = std::ranges::upper_bound(Known(), one.turn, {}, &T::turn);
    Known().insert(place, std::move(one));
  }

  /// All entries of this kind. Complete when `main` begins; their addresses never change.
  static const std::deque<T>& All() { return Known(); }

 private:
  static std::deque<T>& Known() {
    static std::deque<T> all;
    return all;
  }
};

}  // namespace tansy
