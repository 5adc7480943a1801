#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"
#include "base/TypeName.h"

namespace tansy {

/// The format of object files, which is called MS-NRBF. A file contains a text, a record (a struct with the
/// macro `MEMBERS`), or a list of records. It also contains the name of its type, and can only be read as
/// this type. Unused by this game.
class ObjectFormat {
 public:
  template <class T>
  static std::string Write(const T& object) {
    return WriteJson(WriteRecord(object), TypeOf<T>());
  }
  /// Returns the object in the file, or nullopt if the bytes don't contain an object of this type.
  template <class T>
  static std::optional<T> Read(std::string_view bytes) {
    const std::optional<Json> json = ReadJson(bytes, TypeOf<T>());
    try {
      return json ? std::optional(ReadRecord<T>(*json)) : std::nullopt;
    } catch (const JsonError&) {
      return {};
    }
  }

 private:
  struct Type {
    /// The name of the record's type; empty for a text.
    std::string_view name;
    bool isList = false;
  };
  template <HasMembers T>
  static Type NameOf(const T*) {
    return {TypeName<T>()};
  }
  template <HasMembers T>
  static Type NameOf(const std::vector<T>*) {
    return {TypeName<T>(), true};
  }
  static Type NameOf(const std::string*) { return {}; }
  template <class T>
  static Type TypeOf() {
    return NameOf(static_cast<const T*>(nullptr));
  }

  static std::string WriteJson(const Json& object, const Type& type);
  static std::optional<Json> ReadJson(std::string_view bytes, const Type& type);

  class Writer;
  class Reader;
};

}  // namespace tansy
