#pragma once

#include <functional>
#include <memory>
#include <set>
#include <type_traits>
#include <typeindex>
#include <vector>

namespace tansy {

/// The registered classes that implement an interface. Each class registers itself in its own source file,
/// for example with `DATA_MODEL`.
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

/// Lists the registered classes that implement an interface, and finds out which classes derive from others.
class ReflectionUtils {
 public:
  /// Returns a factory for each registered class that implements the interface.
  template <class Interface>
  static std::vector<ReflectionType::Maker<Interface>> GetTypesByInterface() {
    return ReflectionType::InterfaceTypes<Interface>();
  }

  template <class Source, class Target>
  static constexpr bool IsSubType() {
    return std::is_base_of_v<Target, Source> && !std::is_same_v<Source, Target>;
  }

  /// Returns the given types without those that are a base class of another given type. Types that don't
  /// implement the interface are always returned.
  /// Unused by this game.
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
