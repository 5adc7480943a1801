#pragma once

#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <functional>
#include <iterator>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"

namespace tansy {

class CustomJSONDict;
class CustomJSONEntries;
class CustomJSONList;
class CustomJSONTexts;
template <class Value>
class CustomJSONWalk;

/// A node of a JSON document, such as a configuration table, a saved record or an SDK message.
/// A copy is as cheap as two pointers. Copies of an object or array share its contents, so a
/// change through one of them is seen by all. A default node is a missing value (JSON null).
///
///     for (const CustomJSONObject& row : GetConfig("ObjectConfig")) Read(row);
///     for (const auto& [id, row] : GetConfig("SkinConfig").Entries()) skins_[id] = row["icon"].s();
///
/// An object or array may change while a loop runs over it: added elements are visited, removed ones are not.
class CustomJSONObject {
 public:
  /// Texts with at most this many bytes are stored inside the node.
  static constexpr size_t LongestShortText = 14;

  CustomJSONObject() = default;
  CustomJSONObject(std::nullptr_t) {}
  CustomJSONObject(std::string_view text);
  CustomJSONObject(const std::string& text) : CustomJSONObject(std::string_view(text)) {}
  CustomJSONObject(const char* text) : CustomJSONObject(std::string_view(text)) {}
  /// A template that only accepts a bool. With a plain bool parameter, any pointer would be converted to a
  /// bool.
  template <std::same_as<bool> Bool>
  CustomJSONObject(Bool value) : value_{.kind = Kind::Bool} {
    Put(value);
  }
  CustomJSONObject(char value) : CustomJSONObject(std::string_view(&value, 1)) {}
  CustomJSONObject(double value) : value_{.kind = Kind::Double} { Put(value); }
  CustomJSONObject(float value) : value_{.kind = Kind::Single} { Put(value); }
  template <class T>
  requires(std::is_integral_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char>)
      CustomJSONObject(T value)
      : value_{.kind = Kind::Integer} {
    if constexpr (std::is_unsigned_v<T> && sizeof value == sizeof(int64_t)) NeedInteger(value);
    Put(static_cast<int64_t>(value));
  }
  /// Stores an enumeration member as its name.
  template <NamedEnum E>
  CustomJSONObject(E value) : CustomJSONObject(EnumText(value)) {}
  /// Creates an array from a list, or an object from a map. The values are copied.
  template <class T>
  CustomJSONObject(const std::vector<T>& values);
  template <class Key, class T>
  CustomJSONObject(const OrderedMap<Key, T>& values) {
    PutMap(values);
  }
  template <class Key, class T>
  CustomJSONObject(const std::map<Key, T>& values) {
    PutMap(values);
  }

  CustomJSONObject(const CustomJSONObject& other) : value_(other.value_) {
    if (IsShared()) AddReference();
  }
  CustomJSONObject(CustomJSONObject&& other) noexcept : value_(other.value_) {
    other.value_.kind = Kind::Missing;
  }
  /// Assigns a value. Not available for temporary nodes, because `json["key"] = 5` would only change a copy.
  /// Use `Set` instead.
  CustomJSONObject& operator=(CustomJSONObject other) & noexcept {
    std::swap(value_, other.value_);
    return *this;
  }
  ~CustomJSONObject() {
    if (IsShared()) DropReference();
  }

  static CustomJSONObject CreateDict();
  static CustomJSONObject CreateList();
  /// Returns a deep copy: an object or array is written to text and read again.
  CustomJSONObject Clone() const;

  bool isNull() const { return value_.kind == Kind::Missing; }
  explicit operator bool() const { return !isNull(); }
  bool isDict() const { return value_.kind == Kind::Dict; }
  bool isList() const { return value_.kind == Kind::List; }
  bool isText() const { return value_.kind == Kind::ShortText || value_.kind == Kind::LongText; }
  bool isBool() const { return value_.kind == Kind::Bool; }
  bool isInteger() const { return value_.kind == Kind::Integer; }
  bool isDouble() const { return value_.kind == Kind::Double || value_.kind == Kind::Single; }
  /// Returns the object that the node refers to, or nullptr if the node is not an object. Not available for
  /// temporary nodes, because the result may be destroyed together with the node.
  CustomJSONDict* dict() const& { return isDict() ? Get<CustomJSONDict*>() : nullptr; }
  CustomJSONDict* dict() const&& = delete;
  /// Returns the array that the node refers to, or nullptr if the node is not an array. Not available for
  /// temporary nodes.
  CustomJSONList* list() const& { return isList() ? Get<CustomJSONList*>() : nullptr; }
  CustomJSONList* list() const&& = delete;
  /// Returns the number of entries of an object or of elements of an array. Those that are JSON null count,
  /// too. Returns -1 for any other value.
  int count() const;

  /// Begins a loop over the elements of an array or the values of an object. The loop is empty for any other
  /// value.
  CustomJSONWalk<CustomJSONObject> begin() const;
  std::default_sentinel_t end() const { return {}; }
  /// Returns the keys and values of an object, for use in a loop. The range is empty for any other value.
  CustomJSONEntries Entries() const;

