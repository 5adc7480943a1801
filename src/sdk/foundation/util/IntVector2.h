/*
 * A pair of whole numbers that is ordered by x and then by y, and can be a key in hash maps.
 */
#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

#include "base/Format.h"

namespace tansy::Osprey {

struct IntVector2 {
  int x = 0;
  int y = 0;

  std::string ToString() const { return Format("[{0},{1}]", x, y); }
  int GetHashCode() const {
    // Unsigned numbers wrap around on overflow, which would be undefined for int. The pair (1,2)
    // gives 16337 + 31 + 2 = 16370.
    return static_cast<int>(16337u + 31u * static_cast<uint32_t>(x) + static_cast<uint32_t>(y));
  }
  friend auto operator<=>(const IntVector2&, const IntVector2&) = default;
};

}  // namespace tansy::Osprey

template <>
struct std::hash<tansy::Osprey::IntVector2> {
  size_t operator()(const tansy::Osprey::IntVector2& v) const noexcept {
    return static_cast<size_t>(v.GetHashCode());
  }
};
