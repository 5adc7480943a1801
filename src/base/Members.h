#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/Json.h"
#include "base/Macros.h"
#include "base/OrderedMap.h"
#include "base/Ref.h"
#include "base/Vectors.h"

// One list of fields for each record serves reading, writing, binding and
// copying: saved records, cloud documents, data assets, templates.
//
//     struct MailData {
//       std::string id;
//       int count = 0;
//       MEMBERS(MailData, id, (count, As("cnt"), OmitEmpty))
//     };
//     MailData mail = ReadRecord<MailData>(Json::Parse(text));
//
// An underscore that ends a private field's name is no part of its JSON name.

namespace tansy {

struct ValueType;

/// Finds what a reference in a template or data asset names. The engine
/// provides it; records without references never need one.
class ReferenceBinder {
 public:
  virtual ~ReferenceBinder() = default;
};

/// Where a value stands that is being read, for messages, and what binds it.
struct ReadContext {
  ReferenceBinder* binder = nullptr;
  /// Called for a value that does not convert; the field keeps its default, and a map
  /// goes without the entry. Without a report, a JsonError that names the field and the
  /// value reaches the caller of the read.
  std::function<void(const std::string& field, const std::string& problem)> report;
  /// Whether names that no field has are reported too: for what people write by hand.
  bool tellsUnknown = false;
  /// The field being read, as "rewards[2].count".
  std::string field;

  /// Runs `read` for what stands at `place` inside the value being read: the name of a
  /// member, or the index of an element.
  template <class Place, class Read>
  void At(const Place& place, Read read) {
    const size_t length = field.size();
    Enter(place);
    try {
      read();
    } catch (const Error& error) {
      Fail(error, length);
    }
    field.resize(length);
  }

 private:
  void Enter(std::string_view member);
  void Enter(size_t index);
  /// Called from within the handler of the error.
  void Fail(const Error& error, size_t outerLength);
};

/// Visits what a copied value refers to, so that a copied tree points into itself and
/// shares no record with its original.
class ReferenceVisitor {
 public:
  virtual ~ReferenceVisitor() = default;
  /// What the reference shall name instead, an object of the same type; null leaves it.
  virtual Referable* Replace(const Referable& target) = 0;

  /// Gives the copy a record of its own. Fields that shared one record share its copy, and
  /// a record may refer to itself.
  template <class T, class Copy, class Visit>
  void Own(std::shared_ptr<T>& record, const Copy& copy, const Visit& visitCopy) {
    if (!record) return;
    std::shared_ptr<void>& made = copies_[record];
    const bool isNew = !made;
    if (isNew) made = copy(*record);
    record = std::static_pointer_cast<T>(made);
    if (isNew) visitCopy(*record);
  }

 private:
  /// By their originals, which stay as long as the visitor: a copy must not lie in the place of one.
  std::map<std::shared_ptr<const void>, std::shared_ptr<void>> copies_;
};

/// What can be done with a value of one C++ type through its address.
struct ValueType {
  const std::type_info* type;
  void (*read)(void* value, const Json& json, ReadContext& context);
  Json (*write)(const void* value);
  /// Whether the value is absent, zero or empty, so that OmitEmpty leaves it out.
  bool (*isEmpty)(const void* value);
  /// Null for a type that can't be copied.
  void (*copy)(void* to, const void* from);
  /// Null for a type that holds no references.
  void (*visitReferences)(void* value, ReferenceVisitor& visitor);

  /// The type's name as the code has it.
  std::string Name() const;
  void Visit(void* value, ReferenceVisitor& visitor) const {
    if (visitReferences) visitReferences(value, visitor);
  }
};

/// How values of type T are read and written. Specialised below for numbers,
/// texts, enumerations, lists, maps, records and the base types; the engine
/// adds references and assets. A specialisation has static operations
/// Read(T&, const Json&, ReadContext&), Write(const T&) and IsEmpty(const T&).
template <class T>
struct ValueTraits;

template <class T>
constexpr const ValueType& ValueTypeOf();

struct Member {
  std::string name;
  const ValueType* type;
  void* (*address)(void* record);
  /// From the record to the base class that declares the field.
  std::ptrdiff_t baseOffset = 0;
  bool omitEmpty = false;
  bool writeOnly = false;
  bool inText = false;

