#pragma once

#include <algorithm>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

#include "base/Members.h"

namespace tansy::Osprey {

/// A map that data assets store as a list of keys and a list of values. While the game runs, only the map is
/// used; the lists are filled when the asset is saved. Unused by this game.
template <class TKey, class TValue>
class BaseSerializableDictionary {
 public:
  using Map = OrderedMap<TKey, TValue>;
  virtual ~BaseSerializableDictionary() = default;

  const Map& Dictionary() const { return dictionary_; }
  int Count() const { return static_cast<int>(dictionary_.Count()); }
  bool ContainsKey(const TKey& key) const { return dictionary_.Has(key); }
  bool Contains(const std::pair<TKey, TValue>& pair) const {
    const TValue* const value = dictionary_.Find(pair.first);
    return value && *value == pair.second;
  }
  /// Returns the value of a key. Throws a MissingKeyError if the key is absent.
  const TValue& operator[](const TKey& key) const { return dictionary_.At(key); }
  void Set(const TKey& key, TValue value) { dictionary_.Set(key, std::move(value)); }
  /// Adds a key with its value. Throws a DuplicateKeyError if the key exists already.
  void Add(const TKey& key, TValue value) { dictionary_.Add(key, std::move(value)); }
  void Add(const std::pair<TKey, TValue>& pair) { Add(pair.first, pair.second); }
  bool Remove(const TKey& key) { return dictionary_.Remove(key); }
  /// Removes the key if it has exactly this value. Returns false otherwise.
  bool Remove(const std::pair<TKey, TValue>& pair) { return Contains(pair) && Remove(pair.first); }
  bool TryGetValue(const TKey& key, TValue& value) const {
    const TValue* const found = dictionary_.Find(key);
    if (found) value = *found;
    return found != nullptr;
  }
  void Clear() { dictionary_.Clear(); }

  // Views of the keys and of the values, which also show later changes of the map.
  auto Keys() const { return std::views::keys(dictionary_); }
  auto Values() const { return std::views::values(dictionary_); }
  /// Copies all pairs into the array, beginning at `arrayIndex`. Throws a RangeError if the array is too
  /// short.
  void CopyTo(std::span<std::pair<TKey, TValue>> array, size_t arrayIndex) const {
    if (arrayIndex > array.size() || array.size() - arrayIndex < dictionary_.Count())
      throw RangeError("The array is too short for the pairs.");
    std::ranges::copy(dictionary_, array.begin() + static_cast<std::ptrdiff_t>(arrayIndex));
  }
  auto begin() const { return dictionary_.begin(); }
  auto end() const { return dictionary_.end(); }

  /// Replaces the list of keys, and rebuilds the map: each entry of `values` gets the new key at the same
  /// index. Does nothing if the number of keys differs.
  void SetKeys(std::vector<TKey> newkeys) {
    if (newkeys.size() != keys.size()) return;
    keys = std::move(newkeys);
    OnAfterDeserialize();
  }
  virtual void OnBeforeSerialize() {
    keys.clear();
    values.clear();
    for (const auto& [key, value] : dictionary_) {
      keys.push_back(key);
      values.push_back(value);
    }
  }
  /// Rebuilds the map from the list of keys and the list of values. If one list is longer, its additional
  /// entries are ignored.
  virtual void OnAfterDeserialize() {
    dictionary_.Clear();
    for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i) dictionary_.Set(keys[i], values[i]);
  }

  // Called when a data asset is saved or loaded.
  void OnBeforeSave() { OnBeforeSerialize(); }
  void OnAfterLoad() { OnAfterDeserialize(); }

  using MembersSelf = BaseSerializableDictionary;
  static void DescribeMembers(MemberDescription<BaseSerializableDictionary>& members) {
    members.template Add<&BaseSerializableDictionary::keys>("keys");
    members.template Add<&BaseSerializableDictionary::values>("values");
  }

 protected:
  std::vector<TKey> keys;
  std::vector<TValue> values;
  Map dictionary_;
};

}  // namespace tansy::Osprey
