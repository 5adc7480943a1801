/*
 * Turns a Json value into the bytes of an object file and back. The Writer puts a header and the
 * root first, gives each nested record or list an id, and queues its contents to follow later. The
 * Reader goes the other way in two passes: it collects all objects and texts by id until the end
 * record, and then builds the Json from the root, following the ids. Both sides must agree on the
 * order of the fields, because the file holds no padding or field markers. Whatever the Reader
 * can't accept raises an error, which becomes an empty result.
 */
#include "toolkit/utils/ObjectFormat.h"

#include <array>
#include <deque>
#include <map>
#include <variant>

#include "base/Errors.h"

namespace tansy {

namespace {

// The byte that opens each record. These values are stored in files, so they can't be renumbered.
enum class Record : uint8_t {
  Header = 0,
  ClassAgain = 1,
  SystemClass = 4,
  Class = 5,
  Text = 6,
  Array = 7,
  Primitive = 8,
  Reference = 9,
  Null = 10,
  End = 11,
  Library = 12,
  FewNulls = 13,
  ManyNulls = 14,
  ObjectArray = 16,
  TextArray = 17,
};

/// The type that an object file declares for a member of a record.
enum class Kind : uint8_t {
  Primitive = 0,
  Text = 1,
  Object = 2,
  SystemClass = 3,
  Class = 4,
  TextArray = 6,
  PrimitiveArray = 7
};

// `None` marks a member whose value starts with a record byte of its own. The values of the other
// types follow as bare bytes.
enum class Primitive : uint8_t { None = 0, Bool = 1, Double = 6, Int32 = 8, Int64 = 9 };

// Also part of the type name of each list. The Reader compares that name in full, so a change here
// makes existing list files unreadable.
constexpr std::string_view LibraryName = "TansyBrae";
/// The type name of a record inside another record.
constexpr std::string_view InnerName = "Record";
constexpr std::string_view ListItems = "_items", ListSize = "_size";

// `ToJson` recognises a list by this beginning of its type name.
constexpr std::string_view ListPrefix = "System.Collections.Generic.List`1[[";

// For the item name "Item", gives "System.Collections.Generic.List`1[[Item, TansyBrae]]".
std::string ListName(std::string_view itemName) {
  return std::string(ListPrefix).append(itemName).append(", ").append(LibraryName) + "]]";
}

}  // namespace

// --- Writing ----------------------------------------------------------------------

class ObjectFormat::Writer {
 public:
  static std::string Write(const Json& object, const Type& type) {
    Writer writer;
    writer.Put(Record::Header);
    // The Reader uses only the first of these numbers, the id of the root, and skips the other
    // three.
    for (const int32_t number : {Root, -1, 1, 0}) writer.PutInt(number);
    if (type.name.empty()) {
      writer.PutText(object.ToText(), Root);
    } else {
      writer.Put(Record::Library);
      writer.PutInt(Library);
      writer.PutName(LibraryName);
      if (type.isList)
        writer.PutList(object, type.name);
      else
        writer.PutRecord(Root, object, type.name);
      // Must run before the end record, because the Reader stops there and would not find the
      // contents of the references.
      writer.PutWaiting();
    }
    writer.Put(Record::End);
    // A member is not moved implicitly on return, so without `std::move` the whole file would be
    // copied.
    return std::move(writer.bytes_);
  }

 private:
  static constexpr int32_t Root = 1;
  static constexpr int32_t Library = 2;

  template <class Byte>
  void Put(Byte value) {
    bytes_ += static_cast<char>(value);
  }
  // Writes the lowest byte first; `Put` keeps only the lowest eight bits of the shifted number.
  // 258 in 32 bits becomes the bytes 2, 1, 0, 0.
  void PutNumber(uint64_t value, int bits) {
    for (int shift = 0; shift < bits; shift += 8) Put(value >> shift);
  }
  void PutInt(int32_t value) { PutNumber(static_cast<uint32_t>(value), 32); }
  void PutCount(size_t count) { PutInt(static_cast<int32_t>(count)); }
  /// Writes the length of a text, and then the text. The length is stored in groups of seven bits, the lowest
  /// group first.
  void PutName(std::string_view text) {
    size_t length = text.size();
    // The high bit of a byte says that another group follows. A length of 300 becomes 172 (44 with
    // the high bit) and then 2, since 2 * 128 + 44 = 300.
    for (; length > 127; length >>= 7) Put(length | 128);
    Put(length);
    bytes_ += text;
  }
  void PutText(std::string_view text, int32_t id) {
    Put(Record::Text);
    PutInt(id);
    PutName(text);
  }

