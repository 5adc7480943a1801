#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/Errors.h"

namespace tansy {

/// A map that keeps the order in which keys were added; replacing a value
/// keeps its place. Used where the order shows in saved text, in draws or on
/// screen. Small maps are searched in a row, larger ones through an index.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;
  using iterator = typename std::vector<Entry>::iterator;
  using const_iterator = typename std::vector<Entry>::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Set(entry.first, entry.second);
  }

  size_t Count() const { return entries_.size(); }
  bool Empty() const { return entries_.empty(); }
  bool Has(const Key& key) const { return IndexOf(key) != None; }

  /// The value, or null when the key is absent.
  Value* Find(const Key& key) {
    const size_t index = IndexOf(key);
    return index == None ? nullptr : &entries_[index].second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  /// Raises a MissingKeyError for an absent key.
  const Value& At(const Key& key) const {
    if (const Value* value = Find(key)) return *value;
    throw MissingKeyError("The map has no such key.");
  }
  Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
  /// The value, added with its default when the key is absent.
  Value& operator[](const Key& key) {
    if (Value* value = Find(key)) return *value;
    Append(key, Value());
    return entries_.back().second;
  }
  void Set(const Key& key, Value value) {
    if (Value* present = Find(key))
      *present = std::move(value);
    else
      Append(key, std::move(value));
  }
  /// Raises a DuplicateKeyError for a key that is present.
  void Add(const Key& key, Value value) {
    if (Has(key)) throw DuplicateKeyError("The map has this key already.");
    Append(key, std::move(value));
  }
  bool Remove(const Key& key) {
    const size_t index = IndexOf(key);
    if (index == None) return false;
    entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(index));
    index_.clear();
    return true;
  }
  void Clear() {
    entries_.clear();
    index_.clear();
  }

  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }
  const Entry& EntryAt(size_t index) const { return entries_.at(index); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

 private:
  static constexpr size_t None = static_cast<size_t>(-1);
  static constexpr size_t SearchedInARow = 12;

  size_t IndexOf(const Key& key) const {
    if (entries_.size() <= SearchedInARow) {
      for (size_t i = 0; i < entries_.size(); ++i)
        if (entries_[i].first == key) return i;
      return None;
    }
    if (index_.empty())
      for (size_t i = 0; i < entries_.size(); ++i) index_.emplace(entries_[i].first, i);
    const auto found = index_.find(key);
    return found == index_.end() ? None : found->second;
  }
  void Append(const Key& key, Value value) {
    entries_.emplace_back(key, std::move(value));
    if (!index_.empty()) index_.emplace(key, entries_.size() - 1);
  }

  std::vector<Entry> entries_;
  mutable std::unordered_map<Key, size_t> index_;
};

}  // namespace tansy
