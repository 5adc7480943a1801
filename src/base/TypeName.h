#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace tansy {

/// A type's name as the code has it, without the project's root namespace:
/// "MergeItem", "Osprey::Addressable::SelfReleaseInstance".
std::string ReadableTypeName(const char* systemName);

template <class T>
const std::string& FullTypeName() {
  static const std::string name = ReadableTypeName(typeid(T).name());
  return name;
}

/// The name behind the last "::": "SelfReleaseInstance".
std::string_view ShortTypeName(std::string_view fullName);

template <class T>
std::string_view TypeName() {
  return ShortTypeName(FullTypeName<T>());
}

}  // namespace tansy
