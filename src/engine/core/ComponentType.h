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

/// The callbacks that a component type can override, used as bits of `ComponentType::callbacks`. They are
/// determined at registration, so that a component without a frame callback costs nothing in a frame.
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

/// The engine's description of a component type. Each type has one
/// instance, which lives as long as the process.
class ComponentType {
 public:
  /// The C++ name without the namespace `tansy`, such as "Osprey::UI::UIBase".
  std::string fullName;
  /// The last part of `fullName`, such as "UIBase".
  std::string_view name;
  uint32_t index = 0;
  uint32_t callbacks = 0;
  /// Returns the fields of the type that templates can set. Null if the type declares none.
  const MemberList& (*members)() = nullptr;
  /// Creates a component. Null if the type is abstract or has no default constructor.
  Component* (*make)() = nullptr;
  /// Returns the address of the component as an object of its own type. `ReadMembers` needs it to find the
  /// fields.
  void* (*record)(Component& component) = nullptr;
  size_t size = 0;

  bool Has(Callback callback) const { return callbacks & static_cast<uint32_t>(callback); }

  /// Returns the registered type with this `fullName` or `name`. Null if there is none.
  static const ComponentType* Find(std::string_view name);
  /// Returns all types registered so far, ordered by `index`.
  static const std::vector<ComponentType*>& All();

  /// The active components of exactly this type, in no particular order.
  std::vector<Component*> active;
  /// Flags in which DrawList keeps what kind of component this is. 0 until it has determined them.
  mutable uint16_t drawKinds = 0;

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

/// Registers a component type, so that templates can create it by name.
/// Belongs in the type's source file, inside the type's namespace.
#define COMPONENT(Type) TANSY_COMPONENT(Type, __COUNTER__)
#define TANSY_COMPONENT(Type, number) TANSY_NUMBERED_COMPONENT(Type, number)
#define TANSY_NUMBERED_COMPONENT(Type, number) \
  [[maybe_unused]] static const ::tansy::ComponentType& RegisteredComponent##number = ::tansy::TypeOf<Type>();

}  // namespace tansy
