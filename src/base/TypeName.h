#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace tansy {

/// Converts the name that the compiler gives a type (`std::type_info::name`) to the name as written in code,
/// without the project's root namespace: "MergeItem", "Osprey::Addressable::SelfReleaseInstance".
std::string ReadableTypeName(const char* systemName);

template <class T>
const std::string& FullTypeName() {
  static const std::string name = ReadableTypeName(typeid(T).name());
  return name;
}

/// Returns the part after the last "::", such as "SelfReleaseInstance".
std::string_view ShortTypeName(std::string_view fullName);

template <class T>
std::string_view TypeName() {
  return ShortTypeName(FullTypeName<T>());
}

}  // namespace tansy
