#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>

namespace tansy {

/// What a Ref can point to: scene objects and their components.
class Referable {
 public:
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

  /// Unique among everything that ever lived in this process.
  uint64_t ReferenceId() const { return uint64_t{generation_} << 32 | slot_; }
  /// Whether references to this still find it.
  bool IsAlive() const { return Generations[slot_] == generation_; }

 protected:
  Referable();
  ~Referable() { Retire(); }
  /// From now on every reference to this reads as none.
  void Retire();

 private:
  template <class T>
  friend class Ref;

  /// The living generation of each slot. A slot is used again with the next one.
  static uint32_t* Generations;

  uint32_t slot_;
  uint32_t generation_;
};

/// Raises the MissingObjectError of the reference at this address, which names nothing any more.
[[noreturn]] void ThrowMissingObject(const char* typeName, const void* reference);
/// Tells which field lies at an address, or nothing. The engine knows that, from its start on.
extern std::string (*FieldAt)(const void* address);

template <class U, class T>
concept PointsAlsoTo = !std::is_same_v<U, T> && std::is_convertible_v<U*, T*>;

/// A reference that does not own. It reads as none once its target is really
/// destroyed, and using none raises a MissingObjectError, which the engine
/// catches at the callback that did it. Copying is as cheap as copying two words.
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

  /// The target, or null.
  T* Get() const { return Exists() ? target_ : nullptr; }
  bool Exists() const { return generation_ != 0 && Referable::Generations[slot_] == generation_; }
  explicit operator bool() const { return Exists(); }
  T& operator*() const {
    if (!Exists()) ThrowMissingObject(typeid(T).name(), this);
    return *target_;
  }
  T* operator->() const { return &**this; }

  /// Stays valid and unique after the target's end, for use as a key. 0 for a
  /// reference that never had a target.
  uint64_t Id() const { return uint64_t{generation_} << 32 | slot_; }

  /// Two references that read as none are equal, whatever they named before. As keys
  /// they stay apart: there they go by their ids.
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
