#pragma once

#include <type_traits>

#include "base/Vectors.h"

namespace tansy {

class Component;

/// A value of a component that tweens can change, as up to four numbers.
class TweenProperty {
 public:
  virtual Vec4 Read(const Component& target) const = 0;
  virtual void Write(Component& target, const Vec4& value) const = 0;

  /// Whether the numbers are angles in degrees, which turn the shorter way round.
  const bool isTurn;

 protected:
  constexpr explicit TweenProperty(bool turns = false) : isTurn(turns) {}
  ~TweenProperty() = default;
};

inline Vec4 ToNumbers(float value) { return {value, 0, 0, 0}; }
inline Vec4 ToNumbers(Vec2 value) { return {value, 0, 0}; }
inline Vec4 ToNumbers(Vec3 value) { return {value, 0}; }
inline Vec4 ToNumbers(Color value) { return {value.r, value.g, value.b, value.a}; }

inline void FromNumbers(const Vec4& numbers, float& value) { value = numbers.x; }
inline void FromNumbers(const Vec4& numbers, Vec2& value) { value = Vec2(numbers); }
inline void FromNumbers(const Vec4& numbers, Vec3& value) { value = Vec3(numbers); }
inline void FromNumbers(const Vec4& numbers, Color& value) {
  value = {numbers.x, numbers.y, numbers.z, numbers.w};
}

/// The types that can be derived from a getter such as `&ColorEffect::Factor`: the type of its component,
/// that of its value, and that of the matching setter.
template <auto Get>
struct Getter;
template <class Owner, class Type, Type (Owner::*Get)() const>
struct Getter<Get> {
  using Target = Owner;
  using Value = Type;
  using Setter = void (Owner::*)(Type);
};

/// A property with a getter and a setter. `Part` selects one number of a vector; -1 is the whole value.
template <auto Get, typename Getter<Get>::Setter Set, int Part = -1>
class MemberProperty final : public TweenProperty {
  using Whole = typename Getter<Get>::Value;
  using Owner = typename Getter<Get>::Target;

 public:
  using Value = std::conditional_t < Part<0, Whole, float>;

  constexpr explicit MemberProperty(bool turns = false) : TweenProperty(turns) {}

  Vec4 Read(const Component& target) const override {
    const Whole whole = (static_cast<const Owner&>(target).*Get)();
    if constexpr (Part < 0)
      return ToNumbers(whole);
    else
      return ToNumbers(whole[Part]);
  }
  void Write(Component& target, const Vec4& numbers) const override {
    Owner& owner = static_cast<Owner&>(target);
    Whole whole;
    if constexpr (Part < 0) {
      FromNumbers(numbers, whole);
    } else {
      whole = (owner.*Get)();
      whole[Part] = numbers.x;
    }
    (owner.*Set)(whole);
  }
};

}  // namespace tansy
