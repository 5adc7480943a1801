#pragma once

// Defines how each C++ type is read from JSON and written to it. Part of Members.h, which includes this file.

#include <array>
#include <concepts>

#include "base/Members.h"
#include "base/TypeName.h"

namespace tansy {

template <>
struct ValueTraits<bool> {
  static void Read(bool& value, const Json& json, ReadContext& context);
  static Json Write(bool value);
  static bool IsEmpty(bool value) { return !value; }
};

template <std::integral T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (json.IsNull()) return;
    const int64_t number = json.ToLong();
    if (!std::in_range<T>(number))
      throw JsonError(json.ToText() + " is out of range for " + std::string(TypeName<T>()));
    value = static_cast<T>(number);
  }
  static Json Write(T value) { return static_cast<int64_t>(value); }
  static bool IsEmpty(T value) { return value == 0; }
};

template <std::floating_point T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (!json.IsNull()) value = static_cast<T>(json.ToDouble());
  }
  static Json Write(T value) { return value; }
  static bool IsEmpty(T value) { return value == 0; }
};

template <>
struct ValueTraits<std::string> {
  static void Read(std::string& value, const Json& json, ReadContext& context);
  static Json Write(const std::string& value);
  static bool IsEmpty(const std::string& value) { return value.empty(); }
};

template <class T>
concept Enumeration = std::is_enum_v<T>;

/// An enumeration is read from a member's name in any letter case or from its
/// number, and written as the number.
template <Enumeration T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (json.IsNull()) return;
    if constexpr (NamedEnum<T>) {
      if (json.IsText()) {
        if (!TryParseEnum(json.ToText(), value, LetterCase::Any))
          throw JsonError(json.Quoted() + " is no " + std::string(TypeName<T>()));
        return;
      }
    }
    value = static_cast<T>(json.ToLong());
  }
  static Json Write(T value) { return static_cast<int64_t>(value); }
  static bool IsEmpty(T value) { return static_cast<int64_t>(value) == 0; }
};

template <>
struct ValueTraits<Json> {
  static void Read(Json& value, const Json& json, ReadContext&) { value = json; }
  static Json Write(const Json& value) { return value; }
  static bool IsEmpty(const Json& value) { return value.IsNull(); }
};

/// A date is read in any form that `DateTime::TryParse` accepts, and written as ISO 8601.
template <>
struct ValueTraits<DateTime> {
  static void Read(DateTime& value, const Json& json, ReadContext& context);
  static Json Write(const DateTime& value);
  static bool IsEmpty(const DateTime& value) { return value == DateTime::Min; }
};

template <class T>
concept Vector = std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> ||
    std::is_same_v<T, Quaternion>;

/// Reads a list of numbers, or a single number that is assigned to all elements. If the list is too short,
/// the remaining elements keep their values.
void ReadNumbers(float* numbers, int count, const Json& json);
Json WriteNumbers(const float* numbers, int count);

/// A vector is stored as a list of its numbers, such as [1, 2, 3]. A single number is assigned to all of
/// them.
template <Vector T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) { ReadNumbers(&value[0], T::length(), json); }
  static Json Write(const T& value) { return WriteNumbers(&value[0], T::length()); }
  static bool IsEmpty(const T& value) { return value == T(); }
};

/// An area is stored as its lower-left corner and size: [x, y, width, height].
template <>
struct ValueTraits<Area> {
  static void Read(Area& value, const Json& json, ReadContext& context);
  static Json Write(const Area& value);
  static bool IsEmpty(const Area& value) { return value == Area(); }
};

/// A colour is read from a list of 3 or 4 numbers from 0 to 1, from a text "#RRGGBB"
/// or "#RRGGBBAA", or from the name of a palette colour, such as "$honey".
template <>
struct ValueTraits<Color> {
  static void Read(Color& value, const Json& json, ReadContext& context);
  static Json Write(const Color& value);
  static bool IsEmpty(const Color& value) { return value == Color::Clear; }
};

// Lists and maps are read completely before they replace the value of the field. `ReadElements`,
// `WriteElements` and `ReadEntries` take untyped pointers, so that they are compiled once and not for each
// element type.

