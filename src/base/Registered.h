#pragma once

#include <algorithm>
#include <deque>
#include <utility>

namespace tansy {

/// Adds an entry to the list of all entries of type T. A feature declares its entry next to its own code, so
/// that the code that reads the list doesn't need to know the feature:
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

  /// Returns all entries of type T. The list is complete when `main` begins. It never changes after that, so
  /// pointers to its entries stay valid.
  static const std::deque<T>& All() { return Known(); }

 private:
  static std::deque<T>& Known() {
    static std::deque<T> all;
    return all;
  }
};

}  // namespace tansy