  void* Of(void* record) const { return address(static_cast<char*>(record) + baseOffset); }
  const void* Of(const void* record) const { return Of(const_cast<void*>(record)); }
};

using MemberList = std::vector<Member>;

Member& AddMember(MemberList& list, std::string_view name, const ValueType& type,
                  void* (*address)(void* record));

/// Options of one field, written behind its name: (count, As("cnt"), OmitEmpty).
struct As {
  std::string_view name;
  constexpr explicit As(std::string_view other) : name(other) {}
  void operator()(Member& member) const { member.name = name; }
};
/// Not written while it is absent, zero or empty.
inline constexpr auto OmitEmpty = [](Member& member) { member.omitEmpty = true; };
/// Written, but never read.
inline constexpr auto WriteOnly = [](Member& member) { member.writeOnly = true; };
/// Written as a JSON text inside a JSON string.
inline constexpr auto InText = [](Member& member) { member.inText = true; };
/// Read and written by a converter of its own (Converter.h), which stands in for
/// ValueTraits. Lists and maps have each element converted.
template <class Converter>
struct UsingConverter {
  template <class Field>
  void operator()(Member& member, std::type_identity<Field>) const {
    static const ValueType type = [] {
      ValueType made = ValueTypeOf<Field>();
      made.read = [](void* value, const Json& json, ReadContext& context) {
        Converter::Read(*static_cast<Field*>(value), json, context);
      };
      made.write = [](const void* value) -> Json {
        return Converter::Write(*static_cast<const Field*>(value));
      };
      return made;
    }();
    member.type = &type;
  }
};
template <class Converter>
inline constexpr UsingConverter<Converter> Using{};

/// Fills a MemberList; the MEMBERS list talks to it.
template <class Record>
class MemberDescription {
 public:
  explicit MemberDescription(MemberList& list) : list_(list) {}

  template <auto Pointer, class... Options>
  void Add(std::string_view name, const Options&... options) {
    using Field = std::remove_reference_t<decltype(std::declval<Record&>().*Pointer)>;
    [[maybe_unused]] Member& member = AddMember(list_, name, ValueTypeOf<Field>(), [](void* record) -> void* {
      return &(static_cast<Record*>(record)->*Pointer);
    });
    (Apply<Field>(options, member), ...);
  }
  template <class Base>
  void AddBase();

 private:
  template <class Field, class Option>
  static void Apply(const Option& option, Member& member) {
    if constexpr (std::is_invocable_v<const Option&, Member&>)
      option(member);
    else
      option(member, std::type_identity<Field>());
  }

  MemberList& list_;
};

/// Lists the fields of a record, up to a few hundred.
#define MEMBERS(Type, ...)                                                                  \
  using MembersSelf = Type;                                                                 \
  static void DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                               \
  }
/// The same for a record whose base has a list too; the base's fields come first.
#define DERIVED_MEMBERS(Type, Base, ...)                                                    \
  using MembersSelf = Type;                                                                 \
  static void DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    members.template AddBase<Base>();                                                       \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                               \
  }

/// A component only says in its header that it has a list, and its source file gives it,
/// with MEMBERS_OF beside COMPONENT. So the many files that use the component don't all
/// compile how its fields are read.
#define HAS_MEMBERS(Type)   \
  using MembersSelf = Type; \
  static void DescribeMembers(::tansy::MemberDescription<Type>& members);
#define MEMBERS_OF(Type, ...)                                                              \
  void Type::DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                              \
  }
#define DERIVED_MEMBERS_OF(Type, Base, ...)                                                \
  void Type::DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    members.AddBase<Base>();                                                               \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                              \
  }
#define TANSY_MEMBER(item) TANSY_IF_LIST(item, TANSY_MEMBER_WITH_OPTIONS, TANSY_PLAIN_MEMBER)(item)
#define TANSY_PLAIN_MEMBER(name) members.template Add<&MembersSelf::name>(#name);
#define TANSY_MEMBER_WITH_OPTIONS(item) TANSY_OPTIONS_OF item
#define TANSY_OPTIONS_OF(name, ...) members.template Add<&MembersSelf::name>(#name, __VA_ARGS__);

template <class T>
concept HasMembers = std::is_class_v<T> && requires {
  typename T::MembersSelf;
};

/// The fields of a type, its base's first. Made once.
template <HasMembers T>
const MemberList& MembersOf() {
  static const MemberList list = [] {
    MemberList members;
    MemberDescription<typename T::MembersSelf> description(members);
    T::DescribeMembers(description);
    return members;
  }();
  return list;
}

template <class Record>
template <class Base>
void MemberDescription<Record>::AddBase() {
  // An address that is never read: only the distance to the base part is wanted.
  auto* const record = reinterpret_cast<Record*>(uintptr_t{1} << 20);
  const std::ptrdiff_t offset =
      reinterpret_cast<char*>(static_cast<Base*>(record)) - reinterpret_cast<char*>(record);
  for (Member member : MembersOf<Base>()) {
    member.baseOffset += offset;
    list_.push_back(std::move(member));
  }
}

/// Members by exact name, then in any letter case; unknown ones are skipped;
/// absent ones keep what the record holds; null empties a text, record or list.
void ReadMembers(void* record, const MemberList& members, const Json& json, ReadContext& context);
/// In declared order, null written.
Json WriteMembers(const void* record, const MemberList& members);
void CopyMembers(void* to, const void* from, const MemberList& members);
void VisitMemberReferences(void* record, const MemberList& members, ReferenceVisitor& visitor);

template <class T>
T ReadRecord(const Json& json) {
  T record{};
  ReadContext context;
  ValueTypeOf<T>().read(&record, json, context);
  return record;
}
template <class T>
Json WriteRecord(const T& record) {
  return ValueTypeOf<T>().write(&record);
}

}  // namespace tansy

#include "base/ValueTraits.h"
