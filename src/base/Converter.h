#pragma once

#include "base/Members.h"

namespace tansy {

/// Base class of converters. A converter reads and writes a field in a special JSON format. The option
/// `Using` in a MEMBERS list selects the converter for a field. A converter `C` for the type `T` is derived
/// from `Converter<C, T>` and defines two static functions, `T From(const Json&)` and `Json To(const T&)`.
/// It then also works for fields that are lists or maps of `T`.
///
///     MEMBERS(ChatMessage, (time, As("timestamp"), Using<DateTimeOffsetStringJsonConverter>))
template <class Own, class T>
struct Converter {
  static void Read(T& value, const Json& json, ReadContext&) { value = Own::From(json); }
  static Json Write(const T& value) { return Own::To(value); }

  template <class Element>
  static void Read(std::vector<Element>& list, const Json& json, ReadContext& context) {
    ReadList(list, json, context, OneOf<Element>());
  }
  template <class Element>
  static Json Write(const std::vector<Element>& list) {
    return WriteList(list, OneOf<Element>());
  }

  template <class Key, class Value>
  static void Read(OrderedMap<Key, Value>& map, const Json& json, ReadContext& context) {
    ReadMap(map, json, context, OneOf<Value>());
  }
  template <class Key, class Value>
  static Json Write(const OrderedMap<Key, Value>& map) {
    return WriteMap(map, OneOf<Value>());
  }

 private:
  /// Returns the functions that read and write a single element of a list or map.
  template <class Element>
  static const ValueType& OneOf() {
    static constexpr ValueType type{
        &typeid(Element),
        [](void* value, const Json& json, ReadContext& context) {
          Read(*static_cast<Element*>(value), json, context);
        },
        [](const void* value) -> Json { return Write(*static_cast<const Element*>(value)); }};
    return type;
  }
};

}  // namespace tansy