/// Reads a list into an array. `first` points to an array with room for the whole list. `size` is the size of
/// an element in bytes.
void ReadElements(void* first, size_t size, const Json& json, const ValueType& element, ReadContext& context);
Json WriteElements(const void* first, size_t size, size_t count, const ValueType& element);

template <class T>
void ReadList(std::vector<T>& list, const Json& json, ReadContext& context, const ValueType& element) {
  std::vector<T> read(json.Count());
  ReadElements(read.data(), sizeof(T), json, element, context);
  list = std::move(read);
}
template <class T>
Json WriteList(const std::vector<T>& list, const ValueType& element) {
  return WriteElements(list.data(), sizeof(T), list.size(), element);
}

/// Converts the keys of maps, which are stored as text. Whole numbers and enumerations are written in
/// decimal.
template <class Key>
std::string WriteKey(const Key& key) {
  if constexpr (std::is_same_v<Key, std::string>)
    return key;
  else
    return std::to_string(static_cast<int64_t>(key));
}

using ReadEntry = void (*)(void* map, const JsonMember& member, const ValueType& value, ReadContext& context);
void ReadEntries(void* map, const Json& json, const ValueType& value, ReadContext& context,
                 ReadEntry readEntry);

template <class Key, class Value>
void ReadMap(OrderedMap<Key, Value>& map, const Json& json, ReadContext& context, const ValueType& element) {
  OrderedMap<Key, Value> read;
  ReadEntries(&read, json, element, context,
              [](void* filled, const JsonMember& member, const ValueType& type, ReadContext& where) {
                Value value{};
                type.read(&value, member.value, where);
                Key key{};
                ValueTraits<Key>::Read(key, member.name, where);
                static_cast<OrderedMap<Key, Value>*>(filled)->Set(key, std::move(value));
              });
  map = std::move(read);
}
template <class Key, class Value>
Json WriteMap(const OrderedMap<Key, Value>& map, const ValueType& element) {
  Json::Object members;
  members.reserve(map.Count());
  for (const auto& [key, value] : map) members.push_back({WriteKey(key), element.write(&value)});
  return members;
}

template <class T>
struct ValueTraits<std::vector<T>> {
  static void Read(std::vector<T>& list, const Json& json, ReadContext& context) {
    ReadList(list, json, context, ValueTypeOf<T>());
  }
  static Json Write(const std::vector<T>& list) { return WriteList(list, ValueTypeOf<T>()); }
  static void VisitReferences(std::vector<T>& list, ReferenceVisitor& visitor) {
    for (T& value : list) ValueTypeOf<T>().Visit(&value, visitor);
  }
  static bool IsEmpty(const std::vector<T>& list) { return list.empty(); }
};

/// The elements of std::vector<bool> have no memory addresses, so ReadElements can't fill it directly.
template <>
struct ValueTraits<std::vector<bool>> {
  static void Read(std::vector<bool>& list, const Json& json, ReadContext& context);
  static Json Write(const std::vector<bool>& list);
  static bool IsEmpty(const std::vector<bool>& list) { return list.empty(); }
};

template <class Key, class Value>
struct ValueTraits<OrderedMap<Key, Value>> {
  using Map = OrderedMap<Key, Value>;
  static void Read(Map& map, const Json& json, ReadContext& context) {
    ReadMap(map, json, context, ValueTypeOf<Value>());
  }
  static Json Write(const Map& map) { return WriteMap(map, ValueTypeOf<Value>()); }
  static void VisitReferences(Map& map, ReferenceVisitor& visitor) {
    for (auto& entry : map) ValueTypeOf<Value>().Visit(&entry.second, visitor);
  }
  static bool IsEmpty(const Map& map) { return map.Empty(); }
};

/// A set is stored as a list. Repeated values are dropped.
template <class T>
struct ValueTraits<OrderedSet<T>> {
  static void Read(OrderedSet<T>& set, const Json& json, ReadContext& context) {
    std::vector<T> values;
    ValueTraits<std::vector<T>>::Read(values, json, context);
    set.Clear();
    for (T& value : values) set.Add(std::move(value));
  }
  static Json Write(const OrderedSet<T>& set) {
    return ValueTraits<std::vector<T>>::Write({set.begin(), set.end()});
  }
  static bool IsEmpty(const OrderedSet<T>& set) { return set.Empty(); }
};

