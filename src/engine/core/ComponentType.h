#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Members.h"
#include "base/TypeName.h"

namespace tansy {

class Component;

/// The callbacks that a component type overrides. Known when the type is, so
/// that an object without a frame callback costs nothing in a frame.
enum class Callback : uint32_t {
  Begin = 1 << 0,
  FixedStep = 1 << 1,
  Frame = 1 << 2,
  LateFrame = 1 << 3,
  AppPause = 1 << 4,
  AppFocus = 1 << 5,
  AppQuit = 1 << 6,
  Press = 1 << 7,
  Release = 1 << 8,
  Tap = 1 << 9,
  DragBegin = 1 << 10,
  DragMove = 1 << 11,
  DragEnd = 1 << 12,
  DragCancel = 1 << 13,
  Scroll = 1 << 14,
  NativeMessage = 1 << 15,
  TouchPointValid = 1 << 16,
  TriggerEnter = 1 << 17,
  Hover = 1 << 18,
};
constexpr uint32_t operator|(Callback a, Callback b) {
  return static_cast<uint32_t>(a) | static_cast<uint32_t>(b);
}
constexpr uint32_t operator|(uint32_t a, Callback b) { return a | static_cast<uint32_t>(b); }

/// What the engine knows of one component type. One exists for each type and
/// lives as long as the process.
class ComponentType {
 public:
  /// The name as the code has it, such as "Osprey::UI::UIBase"; `Name` is its last part.
  std::string fullName;
  std::string_view name;
  uint32_t index = 0;
  uint32_t callbacks = 0;
  /// The declared fields; null for a type without a list.
  const MemberList& (*members)() = nullptr;
  /// Null for a type that only stands as a base.
  Component* (*make)() = nullptr;
  /// The address that the declared fields count from.
  void* (*record)(Component& component) = nullptr;
  size_t size = 0;

  bool Has(Callback callback) const { return callbacks & static_cast<uint32_t>(callback); }

  /// By full or last name; null when no registered type has it.
  static const ComponentType* Find(std::string_view name);
  /// Every type that the program knows so far, by its index.
  static const std::vector<ComponentType*>& All();

  /// The active components of this type, in no order.
  std::vector<Component*> active;

  static ComponentType& Register(const std::type_info& type, size_t size, uint32_t callbacks,
                                 const MemberList& (*members)(), Component* (*make)(),
                                 void* (*record)(Component& component));
};

template <class T>
constexpr uint32_t OverriddenCallbacks();

template <class T>
ComponentType& TypeOf() {
  static ComponentType& type = []() -> ComponentType& {
    const MemberList& (*members)() = nullptr;
    Component* (*make)() = nullptr;
    if constexpr (HasMembers<T>) members = MembersOf<T>;
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
      make = []() -> Component* { return new T(); };
    return ComponentType::Register(typeid(T), sizeof(T), OverriddenCallbacks<T>(), members, make,
                                   [](Component& component) -> void* { return static_cast<T*>(&component); });
  }();
  return type;
}

/// Makes a component type known by its name, for templates. Stands in the
/// type's source file, inside the namespace of the type.
#define COMPONENT(Type) TANSY_COMPONENT(Type, __COUNTER__)
#define TANSY_COMPONENT(Type, number) TANSY_NUMBERED_COMPONENT(Type, number)
#define TANSY_NUMBERED_COMPONENT(Type, number) \
  [[maybe_unused]] static const ::tansy::ComponentType& RegisteredComponent##number = ::tansy::TypeOf<Type>();

}  // namespace tansy
