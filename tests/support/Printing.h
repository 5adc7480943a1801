#pragma once

#include <ostream>

#include "base/Vectors.h"

// With these functions, a failing test prints a value in readable form instead of its bytes. GoogleTest finds
// them because they are in the namespace of the value's type.

namespace glm {

template <length_t N, class T, qualifier Q>
void PrintTo(const vec<N, T, Q>& vector, std::ostream* out) {
  for (length_t i = 0; i < N; ++i) *out << (i ? ", " : "(") << vector[i];
  *out << ")";
}

template <class T, qualifier Q>
void PrintTo(const qua<T, Q>& turn, std::ostream* out) {
  *out << "(" << turn.x << ", " << turn.y << ", " << turn.z << "; " << turn.w << ")";
}

}  // namespace glm

namespace tansy {

inline void PrintTo(const Color& color, std::ostream* out) {
  *out << "rgba(" << color.r << ", " << color.g << ", " << color.b << ", " << color.a << ")";
}

inline void PrintTo(const Area& area, std::ostream* out) {
  *out << area.width << " x " << area.height << " at (" << area.x << ", " << area.y << ")";
}

}  // namespace tansy
