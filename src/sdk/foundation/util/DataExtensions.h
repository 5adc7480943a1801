#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Errors.h"
#include "base/Members.h"
#include "base/Random.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Short ways to work with lists, maps and texts.
class DataExtensions {
 public:
  template <class Container>
  static bool IsNullOrEmpty(const Container& container) {
    return std::empty(container);
  }
  template <class Key, class Value>
  static bool IsNullOrEmpty(const OrderedMap<Key, Value>& map) {
    return map.Empty();
  }

  template <class Key, class Value>
  static void SetKeyValue(OrderedMap<Key, Value>& dict, const Key& key, Value value) {
    dict.Set(key, std::move(value));
  }
  template <class List>
  static void Shuffle(List& list) {
    Random::Shuffle(list);
  }

  /// The default for an absent key; 0 for a value that is no whole number.
  static int GetInt(const Json& dict, std::string_view key, int defaultValue = 0);
  static std::string GetString(const Json& dict, std::string_view key, const std::string& defaultValue = "");

  /// A new T for a text that is empty or does not read as one.
  template <class T>
  static T ToSafeDeserializeJson(std::string_view text) {
    try {
      return ReadRecord<T>(Json::Parse(text));
    } catch (const Error&) {
      return T();
    }
  }

  /// The first element, taken out; raises a UsageError when there is none.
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
  /// The last element, taken out; a default one when there is none.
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

/// Short ways to work with objects that may be gone.
class FenwickExtenstions {
 public:
  /// Switches the component's object. False when there is none.
  static bool SetActive(Ref<Component> component, bool flag);
  static bool SetEnable(Ref<Component> component, bool flag);

  template <class... Arguments>
  static void Dispatch(const std::function<void(Arguments...)>& action,
                       std::type_identity_t<Arguments>... arguments) {
    if (action) action(arguments...);
  }
  /// The component, added when the object lacks it; none for no object.
  template <class T>
  static Ref<T> SafeGetComponent(Ref<SceneObject> object) {
    return object ? object->GetOrAdd<T>() : Ref<T>();
  }
};

}  // namespace tansy
