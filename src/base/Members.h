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

// The MEMBERS list of a record names the fields that are read from JSON, written to JSON and copied. Saved
// records, cloud documents, data assets and templates all use it.
//
//     struct MailData {
//       std::string id;
//       int count = 0;
//       MEMBERS(MailData, id, (count, As("cnt"), OmitEmpty))
//     };
//     MailData mail = ReadRecord<MailData>(Json::Parse(text));
//
// An underscore at the end of a private field's name is not part of its JSON name.

namespace tansy {

struct ValueType;

/// Resolves the references in a template or data asset. Provided by the engine;
/// records without references don't need it.
class ReferenceBinder {
 public:
  virtual ~ReferenceBinder() = default;
};

/// The state of a running read operation.
struct ReadContext {
  ReferenceBinder* binder = nullptr;
  /// Called for each value that does not convert. The field then keeps its value, and a map leaves the entry
  /// out. If no report is set, a JsonError that names the field and the value reaches the caller of the read.
  std::function<void(const std::string& field, const std::string& problem)> report;
  /// Whether JSON members that match no field are reported, too. True for files written by hand.
  bool tellsUnknown = false;
  /// The path of the field that is being read, such as "rewards[2].count".
  std::string field;

  /// Runs `read`, which reads a member or an element of the current value. `place` is the member's name or
  /// the element's index. It is added to the path in `field` while `read` runs, so that errors name the right
  /// place.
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
  /// Adds the name of the field to an error, and passes the error to `report` or throws it again. Must be
  /// called from a catch block. `outerLength` is the length of `field` without its last part.
  void Fail(const Error& error, size_t outerLength);
};

/// Corrects the references in copied values. If a scene object is copied together with its children, the
/// references between the copies must point to the copies and not to the originals.
class ReferenceVisitor {
 public:
  virtual ~ReferenceVisitor() = default;
  /// Returns the object that the copy refers to instead of `target`; it has the same type. If nullptr, the
  /// copy keeps referring to `target`.
  virtual Referable* Replace(const Referable& target) = 0;

  /// Replaces a shared record with a copy. Fields that shared a record then share its copy. `copy` creates
  /// the copy, and `visitCopy` then replaces the references in it.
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
  /// The copy of each shared record, by its original. The map keeps the originals alive, so that no copy can
  /// be created at the memory address of an original.
  std::map<std::shared_ptr<const void>, std::shared_ptr<void>> copies_;
};

/// The operations on values of one C++ type. They take a pointer to the value.
struct ValueType {
  const std::type_info* type;
  void (*read)(void* value, const Json& json, ReadContext& context);
  Json (*write)(const void* value);
  /// Whether the value is absent, zero or empty. OmitEmpty leaves such a value out.
  bool (*isEmpty)(const void* value);
  /// Copies a value; nullptr if the type can not be copied.
  void (*copy)(void* to, const void* from);
  /// Calls the visitor for all references in the value; nullptr if the type holds no references.
  void (*visitReferences)(void* value, ReferenceVisitor& visitor);

  /// The type's name as written in code.
  std::string Name() const;
  void Visit(void* value, ReferenceVisitor& visitor) const {
    if (visitReferences) visitReferences(value, visitor);
  }
};

/// Reads and writes values of type T. Specialised in ValueTraits.h for numbers, texts, dates, vectors,
/// colours, enumerations, lists, maps and records, and by the engine for references and assets. A
/// specialisation has the static functions Read(T&, const Json&, ReadContext&), Write(const T&) and
/// IsEmpty(const T&).
template <class T>
struct ValueTraits;

template <class T>
constexpr const ValueType& ValueTypeOf();

struct Member {
  std::string name;
  const ValueType* type;
  void* (*address)(void* record);
  /// If a base class of the record declares the field: the distance in bytes from the start of the record to
  /// its base class part. Otherwise 0.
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

/// Gives the field another name in JSON. Options follow the name of the field: (count, As("cnt"), OmitEmpty).
struct As {
  std::string_view name;
  constexpr explicit As(std::string_view other) : name(other) {}
  void operator()(Member& member) const { member.name = name; }
};
/// The field is not written while it is absent, zero or empty.
inline constexpr auto OmitEmpty = [](Member& member) { member.omitEmpty = true; };
/// The field is written to JSON but never read from it.
inline constexpr auto WriteOnly = [](Member& member) { member.writeOnly = true; };
/// The field is written as JSON text inside a JSON string.
inline constexpr auto InText = [](Member& member) { member.inText = true; };
/// The field is read and written by a converter (Converter.h) instead of
/// ValueTraits. In lists and maps, each element is converted.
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

/// Fills a MemberList. Called by the code that MEMBERS generates.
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

/// Lists the fields of a record, up to 340 of them.
#define MEMBERS(Type, ...)                                                                  \
  using MembersSelf = Type;                                                                 \
  static void DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                               \
  }
/// Lists the fields of a record whose base class has a field list, too. The
/// fields of the base class come first.
#define DERIVED_MEMBERS(Type, Base, ...)                                                    \
  using MembersSelf = Type;                                                                 \
  static void DescribeMembers([[maybe_unused]] ::tansy::MemberDescription<Type>& members) { \
    members.template AddBase<Base>();                                                       \
    TANSY_FOR_EACH(TANSY_MEMBER, __VA_ARGS__)                                               \
  }

/// Declares the field list of a component. The list itself stands in the source file, as MEMBERS_OF next to
/// COMPONENT. So the code that reads the fields is compiled only there, and not in every file that includes
/// the header.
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

/// Returns the fields of a type, those of its base class first. The list is built on the first call.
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
  // Any address will do: the pointer is never dereferenced, and only the distance to the base class is
  // calculated.
  auto* const record = reinterpret_cast<Record*>(uintptr_t{1} << 20);
  const std::ptrdiff_t offset =
      reinterpret_cast<char*>(static_cast<Base*>(record)) - reinterpret_cast<char*>(record);
  for (Member member : MembersOf<Base>()) {
    member.baseOffset += offset;
    list_.push_back(std::move(member));
  }
}

/// Reads the fields of a record. If no JSON member has exactly the name of a field, one whose name differs
/// only in the case of letters is read. Absent members leave their field unchanged. Unknown members are
/// ignored, unless `context.tellsUnknown` is set. null clears a text, record, list or map.
void ReadMembers(void* record, const MemberList& members, const Json& json, ReadContext& context);
/// Writes the fields in declared order. Fields that are null are written, too, unless they have OmitEmpty.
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
