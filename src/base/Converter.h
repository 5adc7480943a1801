#pragma once

#include "base/Members.h"

namespace tansy {

/// The base of converters that fields name by `Using`. A converter has two static
/// operations: `T From(const Json&)` and `Json To(const T&)`. For a list of T it
/// converts each element.
///
///     MEMBERS(ChatMessage, (time, As("timestamp"), Using<DateTimeOffsetStringJsonConverter>))
template <class Own, class T>
struct Converter {
  static void Apply(Member& member) {
    if (member.type == &ValueTypeOf<T>()) member.type = &Single();
    else if (member.type == &ValueTypeOf<std::vector<T>>()) member.type = &List();
    else throw ArgumentError(member.name + " is no field for " + FullTypeName<Own>() + ".");
  }

 private:
  static const ValueType& Single() {
    static const ValueType type = [] {
      ValueType made = ValueTypeOf<T>();
      made.read = [](void* value, const Json& json, ReadContext&) { *static_cast<T*>(value) = Own::From(json); };
      made.write = [](const void* value) -> Json { return Own::To(*static_cast<const T*>(value)); };
      return made;
    }();
    return type;
  }
  static const ValueType& List() {
    static const ValueType type = [] {
      ValueType made = ValueTypeOf<std::vector<T>>();
      made.read = [](void* value, const Json& json, ReadContext&) {
        auto& list = *static_cast<std::vector<T>*>(value);
        list.clear();
        if (json.IsNull()) return;
        for (const Json& element : json.Elements()) list.push_back(Own::From(element));
      };
      made.write = [](const void* value) -> Json {
        Json::List elements;
        for (const T& element : *static_cast<const std::vector<T>*>(value)) elements.push_back(Own::To(element));
        return elements;
      };
      return made;
    }();
    return type;
  }
};

}  // namespace tansy
