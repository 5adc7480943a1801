#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/EnumNames.h"
#include "base/Errors.h"

namespace tansy {

/// Returns the key as a text for error messages.
template <class Key>
std::string KeyText(const Key& key) {
  if constexpr (std::is_convertible_v<const Key&, std::string_view>)
    return "\"" + std::string(std::string_view(key)) + "\"";
  else if constexpr (NamedEnum<Key>)
    return EnumText(key);
  else if constexpr (std::is_integral_v<Key> || std::is_enum_v<Key>)
    return std::to_string(static_cast<int64_t>(key));
  else
    return "like this";
}

/// Common base of the ordered map and the ordered set: entries in the order in which they were added,
/// found by their keys. A small container is searched linearly, a larger one through an index.
template <class Key, class Entry>
class OrderedEntries {
 public:
  using const_iterator = typename std::vector<Entry>::const_iterator;

  size_t Count() const { return entries_.size(); }
  bool Empty() const { return entries_.empty(); }
  bool Has(const Key& key) const { return IndexOf(key) != None; }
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

  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }
  const Entry& EntryAt(size_t index) const { return entries_.at(index); }

 protected:
  static constexpr size_t None = static_cast<size_t>(-1);

  size_t IndexOf(const Key& key) const {
    if (entries_.size() <= SearchedInARow) {
      for (size_t i = 0; i < entries_.size(); ++i)
        if (std::equal_to<Key>()(KeyOf(entries_[i]), key)) return i;
      return None;
    }
    if (index_.empty())
      for (size_t i = 0; i < entries_.size(); ++i) index_.emplace(KeyOf(entries_[i]), i);
    const auto found = index_.find(key);
    return found == index_.end() ? None : found->second;
  }
  void Append(Entry entry) {
    entries_.push_back(std::move(entry));
    if (!index_.empty()) index_.emplace(KeyOf(entries_.back()), entries_.size() - 1);
  }

  std::vector<Entry> entries_;

 private:
  static constexpr size_t SearchedInARow = 12;

  static const Key& KeyOf(const Entry& entry) {
    if constexpr (std::is_same_v<Key, Entry>)
      return entry;
    else
      return entry.first;
  }

  /// The position of each entry by its key; built when first needed. Sorted, not hashed: keys from outside
  /// could be chosen so that all their hashes collide, and each search would be slow.
  mutable std::map<Key, size_t> index_;
};

/// A map that keeps the order in which keys were added. Replacing a value keeps its place. Used where the
/// order matters: in saved text, on screen, and for random choices.
template <class Key, class Value>
class OrderedMap : public OrderedEntries<Key, std::pair<Key, Value>> {
  using Entries = OrderedEntries<Key, std::pair<Key, Value>>;
  using Entries::entries_;

 public:
  using Entry = std::pair<Key, Value>;
  using iterator = typename std::vector<Entry>::iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Set(entry.first, entry.second);
  }

  /// Returns the value for the key, or nullptr if the key is absent.
  Value* Find(const Key& key) {
    const size_t index = Entries::IndexOf(key);
    return index == Entries::None ? nullptr : &entries_[index].second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  /// Returns the value for the key. Raises a MissingKeyError if the key is absent.
  const Value& At(const Key& key) const {
    if (const Value* value = Find(key)) return *value;
    throw MissingKeyError("The map has no key " + KeyText(key) + ".");
  }
  Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
  /// Returns the value for the key. If the key is absent, first adds it with a default value.
  Value& operator[](const Key& key) {
    if (Value* value = Find(key)) return *value;
    Entries::Append({key, Value()});
    return entries_.back().second;
  }
  void Set(const Key& key, Value value) {
    if (Value* present = Find(key))
      *present = std::move(value);
    else
      Entries::Append({key, std::move(value)});
  }
  /// Adds an entry. Raises a DuplicateKeyError if the key is present.
  void Add(const Key& key, Value value) {
    if (Entries::Has(key)) throw DuplicateKeyError("The map has the key " + KeyText(key) + " already.");
    Entries::Append({key, std::move(value)});
  }

  using Entries::begin;
  using Entries::end;
  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }
};

/// A set that keeps the order in which values were added. Stored in JSON as a list.
template <class T>
class OrderedSet : public OrderedEntries<T, T> {
 public:
  OrderedSet() = default;
  OrderedSet(std::initializer_list<T> values) {
    for (const T& value : values) Add(value);
  }

  /// Adds a value. If it is already present, changes nothing and returns false.
  bool Add(T value) {
    if (this->Has(value)) return false;
    this->Append(std::move(value));
    return true;
  }

  friend bool operator==(const OrderedSet& a, const OrderedSet& b) { return a.entries_ == b.entries_; }
};

}  // namespace tansy
