#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Errors.h"
#include "base/Members.h"
#include "base/Random.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Helpers for lists, maps and texts.
class DataExtensions {
 public:
  /// Unused by this game.
  template <class Container>
  static bool IsNullOrEmpty(const Container& container) {
    return std::empty(container);
  }
  template <class Key, class Value>
  static bool IsNullOrEmpty(const OrderedMap<Key, Value>& map) {
    return map.Empty();
  }

  /// Unused by this game.
  template <class Key, class Value>
  static void SetKeyValue(OrderedMap<Key, Value>& dict, const Key& key, Value value) {
    dict.Set(key, std::move(value));
  }
  template <class List>
  static void Shuffle(List& list) {
    Random::Shuffle(list);
  }

  /// Returns the value of a key as a whole number. Returns `defaultValue` if the key is absent, and 0 if its
  /// value is not a whole number.
  static int GetInt(const Json& dict, std::string_view key, int defaultValue = 0);
  static std::string GetString(const Json& dict, std::string_view key, const std::string& defaultValue = "");

  /// Reads a record from JSON text. Returns a default T if the text is empty or can't be read as a T. Unused
  /// by this game.
  template <class T>
  static T ToSafeDeserializeJson(std::string_view text) {
    try {
      return ReadRecord<T>(Json::Parse(text));
    } catch (const Error&) {
      return T();
    }
  }

  /// Removes the first element and returns it. Throws a UsageError if the list is empty or the element is
  /// nullptr. Unused by this game.
  template <class T>
  static T Dequeue(std::vector<T>& list) {
    if (list.empty() || IsMissing(list.front())) throw UsageError("Can't dequeue from an empty list.");
    T first = std::move(list.front());
    list.erase(list.begin());
    return first;
  }
  template <class T>
  static void Enqueue(std::vector<T>& list, T element) {
    list.push_back(std::move(element));
  }
  template <class T>
  static void Push(std::vector<T>& list, T element) {
    list.push_back(std::move(element));
  }
  /// Removes the last element and returns it. Returns a default element if the list is empty.
  template <class T>
  static T Pop(std::vector<T>& list) {
    if (list.empty()) return T();
    T last = std::move(list.back());
    list.pop_back();
    return last;
  }

 private:
  template <class T>
  static bool IsMissing(const T& element) {
    if constexpr (requires { element == nullptr; })
      return element == nullptr;
    else
      return false;
  }
};

/// Functions for objects that may have been destroyed.
class FenwickExtenstions {
 public:
  /// Activates or deactivates the component's object. Returns false if there is no component.
  static bool SetActive(Ref<Component> component, bool flag);
  static bool SetEnable(Ref<Component> component, bool flag);

  template <class... Arguments>
  static void Dispatch(const std::function<void(Arguments...)>& action,
                       std::type_identity_t<Arguments>... arguments) {
    if (action) action(arguments...);
  }
  /// Returns the object's component of type T, and adds it if there is none. Returns nullptr if there is no
  /// object. Unused by this game.
  template <class T>
  static Ref<T> SafeGetComponent(Ref<SceneObject> object) {
    return object ? object->GetOrAdd<T>() : Ref<T>();
  }
};

}  // namespace tansy
