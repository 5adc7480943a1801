#pragma once

#include <vector>

#include "base/Members.h"
#include "base/Vectors.h"

namespace tansy {

/// A smooth curve through keys, each with a time and a value. Between two keys it never goes beyond their
/// values. Two keys at the same time make a jump. Templates and data assets hold it as a list of keys: [[0,
/// 0], [0.7, 1.2], [1, 1]].
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<Vec2> keys);

  bool Empty() const { return keys_.empty(); }
  /// Returns the keys, sorted by time.
  const std::vector<Vec2>& Keys() const { return keys_; }
  /// Returns the time of the last key; 0 without keys.
  float Length() const { return keys_.empty() ? 0 : keys_.back().x; }
  /// Returns the value of the curve at this time. Before the first key, that is the first key's value; after
  /// the last key, the last key's. Returns 0 without keys.
  float Evaluate(float time) const;

 private:
  std::vector<Vec2> keys_;
};

template <>
struct ValueTraits<Curve> {
  static void Read(Curve& curve, const Json& json, ReadContext& context) {
    std::vector<Vec2> keys;
    ValueTraits<std::vector<Vec2>>::Read(keys, json, context);
    curve = Curve(std::move(keys));
  }
  static Json Write(const Curve& curve) { return ValueTraits<std::vector<Vec2>>::Write(curve.Keys()); }
  static bool IsEmpty(const Curve& curve) { return curve.Empty(); }
};

}  // namespace tansy
