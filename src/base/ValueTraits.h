#pragma once

// How each kind of field is read and written. Part of Members.h, which
// includes this file; it stands apart so that the list of kinds reads as one.

#include "base/Members.h"
#include "base/TypeName.h"

namespace tansy {

/// Reads `json` into an element, with its place in the message should it fail.
template <class T>
void ReadElement(T& element, const Json& json, ReadContext& context, const std::string& place) {
  const size_t length = context.field.size();
  context.field += place;
  ValueTypeOf<T>().read(&element, json, context);
  context.field.resize(length);
}

template <>
struct ValueTraits<bool> {
  static void Read(bool& value, const Json& json, ReadContext&) { if (!json.IsNull()) value = json.ToBool(); }
  static Json Write(bool value) { return value; }
  static bool IsEmpty(bool value) { return !value; }
};

template <class T>
  requires std::is_integral_v<T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (json.IsNull()) return;
    const int64_t number = json.ToLong();
    if (!std::in_range<T>(number)) throw JsonError(json.ToText() + " is out of range for " + std::string(TypeName<T>()));
    value = static_cast<T>(number);
  }
  static Json Write(T value) { return static_cast<int64_t>(value); }
  static bool IsEmpty(T value) { return value == 0; }
};

template <class T>
  requires std::is_floating_point_v<T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) { if (!json.IsNull()) value = static_cast<T>(json.ToDouble()); }
  static Json Write(T value) { return value; }
  static bool IsEmpty(T value) { return value == 0; }
};

template <>
struct ValueTraits<std::string> {
  static void Read(std::string& value, const Json& json, ReadContext&) { value = json.ToText(); }
  static Json Write(const std::string& value) { return value; }
  static bool IsEmpty(const std::string& value) { return value.empty(); }
};