  // Functions that read or change the entries of an object by key. If the key is absent, `Get` and `[]`
  // return a missing value (JSON null). All raise a UsageError if the node is not an object.
  CustomJSONObject Get(std::string_view key) const;
  CustomJSONObject operator[](std::string_view key) const { return Get(key); }
  CustomJSONObject operator[](const char* key) const { return Get(std::string_view(key)); }
  bool TryGet(std::string_view key, CustomJSONObject& json) const;
  /// Sets the value of a key. A new key is appended; an existing one keeps its place.
  void Add(std::string_view key, CustomJSONObject value);
  void Set(std::string_view key, CustomJSONObject value) { Add(key, std::move(value)); }
  void Remove(std::string_view key);
  /// Unused by this game.
  void ChangeKeyName(std::string_view beforeName, std::string_view newName);

  // Functions that read or change the elements of an array by index. If there is no such element, `Get` and
  // `[]` return a missing value (JSON null). All raise a UsageError if the node is not an array.
  CustomJSONObject Get(int index) const;
  CustomJSONObject operator[](int index) const { return Get(index); }
  /// Replaces an element. If the array is too short, it is first filled up with JSON null.
  void Set(int index, CustomJSONObject item);
  void Add(CustomJSONObject item);
  void RemoveAt(int index);

  // Functions that convert the value. Texts are parsed. Real numbers are rounded to whole ones, halves to the
  // even number: 2.5 gives 2. A missing value gives 0 or false, but `s` raises a UsageError for it. If a
  // value can't be converted, the functions raise a FormatError, RangeError or ArgumentError.
  std::string s() const;
  bool b() const;
  int64_t l() const;
  int32_t i() const;
  int16_t si() const;
  double d() const;
  float f() const;

  // Functions that convert the value of a key. They return `def` if the key is absent or its value is JSON
  // null. A value that can't be converted raises an error, even if there is a `def`.
  std::string GetString(std::string_view key, std::string_view def = "") const;
  int32_t GetInt(std::string_view key, int32_t def = 0) const;
  int64_t GetLong(std::string_view key, int64_t def = 0) const;
  float GetFloat(std::string_view key, float def = 0) const;
  /// Unused by this game.
  double GetDouble(std::string_view key, double def = 0) const;
  bool GetBool(std::string_view key, bool def = false) const;

  /// Returns the text without copying it; empty if the node is not a text.
  std::string_view TextView() const& {
    return value_.kind == Kind::ShortText ? std::string_view(value_.bytes, value_.length) : LongTextView();
  }
  std::string_view TextView() const&& = delete;
  /// Returns the JSON text of an object or array. For any other value, returns `s()`.
  std::string ToString() const;

  /// Compares numbers, bools and missing values by value. Objects and arrays are equal if they share their
  /// contents. Not suitable for texts, because even a copy of a text may count as different: use `Equals`.
  friend bool operator==(const CustomJSONObject& a, const CustomJSONObject& b) { return a.IsSame(b); }
  friend bool operator==(const CustomJSONObject& a, std::nullptr_t) { return a.isNull(); }
  /// Not available: a node can't be compared with a text or number directly. Compare `s()` or `i()`, or use
  /// `Equals`.
  template <class Value>
  requires(!std::is_same_v<Value, CustomJSONObject> && !std::is_null_pointer_v<Value>) friend bool operator==(
      const CustomJSONObject&, const Value&) = delete;
  /// Compares texts, numbers and bools by content, objects and arrays by identity. Numbers of different types
  /// are never equal.
  bool Equals(const CustomJSONObject& other) const;
  size_t GetHashCode() const;

 private:
  friend class CustomJSONDict;
  friend class CustomJSONTexts;
  enum class Kind : uint8_t { Missing, Bool, Integer, Single, Double, ShortText, LongText, Dict, List };
  struct LongText;
  std::string_view LongTextView() const;

  bool IsShared() const { return value_.kind >= Kind::LongText; }
  template <class T>
  T Get() const {
    T value;
    std::memcpy(&value, value_.bytes, sizeof value);
    return value;
  }
  /// Checks that a node can hold the number. Raises a RangeError if the number is above 2^63-1, the largest
  /// whole number in a node.
  static void NeedInteger(uint64_t value);
  template <class T>
  void Put(T value) {
    std::memcpy(value_.bytes, &value, sizeof value);
  }
  template <class Map>
  void PutMap(const Map& values) {
    *this = CreateDict();
    for (const auto& [key, value] : values) {
      if constexpr (std::is_convertible_v<decltype(key), std::string_view>)
        Add(key, value);
      else
        Add(CustomJSONObject(key).ToString(), value);
    }
  }
  void AddReference() const;
  void DropReference();
  /// Returns whether two texts are equal. Both nodes must be texts. For speed, the bits of the nodes are
  /// compared first. This is enough for short texts, and for nodes that share a long text.
  bool IsSameText(const CustomJSONObject& other) const {
    using Bits = std::array<uint64_t, 2>;
    return std::bit_cast<Bits>(value_) == std::bit_cast<Bits>(other.value_) ||
           (value_.kind == Kind::LongText && other.value_.kind == Kind::LongText &&
            TextView() == other.TextView());
  }
  bool IsSame(const CustomJSONObject& other) const;
  CustomJSONDict& NeedDict() const;
  CustomJSONList& NeedList() const;
  template <class T>
  T ToInteger() const;

