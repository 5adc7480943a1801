#pragma once

#include <algorithm>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

#include "base/Members.h"

namespace tansy::Osprey {

/// A map that data assets keep as two lists, keys and values at equal positions. The map counts
/// while the game runs; the lists mirror it when it is saved. Only the catalogue of `AudioService`
/// has one.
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
  /// Raises a MissingKeyError.
  const TValue& operator[](const TKey& key) const { return dictionary_.At(key); }
  void Set(const TKey& key, TValue value) { dictionary_.Set(key, std::move(value)); }
  /// Raises a DuplicateKeyError.
  void Add(const TKey& key, TValue value) { dictionary_.Add(key, std::move(value)); }
  void Add(const std::pair<TKey, TValue>& pair) { Add(pair.first, pair.second); }
  bool Remove(const TKey& key) { return dictionary_.Remove(key); }
  /// Only where the key has this very value.
  bool Remove(const std::pair<TKey, TValue>& pair) { return Contains(pair) && Remove(pair.first); }
  bool TryGetValue(const TKey& key, TValue& value) const {
    const TValue* const found = dictionary_.Find(key);
    if (found) value = *found;
    return found != nullptr;
  }
  void Clear() { dictionary_.Clear(); }
  /// Both see later changes.
  auto Keys() const { return std::views::keys(dictionary_); }
  auto Values() const { return std::views::values(dictionary_); }
  /// From that place of the array on; a RangeError when it is too short.
  void CopyTo(std::span<std::pair<TKey, TValue>> array, size_t arrayIndex) const {
    if (arrayIndex > array.size() || array.size() - arrayIndex < dictionary_.Count())
      throw RangeError("The array is too short for the pairs.");
    std::ranges::copy(dictionary_, array.begin() + static_cast<std::ptrdiff_t>(arrayIndex));
  }
  auto begin() const { return dictionary_.begin(); }
  auto end() const { return dictionary_.end(); }

  /// Gives each value the new key at its position; nothing when the counts differ.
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
  /// What stands in only one of the lists is left out.
  virtual void OnAfterDeserialize() {
    dictionary_.Clear();
    for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i) dictionary_.Set(keys[i], values[i]);
  }

  // As data assets call them.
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
