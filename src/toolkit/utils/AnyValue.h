#pragma once

#include <any>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace tansy {

/// A value of any type that is passed to a callback. Texts of all types are converted to std::string. nullptr
/// stands for no value.
struct AnyValue {
  AnyValue() = default;
  AnyValue(std::nullptr_t) {}
  template <class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, AnyValue>) AnyValue(T&& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
      any = std::string(std::string_view(value));
    else
      any = std::forward<T>(value);
  }

  std::any any;
};

}  // namespace tansy