  struct Value {
    alignas(8) char bytes[LongestShortText] = {};
    uint8_t length = 0;
    Kind kind = Kind::Missing;
  };
  Value value_;
};

/// The reference count at the beginning of every object, array and block of texts.
struct CustomJSONShared {
  uint32_t holders = 1;
};

/// The entries of a JSON object, in the order in which their keys were added.
class CustomJSONDict : public CustomJSONShared {
 public:
  struct Entry {
    CustomJSONObject name;
    CustomJSONObject value;
    std::string_view Key() const { return name.TextView(); }
  };

  size_t size() const { return entries_.size(); }
  const Entry& At(size_t index) const { return entries_[index]; }
  std::vector<Entry>::const_iterator begin() const { return entries_.begin(); }
  std::vector<Entry>::const_iterator end() const { return entries_.end(); }
  /// Returns the value of a key, or nullptr if the key is absent.
  CustomJSONObject* Find(std::string_view key);
  void Set(std::string_view key, CustomJSONObject value);
  void Remove(std::string_view key);

  /// Moves the entries of `from`, beginning at index `first`, into this new object. If a key occurs several
  /// times, it keeps its first place and its last value. `rowBefore` makes this faster: if it has the same
  /// keys, none of them can occur twice, and the check for this is skipped.
  void MoveEntriesFrom(std::vector<Entry>& from, size_t first, const CustomJSONDict* rowBefore);

 private:
  static constexpr size_t SearchedInARow = 24;
  std::vector<Entry> entries_;
  /// An index for searches by key. Only created for large objects, at their first search. Sorted rather than
  /// hashed, because text from outside may contain keys whose hashes all collide.
  std::unique_ptr<std::map<std::string, uint32_t, std::less<>>> index_;
};

/// The elements of a JSON array.
class CustomJSONList : public CustomJSONShared {
 public:
  std::vector<CustomJSONObject> items;

  size_t size() const { return items.size(); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
};

struct CustomJSONEntry {
  std::string key;
  CustomJSONObject value;
};

/// An iterator over an object or array. Keeps the object or array alive.
template <class Value>
class CustomJSONWalk {
 public:
  explicit CustomJSONWalk(CustomJSONObject document) : document_(std::move(document)) {}
  Value operator*() const;
  CustomJSONWalk& operator++() {
    ++index_;
    return *this;
  }
  friend bool operator==(const CustomJSONWalk& walk, std::default_sentinel_t) {
    return walk.index_ >= walk.document_.count();
  }

 private:
  CustomJSONObject document_;
  int index_ = 0;
};
template <>
CustomJSONObject CustomJSONWalk<CustomJSONObject>::operator*() const;
template <>
CustomJSONEntry CustomJSONWalk<CustomJSONEntry>::operator*() const;

inline CustomJSONWalk<CustomJSONObject> CustomJSONObject::begin() const {
  return CustomJSONWalk<CustomJSONObject>(*this);
}

/// A range over the entries of an object.
class CustomJSONEntries {
 public:
  explicit CustomJSONEntries(CustomJSONObject object) : object_(std::move(object)) {}
  CustomJSONWalk<CustomJSONEntry> begin() const { return CustomJSONWalk<CustomJSONEntry>(object_); }
  std::default_sentinel_t end() const { return {}; }

 private:
  CustomJSONObject object_;
};
inline CustomJSONEntries CustomJSONObject::Entries() const {
  return CustomJSONEntries(isDict() ? *this : CustomJSONObject());
}

/// Creates the texts of one document. Long texts are stored together in blocks of memory. A block is freed
/// when no text in it is used any more.
class CustomJSONTexts {
 public:
  explicit CustomJSONTexts(size_t blockSize) : blockSize_(blockSize) {}
  ~CustomJSONTexts() { DropReference(); }
  CustomJSONTexts(const CustomJSONTexts&) = delete;
  CustomJSONObject Make(std::string_view text);

 private:
  void Begin(size_t size);
  void DropReference();

  size_t blockSize_;
  char* block_ = nullptr;
  size_t used_ = 0;
  size_t size_ = 0;
};

template <class T>
CustomJSONObject::CustomJSONObject(const std::vector<T>& values) {
  *this = CreateList();
  for (const auto& value : values) list()->items.emplace_back(static_cast<T>(value));
}

// Makes `CustomJSONObject` also available as `Tamsinkit::Utils::CustomJSONObject`.
namespace Tamsinkit::Utils {
using tansy::CustomJSONObject;
}

}  // namespace tansy