  // Writes the list as an object with three members. The items are only a reference here, and
  // `PutWaiting` writes them as an array. The size and version are declared as Int32, so they
  // follow without a record byte.
  void PutList(const Json& items, std::string_view itemName) {
    Put(Record::SystemClass);
    PutInt(Root);
    PutName(ListName(itemName));
    PutCount(3);
    for (const std::string_view member : {ListItems, ListSize, std::string_view("_version")}) PutName(member);
    for (const Kind kind : {Kind::Object, Kind::Primitive, Kind::Primitive}) Put(kind);
    for (int i = 0; i < 2; ++i) Put(Primitive::Int32);
    PutValue(items, itemName);
    PutCount(items.Count());
    PutInt(0);
  }
  // Declares all members as `Kind::Object`, so each value states its own type and no further type
  // details follow the kinds. Nested records all get the same name, which is enough because the
  // Reader checks the type name of the root only.
  void PutRecord(int32_t id, const Json& record, std::string_view name) {
    const Json::Object& members = record.Members();
    Put(Record::Class);
    PutInt(id);
    PutName(name);
    PutCount(members.size());
    for (const JsonMember& member : members) PutName(member.name);
    bytes_.append(members.size(), static_cast<char>(Kind::Object));
    PutInt(Library);
    for (const JsonMember& member : members) PutValue(member.value, InnerName);
  }
  /// Writes a value. For a record or list, writes only its id here; its contents follow later in the file.
  void PutValue(const Json& value, std::string_view name) {
    if (value.IsNull()) {
      Put(Record::Null);
    } else if (value.IsText()) {
      PutText(value.ToText(), nextId_++);
    } else if (value.IsObject() || value.IsList()) {
      Put(Record::Reference);
      PutInt(nextId_);
      // The id must be the one just written in the reference. The queue holds pointers, so the
      // Json must stay unchanged until `PutWaiting` is done.
      waiting_.push_back({nextId_++, &value, name});
    } else {
      Put(Record::Primitive);
      PutPrimitive(value);
    }
  }
  // Picks the type by value: 2.5 is stored as Double, 7 as Int32, and 3000000000 as Int64 because
  // it exceeds 2147483647.
  void PutPrimitive(const Json& value) {
    if (value.IsBool()) {
      Put(Primitive::Bool);
      Put(value.ToBool());
    } else if (!value.IsWhole()) {
      Put(Primitive::Double);
      PutNumber(std::bit_cast<uint64_t>(value.ToDouble()), 64);
    } else if (std::in_range<int32_t>(value.ToLong())) {
      Put(Primitive::Int32);
      PutInt(value.ToInt());
    } else {
      Put(Primitive::Int64);
      PutNumber(static_cast<uint64_t>(value.ToLong()), 64);
    }
  }
  // Writing an entry can add new ones at the end, so the loop runs until no nested value is left.
  // For a list of two records, the array has id 3 and the records have 4 and 5; whatever they
  // contain is numbered from 6.
  void PutWaiting() {
    for (; !waiting_.empty(); waiting_.pop_front()) {
      const auto [id, value, name] = waiting_.front();
      if (value->IsObject()) {
        PutRecord(id, *value, name);
        continue;
      }
      Put(Record::ObjectArray);
      PutInt(id);
      PutCount(value->Count());
      for (const Json& element : value->Elements()) PutValue(element, name);
    }
  }

  struct Waiting {
    int32_t id;
    const Json* value;
    std::string_view name;
  };
  std::string bytes_;
  std::deque<Waiting> waiting_;
  // Starts after the two fixed ids, so that no value shares an id with the root or the library.
  int32_t nextId_ = Library + 1;
};

// --- Reading ----------------------------------------------------------------------

class ObjectFormat::Reader {
 public:
  explicit Reader(std::string_view bytes) : bytes_(bytes), valuesLeft_(2 * bytes.size()) {}

  // Reads all objects before converting any, because a reference can point to contents that come
  // later in the file.
  Json Read(const Type& type) {
    if (Take<Record>() != Record::Header) Refuse();
    const Reference root{TakeInt()};
    for (int i = 0; i < 3; ++i) TakeInt();
    while (TakeObject()) {
    }
    if (type.name.empty()) {
      const auto text = texts_.find(root.id);
      if (text == texts_.end()) Refuse();
      return text->second;
    }
    // Only a record or list has a type, so an array as root is refused, as is any other type name.
    const std::optional<ClassType>& named = At(root).type;
    if (!named || named->name != (type.isList ? ListName(type.name) : type.name)) Refuse();
    return ToJson(root, 0);
  }

