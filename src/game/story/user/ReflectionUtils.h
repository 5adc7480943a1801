#pragma once

#include <functional>
#include <memory>
#include <set>
#include <type_traits>
#include <typeindex>
#include <vector>

namespace tansy {

/// Which types there are of an interface. A type registers itself from its own source file, as
/// DATA_MODEL does for the parts of the user model.
class ReflectionType {
 public:
  template <class Interface>
  using Maker = std::function<std::shared_ptr<Interface>()>;

  template <class Interface>
  static std::vector<Maker<Interface>>& InterfaceTypes() {
    static std::vector<Maker<Interface>> types;
    return types;
  }
};

/// Questions about types.
class ReflectionUtils {
 public:
  /// One that makes an object for each registered type; empty for other interfaces.
  template <class Interface>
  static std::vector<ReflectionType::Maker<Interface>> GetTypesByInterface() {
    return ReflectionType::InterfaceTypes<Interface>();
  }

  template <class Source, class Target>
  static constexpr bool IsSubType() {
    return std::is_base_of_v<Target, Source> && !std::is_same_v<Source, Target>;
  }

  /// The given types without those of the interface that another one of them derives from.
  template <class Interface, class... Types>
  static std::set<std::type_index> FilterLeafNodeTypes() {
    std::set<std::type_index> leaves;
    const auto add = [&leaves]<class Type>(std::type_identity<Type>) {
      if (!IsSubType<Type, Interface>() || !(IsSubType<Types, Type>() || ...)) leaves.insert(typeid(Type));
    };
    (add(std::type_identity<Types>()), ...);
    return leaves;
  }
};

}  // namespace tansy