/// An optional value. If it is absent, null is stored.
template <class T>
struct ValueTraits<std::optional<T>> {
  static void Read(std::optional<T>& value, const Json& json, ReadContext& context) {
    std::optional<T> read;
    if (!json.IsNull()) ValueTraits<T>::Read(read.emplace(), json, context);
    value = std::move(read);
  }
  static Json Write(const std::optional<T>& value) {
    return value ? Json(ValueTraits<T>::Write(*value)) : Json();
  }
  static void VisitReferences(std::optional<T>& value, ReferenceVisitor& visitor) {
    if (value) ValueTypeOf<T>().Visit(&*value, visitor);
  }
  static bool IsEmpty(const std::optional<T>& value) { return !value; }
};

/// A shared pointer to a record, or nullptr. Reading always creates a new record. The copy of a scene object
/// gets its own copy of the record.
template <class T>
struct ValueTraits<std::shared_ptr<T>> {
  static void Read(std::shared_ptr<T>& value, const Json& json, ReadContext& context) {
    const std::shared_ptr<T> made = json.IsNull() ? nullptr : std::make_shared<T>();
    if (made) ValueTraits<T>::Read(*made, json, context);
    value = made;
  }
  static Json Write(const std::shared_ptr<T>& value) {
    return value ? Json(ValueTraits<T>::Write(*value)) : Json();
  }
  static void VisitReferences(std::shared_ptr<T>& value, ReferenceVisitor& visitor) {
    visitor.Own(
        value, [](const T& original) { return std::make_shared<T>(original); },
        [&visitor](T& copy) { ValueTypeOf<T>().Visit(&copy, visitor); });
  }
  static bool IsEmpty(const std::shared_ptr<T>& value) { return !value; }
};

/// A record with a MEMBERS list. It may define OnAfterLoad and OnBeforeSave, to convert between its stored
/// fields and the values that it works with.
template <HasMembers T>
struct ValueTraits<T> {
  static void Read(T& record, const Json& json, ReadContext& context) {
    if (json.IsNull())
      record = T();
    else
      ReadMembers(&record, MembersOf<T>(), json, context);
    if constexpr (requires { record.OnAfterLoad(); }) record.OnAfterLoad();
  }
  static Json Write(const T& record) {
    if constexpr (requires(T & other) { other.OnBeforeSave(); }) {
      T ready = record;
      ready.OnBeforeSave();
      return WriteMembers(&ready, MembersOf<T>());
    } else {
      return WriteMembers(&record, MembersOf<T>());
    }
  }
  static void VisitReferences(T& record, ReferenceVisitor& visitor) {
    VisitMemberReferences(&record, MembersOf<T>(), visitor);
  }
  static bool IsEmpty(const T&) { return false; }
};

template <class T>
constexpr ValueType MakeValueType() {
  using Traits = ValueTraits<T>;
  ValueType made{&typeid(T),
                 [](void* value, const Json& json, ReadContext& context) {
                   Traits::Read(*static_cast<T*>(value), json, context);
                 },
                 [](const void* value) -> Json { return Traits::Write(*static_cast<const T*>(value)); },
                 [](const void* value) { return Traits::IsEmpty(*static_cast<const T*>(value)); },
                 nullptr,
                 nullptr};
  if constexpr (std::is_copy_assignable_v<T>)
    made.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  if constexpr (requires(T & value, ReferenceVisitor & visitor) { Traits::VisitReferences(value, visitor); })
    made.visitReferences = [](void* value, ReferenceVisitor& visitor) {
      Traits::VisitReferences(*static_cast<T*>(value), visitor);
    };
  return made;
}
template <class T>
inline constexpr ValueType TheValueType = MakeValueType<T>();

template <class T>
constexpr const ValueType& ValueTypeOf() {
  return TheValueType<T>;
}

}  // namespace tansy
