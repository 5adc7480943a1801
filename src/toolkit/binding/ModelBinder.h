#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Delegate.h"
#include "toolkit/binding/ModelPropKey.h"
#include "toolkit/utils/AnyValue.h"
#include "toolkit/utils/DataUtil.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// A change of a model's property. The listeners of `propKey` are called with `changeValue`.
struct ModelPropChangedData {
  std::string propKey;
  AnyValue changeValue;
  /// The remaining seconds until the change is delivered, counted down in each frame.
  float delay = 0;
};

/// Tells views that a property of a model has changed. Views add a listener with `BindProp`; the model calls
/// `OnPropChanged` after each change. The listeners are called at once, or after `delay` seconds. Keys are
/// texts; the game uses the names of `ModelPropKey`.
class ModelBinder : public SceneSingleton<ModelBinder> {
 public:
  using PropChangedListener = Delegate<const std::any&>;

  /// Adds a listener for a property. A listener that is added twice is called twice.
  static void BindProp(std::string_view propKey, const PropChangedListener& l);
  static void BindProp(ModelPropKey propKey, const PropChangedListener& l) { BindProp(EnumText(propKey), l); }
  static void UnbindProp(std::string_view propKey, const PropChangedListener& l);
  static void UnbindProp(ModelPropKey propKey, const PropChangedListener& l) {
    UnbindProp(EnumText(propKey), l);
  }
  static void OnPropChanged(std::string_view propKey, AnyValue changeValue, float delay = 0);
  static void OnPropChanged(ModelPropKey propKey, AnyValue changeValue, float delay = 0) {
    OnPropChanged(EnumText(propKey), std::move(changeValue), delay);
  }
  static void OnPropChanged(const std::shared_ptr<ModelPropChangedData>& changedData);

  /// Calls the listeners for the delayed changes that are due, beginning with the newest change.
  void OnFrame() override;

 private:
  void InvokeListeners(const std::string& propKey, const std::any& changeValue);

  std::unordered_map<std::string, Multicast<const std::any&>> _listeners;
  std::vector<std::shared_ptr<ModelPropChangedData>> _delayedEvents;
};

/// A `ModelBinder` for keys and messages of any types, without delays. An `int` is also allowed as a key; it
/// never matches an enum key with the same number. Unused by this game.
template <class KeyType, class... Messages>
class TypedModelBinder : public EnumChecker<KeyType> {
 public:
  using Callback = Delegate<Messages...>;

  static void Bind(const KeyType& key, const Callback& callback) { (*_listeners)[key].Add(callback); }
  static void Unbind(const KeyType& key, const Callback& callback) { Remove(*_listeners, key, callback); }
  static void Invoke(const KeyType& key, Messages... messages) { Call(*_listeners, key, messages...); }

  static void Bind(int key, const Callback& callback) requires(!std::is_same_v<KeyType, int>) {
    (*_enumListeners)[key].Add(callback);
  }
  static void Unbind(int key, const Callback& callback) requires(!std::is_same_v<KeyType, int>) {
    Remove(*_enumListeners, key, callback);
  }
  static void Invoke(int key, Messages... messages) requires(!std::is_same_v<KeyType, int>) {
    Call(*_enumListeners, key, messages...);
  }

 private:
  template <class Key>
  using Table = std::unordered_map<Key, Multicast<Messages...>>;

  template <class Key>
  static void Remove(Table<Key>& table, const Key& key, const Callback& callback) {
    const auto found = table.find(key);
    if (found == table.end()) return;
    found->second.Remove(callback);
    if (found->second.Empty()) table.erase(found);
  }
  template <class Key>
  static void Call(Table<Key>& table, const Key& key, Messages... messages) {
    const auto found = table.find(key);
    if (found == table.end()) return;
    // The callbacks are called through a copy of their list, because the original list is deleted when a
    // callback removes the last callback of the key.
    const Multicast<Messages...> callbacks = found->second;
    callbacks.Raise(messages...);
  }

  static inline RunState<Table<KeyType>> _listeners;
  static inline RunState<Table<int>> _enumListeners;
};

}  // namespace tansy
