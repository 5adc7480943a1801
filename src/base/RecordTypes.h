/*
 * Keeps a table for each base class, with functions that create, copy, recognise and describe its
 * subclasses, so that a shared pointer to the base can be loaded and saved as its actual class.
 * Registration adds the entries during static initialization. Reading then finds an entry by its
 * type name, while writing and visiting references find it by the dynamic type of the object.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// The registered subclasses of a record, such as the steps of an animation. The base class
/// declares `using RecordBase = ActionBase;`, and the source file of each subclass has
/// RECORD_TYPE(ActionBase, ActionScale). In JSON, the member "type" names the subclass.
template <class Base>
class RecordTypes {
 public:
  struct Entry {
    std::string_view name;
    std::shared_ptr<Base> (*make)();
    std::shared_ptr<Base> (*copy)(const Base& base);
    const MemberList& (*members)();
    // Gives the address of the subclass object as a whole, which can differ from that of its base
    // part. The cast is unchecked, so the entry must fit the object.
    void* (*record)(Base& base);
    // Compares exact types: an object of a class derived from a registered one doesn't fit that
    // entry.
    bool (*fits)(const Base& base);
  };

  template <class Own>
  static bool Register() {
    All().push_back({TypeName<Own>(), []() -> std::shared_ptr<Base> { return std::make_shared<Own>(); },
                     [](const Base& base) -> std::shared_ptr<Base> {
                       return std::make_shared<Own>(static_cast<const Own&>(base));
                     },
                     []() -> const MemberList& { return MembersOf<Own>(); },
                     [](Base& base) -> void* { return static_cast<Own*>(&base); },
                     [](const Base& base) { return typeid(base) == typeid(Own); }});
    return true;
  }
  static const Entry* Find(std::string_view name) {
    for (const Entry& entry : All())
      if (entry.name == name) return &entry;
    return nullptr;
  }
  static const Entry* Of(const Base& base) {
    for (const Entry& entry : All())
      if (entry.fits(base)) return &entry;
    return nullptr;
  }

 private:
  // A static variable inside a function is created on first use, so registration works in whatever
  // order the source files are initialized.
  static std::vector<Entry>& All() {
    static std::vector<Entry> all;
    return all;
  }
};

#define RECORD_TYPE(Base, Own) \
  [[maybe_unused]] static const bool Registered##Own = ::tansy::RecordTypes<Base>::Register<Own>();

template <class T>
concept RecordWithTypes = requires {
  typename T::RecordBase;
};

template <RecordWithTypes T>
struct ValueTraits<std::shared_ptr<T>> {
  static void Read(std::shared_ptr<T>& value, const Json& json, ReadContext& context) {
    // Cleared first, so that null or an unknown type leaves no old object behind.
    value.reset();
    if (json.IsNull()) return;
    const std::string name = json["type"].ToText();
    const auto* const entry = RecordTypes<T>::Find(name);
    if (!entry) throw JsonError("there is no " + std::string(TypeName<T>()) + " of type \"" + name + "\"");
    value = entry->make();
    ReadMembers(entry->record(*value), entry->members(), json, context);
  }
  static Json Write(const std::shared_ptr<T>& value) {
    const auto* const entry = value ? RecordTypes<T>::Of(*value) : nullptr;
    // A null pointer and an unregistered class both give a default `Json`.
    if (!entry) return {};
    Json json = Json::Object{{"type", entry->name}};
    Json fields = WriteMembers(entry->record(*value), entry->members());
    for (JsonMember& member : fields.Members()) json.Members().push_back(std::move(member));
    return json;
  }
  // Copying through the entry keeps the subclass's own fields, which a copy of the base would
  // lose.
  static void VisitReferences(std::shared_ptr<T>& value, ReferenceVisitor& visitor) {
    const auto* const entry = value ? RecordTypes<T>::Of(*value) : nullptr;
    if (entry)
      visitor.Own(value, entry->copy,
                  [&](T& copy) { VisitMemberReferences(entry->record(copy), entry->members(), visitor); });
  }
  static bool IsEmpty(const std::shared_ptr<T>& value) { return !value; }
};

}  // namespace tansy