 private:
  // A type of its own, so that `Value` can tell an id from a number in a Json.
  struct Reference {
    int32_t id;
  };
  using Value = std::variant<Json, Reference>;

  // `primitives` has one entry for each member, in the same order.
  struct ClassType {
    std::string name;
    std::vector<std::string> members;
    std::vector<Primitive> primitives;
  };
  struct Object {
    /// The type of the object if it is a record; empty if it is an array.
    std::optional<ClassType> type;
    std::vector<Value> values;
  };

  [[noreturn]] static void Refuse() { throw FormatError("These bytes hold nothing of this kind."); }

  template <class Byte = uint8_t>
  Byte Take() {
    if (bytes_.empty()) Refuse();
    const auto byte = static_cast<uint8_t>(bytes_.front());
    bytes_.remove_prefix(1);
    return static_cast<Byte>(byte);
  }
  uint64_t TakeNumber(int bits) {
    uint64_t value = 0;
    // The byte is widened before the shift, because the upper half of a 64-bit number would not
    // fit in an int.
    for (int shift = 0; shift < bits; shift += 8) value |= uint64_t{Take()} << shift;
    return value;
  }
  int32_t TakeInt() { return static_cast<int32_t>(TakeNumber(32)); }
  std::string TakeName() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
      const uint8_t group = Take();
      length |= size_t{group & 127u} << shift;
      if (group < 128) break;
      // A length has at most five groups. If the fifth, at shift 28, still announces another one,
      // the file is refused.
      if (shift == 28) Refuse();
    }
    if (length > bytes_.size()) Refuse();
    std::string text(bytes_.substr(0, length));
    bytes_.remove_prefix(length);
    return text;
  }
  /// Reads the number of elements that follow. Refuses the file if that number is larger than the number of
  /// bytes left.
  size_t TakeCount() {
    const int32_t count = TakeInt();
    if (count < 0 || static_cast<size_t>(count) > bytes_.size()) Refuse();
    return static_cast<size_t>(count);
  }

  /// Reads the next object. Returns false at the end of the file.
  bool TakeObject() {
    const auto record = Take<Record>();
    if (record == Record::End) return false;
    const int32_t id = TakeInt();
    switch (record) {
      case Record::Library:
        TakeName();
        break;
      case Record::Text:
        texts_[id] = TakeName();
        break;
      // Such a record omits the names and types of its members and gives the id of an earlier
      // object that has the same ones. That object must already have been read.
      case Record::ClassAgain: {
        const std::optional<ClassType> type = At(Reference{TakeInt()}).type;
        if (!type) Refuse();
        TakeMembers(id, *type);
        break;
      }
      case Record::SystemClass:
      case Record::Class: {
        const ClassType type = TakeClass();
        // Only this kind of class record ends its type with a library id.
        if (record == Record::Class) TakeInt();
        TakeMembers(id, type);
        break;
      }
      case Record::Array:
        // Refuse arrays with several dimensions, and arrays of arrays.
        if (Take() != 0 || TakeInt() != 1) Refuse();
        // The element type stands between the count and the elements, so `TakeElements` calls this
        // function at that point.
        TakeElements(id, [this] { TakeKind(Take<Kind>()); });
        break;
      case Record::ObjectArray:
      case Record::TextArray:
        TakeElements(id, [] {});
        break;
      default:
        Refuse();
    }
    return true;
  }

  Primitive TakeKind(Kind kind) {
    if (kind == Kind::Primitive || kind == Kind::PrimitiveArray) return Take<Primitive>();
    // The class name and library id are not used, but must be taken, or the next read would start
    // at the wrong byte.
    if (kind == Kind::SystemClass || kind == Kind::Class) TakeName();
    if (kind == Kind::Class) TakeInt();
    return Primitive::None;
  }
  ClassType TakeClass() {
    ClassType type{.name = TakeName()};
    type.members.resize(TakeCount());
    for (std::string& member : type.members) member = TakeName();
    // The file lists all kinds first and then the details of all kinds, so two loops are needed.
    // For a list written by `PutList`, the kinds are 2, 0, 0 and the details 8, 8.
    std::vector<Kind> kinds;
    for (size_t i = 0; i < type.members.size(); ++i) kinds.push_back(Take<Kind>());
    for (const Kind kind : kinds) type.primitives.push_back(TakeKind(kind));
    return type;
  }

  Json TakePrimitive(Primitive primitive) {
    switch (primitive) {
      case Primitive::Bool:
        return Take() != 0;
      case Primitive::Double:
        return std::bit_cast<double>(TakeNumber(64));
      case Primitive::Int32:
        return TakeInt();
      case Primitive::Int64:
        return static_cast<int64_t>(TakeNumber(64));
      default:
        Refuse();
    }
  }
  void TakeMembers(int32_t id, const ClassType& type) {
    Object object{type};
    for (const Primitive primitive : type.primitives) {
      if (primitive == Primitive::None)
        TakeReference(object.values);
      else
        object.values.emplace_back(TakePrimitive(primitive));
    }
    // A run of nulls can add more or fewer values than the one expected. The totals must match,
    // because `ToJson` pairs values with member names by index.
    if (object.values.size() != type.members.size()) Refuse();
    objects_[id] = std::move(object);
  }
  // Counts values instead of records, since one record can hold a run of nulls: a text and a run
  // of three nulls fill an array of four.
  template <class TakeType>
  void TakeElements(int32_t id, const TakeType& takeType) {
    const size_t count = TakeCount();
    takeType();
    Object array;
    while (array.values.size() < count) TakeReference(array.values);
    // The last run of nulls may reach beyond the end of the array.
    if (array.values.size() > count) Refuse();
    objects_[id] = std::move(array);
  }
  void TakeReference(std::vector<Value>& values) {
    const auto record = Take<Record>();
    if (record == Record::Reference) {
      values.emplace_back(Reference{TakeInt()});
    } else if (record == Record::Text) {
      const int32_t id = TakeInt();
      // Also remembers the text under its id, because later references may point to it.
      values.emplace_back(Json(texts_[id] = TakeName()));
    } else if (record == Record::Primitive) {
      values.emplace_back(TakePrimitive(Take<Primitive>()));
    } else if (record == Record::Null) {
      values.emplace_back();
    } else if (record == Record::FewNulls || record == Record::ManyNulls) {
      // The unsigned cast turns a negative count into a huge one, which the limit below then
      // catches.
      const auto count = record == Record::FewNulls ? size_t{Take()} : static_cast<uint32_t>(TakeInt());
      if (count > valuesLeft_) Refuse();
      valuesLeft_ -= count;
      values.resize(values.size() + count);
    } else {
      Refuse();
    }
  }

  const Object& At(const Reference& reference) const {
    const auto found = objects_.find(reference.id);
    if (found == objects_.end()) Refuse();
    return found->second;
  }
  // Builds the Json for a value and, recursively, for everything it refers to. An object that is
  // referenced twice is built and counted twice. One that contains itself would never end without
  // the two limits.
  Json ToJson(const Value& value, int depth) {
    constexpr int DeepestNesting = 100;
    if (valuesLeft_ == 0 || depth > DeepestNesting) Refuse();
    --valuesLeft_;
    if (const Json* const json = std::get_if<Json>(&value)) return *json;
    const Reference& reference = std::get<Reference>(value);
    if (const auto text = texts_.find(reference.id); text != texts_.end()) return text->second;
    const Object& object = At(reference);
    if (!object.type) {
      Json::List elements;
      for (const Value& element : object.values) elements.push_back(ToJson(element, depth + 1));
      return elements;
    }
    Json::Object members;
    for (size_t i = 0; i < object.values.size(); ++i)
      members.push_back({object.type->members[i], ToJson(object.values[i], depth + 1)});
    Json record = std::move(members);
    // A list object is replaced by its bare elements, so it gives the same Json as a plain array.
    return object.type->name.starts_with(ListPrefix) ? ElementsOf(record) : record;
  }
  /// Returns the elements of a list. The file stores the whole reserved memory of the list, so unused
  /// elements at the end are removed.
  static Json ElementsOf(const Json& list) {
    Json::List elements = Json(list[ListItems]).Elements();
    // A negative size becomes a huge number here and is refused. With four stored items and a size
    // of 3, the last item is dropped.
    const auto size = static_cast<uint64_t>(list[ListSize].ToLong());
    if (size > elements.size()) Refuse();
    elements.resize(size);
    return elements;
  }

  // The part not read yet. It is only a view, so the caller's bytes must outlive the Reader.
  std::string_view bytes_;
  /// The number of values that may still be created. Without this limit, a manipulated file of a few bytes
  /// could fill the memory: nulls are stored as a count, and objects may contain one another.
  size_t valuesLeft_;
  std::map<int32_t, Object> objects_;
  std::map<int32_t, std::string> texts_;
};

std::string ObjectFormat::WriteJson(const Json& object, const Type& type) {
  return Writer::Write(object, type);
}

std::optional<Json> ObjectFormat::ReadJson(std::string_view bytes, const Type& type) {
  try {
    return Reader(bytes).Read(type);
  } catch (const Error&) {
    return {};
  }
}

}  // namespace tansy
