#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>

namespace tansy {

/// Base class of everything that a Ref can point to, such as scene objects and components.
class Referable {
 public:
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

  /// Returns an id that no other object in this process has or has had.
  uint64_t ReferenceId() const { return uint64_t{generation_} << 32 | slot_; }
  /// Whether references to this object still find it.
  bool IsAlive() const { return Generations[slot_] == generation_; }

 protected:
  Referable();
  ~Referable() { InvalidateReferences(); }
  /// Makes all references to this object read as null from now on.
  void InvalidateReferences();

 private:
  template <class T>
  friend class Ref;

  /// The current generation number of each slot. When an object is destroyed, its slot gets the next number,
  /// and another object can use it. A reference whose number differs has lost its target.
  static uint32_t* Generations;

  uint32_t slot_;
  uint32_t generation_;
};

/// Raises a MissingObjectError for a null reference. `reference` points to the `Ref`; the message names the
/// field in which it is stored.
[[noreturn]] void ThrowMissingObject(const char* typeName, const void* reference);
/// Returns the name of the field at a memory address, or an empty string if it is unknown. Set when the
/// engine starts.
extern std::string (*FieldAt)(const void* address);

template <class U, class T>
concept PointsAlsoTo = !std::is_same_v<U, T> && std::is_convertible_v<U*, T*>;

/// A reference that does not own its target. An object that is destroyed still exists until the end of the
/// frame; after that, references to it read as null. Dereferencing a null reference raises a
/// MissingObjectError. The engine catches errors in the callbacks of components and logs them. Copying a
/// reference is as cheap as copying two pointers.
template <class T>
class Ref {
 public:
  constexpr Ref() = default;
  constexpr Ref(std::nullptr_t) {}
  Ref(T* target) : target_(target) {
    if (!target) return;
    slot_ = static_cast<const Referable*>(target)->slot_;
    generation_ = static_cast<const Referable*>(target)->generation_;
  }
  Ref(T& target) : Ref(&target) {}
  template <PointsAlsoTo<T> U>
  Ref(const Ref<U>& other) : target_(other.target_), slot_(other.slot_), generation_(other.generation_) {}

  /// Returns the target; nullptr if it is destroyed or was never set.
  T* Get() const { return Exists() ? target_ : nullptr; }
  bool Exists() const { return generation_ != 0 && Referable::Generations[slot_] == generation_; }
  explicit operator bool() const { return Exists(); }
  T& operator*() const {
    if (!Exists()) ThrowMissingObject(typeid(T).name(), this);
    return *target_;
  }
  T* operator->() const { return &**this; }

  /// Returns an id of the target, which stays the same after the target is destroyed; 0 for a reference that
  /// never had a target.
  uint64_t Id() const { return uint64_t{generation_} << 32 | slot_; }

  /// Null references are equal, even if they had different targets. In sets and maps, references are compared
  /// by `Id` instead, so that a key does not change when its target is destroyed.
  template <class U>
  friend bool operator==(const Ref& a, const Ref<U>& b) {
    return a.Exists() ? a.Id() == b.Id() : !b.Exists();
  }
  friend bool operator==(const Ref& a, const Referable& b) { return a.Exists() && a.Id() == b.ReferenceId(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Exists(); }

 private:
  template <class U>
  friend class Ref;

  T* target_ = nullptr;
  uint32_t slot_ = 0;
  uint32_t generation_ = 0;
};

}  // namespace tansy

template <class T>
struct std::equal_to<tansy::Ref<T>> {
  bool operator()(const tansy::Ref<T>& a, const tansy::Ref<T>& b) const noexcept { return a.Id() == b.Id(); }
};
template <class T>
struct std::hash<tansy::Ref<T>> {
  size_t operator()(const tansy::Ref<T>& reference) const noexcept {
    return std::hash<uint64_t>()(reference.Id());
  }
};
template <class T>
struct std::less<tansy::Ref<T>> {
  bool operator()(const tansy::Ref<T>& a, const tansy::Ref<T>& b) const noexcept { return a.Id() < b.Id(); }
};