/// Read from a member's name in any letter case or its number, written as the number.
template <class T>
  requires std::is_enum_v<T>
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (json.IsNull()) return;
    if constexpr (NamedEnum<T>) {
      if (json.IsText()) {
        if (!TryParseEnum(json.ToText(), value, LetterCase::Any))
          throw JsonError("\"" + json.ToText() + "\" is no " + std::string(TypeName<T>()));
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

/// Read from any form that DateTime takes, written as ISO 8601.
template <>
struct ValueTraits<DateTime> {
  static void Read(DateTime& value, const Json& json, ReadContext& context);
  static Json Write(const DateTime& value) { return value.IsoText(); }
  static bool IsEmpty(const DateTime& value) { return value == DateTime::Min; }
};

/// Vectors are lists of their numbers: [1, 2, 3].
template <class T>
  requires(std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> || std::is_same_v<T, Quaternion>)
struct ValueTraits<T> {
  static void Read(T& value, const Json& json, ReadContext&) {
    if (json.IsNull()) return;
    for (int i = 0; i < T::length(); ++i)
      if (static_cast<size_t>(i) < json.Count()) value[i] = static_cast<float>(json[static_cast<size_t>(i)].ToDouble());
  }
  static Json Write(const T& value) {
    Json::List numbers;
    for (int i = 0; i < T::length(); ++i) numbers.push_back(value[i]);
    return numbers;
  }
  static bool IsEmpty(const T& value) { return value == T(); }
};

/// A list of 3 or 4 numbers from 0 to 1, or a text "#RRGGBB" or "#RRGGBBAA".
template <>
struct ValueTraits<Color> {
  static void Read(Color& value, const Json& json, ReadContext& context);
  static Json Write(const Color& value);
  static bool IsEmpty(const Color& value) { return value == Color::Clear; }
};

template <class T>
struct ValueTraits<std::vector<T>> {
  static void Read(std::vector<T>& list, const Json& json, ReadContext& context) {
    list.clear();
    if (json.IsNull()) return;
    for (const Json& element : json.Elements()) {
      T value{};
      ReadElement(value, element, context, "[" + std::to_string(list.size()) + "]");
      list.push_back(std::move(value));
    }
  }
  static Json Write(const std::vector<T>& list) {
    Json::List elements;
    elements.reserve(list.size());
    for (const T& value : list) elements.push_back(ValueTypeOf<T>().write(&value));
    return elements;
  }
  static void VisitReferences(std::vector<T>& list, ReferenceVisitor& visitor) {
    if (!ValueTypeOf<T>().visitReferences) return;
    for (T& value : list) ValueTypeOf<T>().visitReferences(&value, visitor);
  }
  static bool IsEmpty(const std::vector<T>& list) { return list.empty(); }
};

// vector<bool> hands out no addresses of its elements.
template <>
struct ValueTraits<std::vector<bool>> {
  static void Read(std::vector<bool>& list, const Json& json, ReadContext&) {
    list.clear();
    if (json.IsNull()) return;
    for (const Json& element : json.Elements()) list.push_back(element.ToBool());
  }
  static Json Write(const std::vector<bool>& list) {
    Json::List elements;
    for (const bool value : list) elements.push_back(value);
    return elements;
  }
  static bool IsEmpty(const std::vector<bool>& list) { return list.empty(); }
};

/// Keys of maps are texts; whole numbers and enumerations stand in decimal.
template <class Key>
Key ReadKey(const std::string& text) {
  if constexpr (std::is_same_v<Key, std::string>) return text;
  else return static_cast<Key>(Json(text).ToLong());
}
template <class Key>
std::string WriteKey(const Key& key) {
  if constexpr (std::is_same_v<Key, std::string>) return key;
  else return std::to_string(static_cast<int64_t>(key));
}

template <class Key, class Value>
struct ValueTraits<OrderedMap<Key, Value>> {
  using Map = OrderedMap<Key, Value>;
  static void Read(Map& map, const Json& json, ReadContext& context) {
    map.Clear();
    if (json.IsNull()) return;
    for (const JsonMember& member : json.Members()) {
      Value value{};
      ReadElement(value, member.value, context, "." + member.name);
      map.Set(ReadKey<Key>(member.name), std::move(value));
    }
  }
  static Json Write(const Map& map) {
    Json::Object members;
    for (const auto& [key, value] : map) members.push_back({WriteKey(key), ValueTypeOf<Value>().write(&value)});
    return members;
  }
  static void VisitReferences(Map& map, ReferenceVisitor& visitor) {
    if (!ValueTypeOf<Value>().visitReferences) return;
    for (auto& entry : map) ValueTypeOf<Value>().visitReferences(&entry.second, visitor);
  }
  static bool IsEmpty(const Map& map) { return map.Empty(); }
};

/// What may be absent: null reads as none and none writes as null.
template <class T>
struct ValueTraits<std::optional<T>> {
  static void Read(std::optional<T>& value, const Json& json, ReadContext& context) {
    value.reset();
    if (!json.IsNull()) ValueTypeOf<T>().read(&value.emplace(), json, context);
  }
  static Json Write(const std::optional<T>& value) { return value ? ValueTypeOf<T>().write(&*value) : Json(); }
  static bool IsEmpty(const std::optional<T>& value) { return !value; }
};

/// A record that may be absent, or is shared. Reading always makes a new one.
template <class T>
struct ValueTraits<std::shared_ptr<T>> {
  static void Read(std::shared_ptr<T>& value, const Json& json, ReadContext& context) {
    value.reset();
    if (json.IsNull()) return;
    auto made = std::make_shared<T>();
    ValueTypeOf<T>().read(made.get(), json, context);
    value = std::move(made);
  }
  static Json Write(const std::shared_ptr<T>& value) { return value ? ValueTypeOf<T>().write(value.get()) : Json(); }
  static bool IsEmpty(const std::shared_ptr<T>& value) { return !value; }
};

template <HasMembers T>
struct ValueTraits<T> {
  static void Read(T& record, const Json& json, ReadContext& context) {
    if (json.IsNull()) record = T();
    else ReadMembers(&record, MembersOf<T>(), json, context);
  }
  static Json Write(const T& record) { return WriteMembers(&record, MembersOf<T>()); }
  static void VisitReferences(T& record, ReferenceVisitor& visitor) {
    VisitMemberReferences(&record, MembersOf<T>(), visitor);
  }
  static bool IsEmpty(const T&) { return false; }
};

template <class T>
const ValueType& ValueTypeOf() {
  using Traits = ValueTraits<T>;
  static const ValueType type = [] {
    ValueType made{};
    made.name = FullTypeName<T>();
    made.read = [](void* value, const Json& json, ReadContext& context) { Traits::Read(*static_cast<T*>(value), json, context); };
    made.write = [](const void* value) -> Json { return Traits::Write(*static_cast<const T*>(value)); };
    if constexpr (std::is_copy_assignable_v<T>)
      made.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    made.isEmpty = [](const void* value) { return Traits::IsEmpty(*static_cast<const T*>(value)); };
    if constexpr (requires(T& value, ReferenceVisitor& visitor) { Traits::VisitReferences(value, visitor); })
      made.visitReferences = [](void* value, ReferenceVisitor& visitor) { Traits::VisitReferences(*static_cast<T*>(value), visitor); };
    return made;
  }();
  return type;
}

}  // namespace tansy
