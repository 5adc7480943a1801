#include "toolkit/utils/ObjectFormat.h"

#include <algorithm>
#include <array>
#include <map>

#include "base/Errors.h"

namespace tansy {

namespace {

enum class Record : uint8_t {
  Header = 0,
  ClassAgain = 1,
  SystemClass = 4,
  Class = 5,
  Text = 6,
  Array = 7,
  Reference = 9,
  Null = 10,
  End = 11,
  Library = 12,
  FewNulls = 13,
  ManyNulls = 14,
  TextArray = 17,
};

/// What a member is declared as.
enum class Kind : uint8_t {
  Primitive = 0,
  Text = 1,
  SystemClass = 3,
  Class = 4,
  TextArray = 6,
  PrimitiveArray = 7
};

enum class Primitive : uint8_t { None = 0, Bool = 1, Int32 = 8 };

constexpr std::string_view LibraryName = "TansyBrae";
constexpr std::string_view ItemName = "TrackItem";
constexpr std::string_view ListPrefix = "System.Collections.Generic.List`1[[TrackItem,";

// --- Writing ----------------------------------------------------------------------

struct MemberType {
  std::string_view name;
  Kind kind;
  Primitive primitive = Primitive::None;
};

constexpr std::array<MemberType, 7> ItemMembers{{{"time", Kind::Primitive, Primitive::Int32},
                                                 {"action", Kind::Text},
                                                 {"v", Kind::TextArray},
                                                 {"level", Kind::Primitive, Primitive::Int32},
                                                 {"confVersion", Kind::Primitive, Primitive::Int32},
                                                 {"appVersion", Kind::Text},
                                                 {"persist", Kind::Primitive, Primitive::Bool}}};
constexpr std::array<MemberType, 3> ListMembers{{{"_items", Kind::Class},
                                                 {"_size", Kind::Primitive, Primitive::Int32},
                                                 {"_version", Kind::Primitive, Primitive::Int32}}};

class Writer {
 public:
  static std::string Write(const StoredObject& object) {
    Writer writer;
    writer.Put(Record::Header);
    for (const int32_t number : {Root, -1, 1, 0}) writer.PutInt(number);
    if (const auto* text = std::get_if<std::string>(&object))
      writer.PutText(*text, Root);
    else
      writer.PutList(std::get<std::vector<TrackItem>>(object));
    writer.Put(Record::End);
    return std::move(writer.bytes_);
  }

 private:
  static constexpr int32_t Root = 1;
  static constexpr int32_t Library = 2;
  static constexpr int32_t Items = 3;

  template <class Byte>
  void Put(Byte value) {
    bytes_ += static_cast<char>(value);
  }
  void PutInt(int32_t value) {
    for (int shift = 0; shift < 32; shift += 8) Put(static_cast<uint32_t>(value) >> shift);
  }
  /// The length in groups of seven bits, the lowest first.
  void PutName(std::string_view text) {
    size_t length = text.size();
    for (; length > 127; length >>= 7) Put(length | 128);
    Put(length);
    bytes_ += text;
  }
  void PutText(std::string_view text, int32_t id) {
    Put(Record::Text);
    PutInt(id);
    PutName(text);
  }
  void PutReference(int32_t id) {
    Put(Record::Reference);
    PutInt(id);
  }
  template <size_t Count>
  void PutClass(int32_t id, std::string_view name, const std::array<MemberType, Count>& members) {
    PutInt(id);
    PutName(name);
    PutInt(Count);
    for (const MemberType& member : members) PutName(member.name);
    for (const MemberType& member : members) Put(member.kind);
    for (const MemberType& member : members) {
      if (member.kind == Kind::Primitive) Put(member.primitive);
      if (member.kind == Kind::Class) PutItemType("[]");
    }
  }
  void PutItemType(std::string_view ending) {
    PutName(std::string(ItemName).append(ending));
    PutInt(Library);
  }

  void PutList(const std::vector<TrackItem>& items) {
    const auto count = static_cast<int32_t>(items.size());
    Put(Record::Library);
    PutInt(Library);
    PutName(LibraryName);

    Put(Record::SystemClass);
    PutClass(Root, std::string(ListPrefix).append(" ").append(LibraryName).append("]]"), ListMembers);
    PutReference(Items);
    PutInt(count);
    PutInt(0);

    Put(Record::Array);
    PutInt(Items);
    Put(0);
    PutInt(1);
    PutInt(count);
    Put(Kind::Class);
    PutItemType("");
    // The items take the ids behind the array's, then come their lists of values.
    const int32_t first = Items + 1;
    for (int32_t i = 0; i < count; ++i) PutReference(first + i);
    nextId_ = first + 2 * count;
    for (int32_t i = 0; i < count; ++i) {
      if (i == 0) {
        Put(Record::Class);
        PutClass(first, ItemName, ItemMembers);
        PutInt(Library);
      } else {
        Put(Record::ClassAgain);
        PutInt(first + i);
        PutInt(first);
      }
      PutItem(items[static_cast<size_t>(i)], first + count + i);
    }
    for (int32_t i = 0; i < count; ++i) PutValues(items[static_cast<size_t>(i)].v, first + count + i);
  }

  void PutItem(const TrackItem& item, int32_t values) {
    PutInt(item.time);
    PutText(item.action, nextId_++);
    PutReference(values);
    PutInt(item.level);
    PutInt(item.confVersion);
    PutText(item.appVersion, nextId_++);
    Put(item.persist);
  }

  void PutValues(const std::vector<std::optional<std::string>>& values, int32_t id) {
    Put(Record::TextArray);
    PutInt(id);
    PutInt(static_cast<int32_t>(values.size()));
    for (const std::optional<std::string>& value : values) {
      if (value)
        PutText(*value, nextId_++);
      else
        Put(Record::Null);
    }
  }

  std::string bytes_;
  int32_t nextId_ = 0;
};

// --- Reading ----------------------------------------------------------------------

[[noreturn]] void Refuse() { throw FormatError("These bytes hold no text and no list of events."); }

struct Reference {
  int32_t id;
};
using Value = std::variant<std::monostate, bool, int32_t, std::string, Reference>;

struct ClassType {
  std::string name;
  std::vector<std::string> members;
  std::vector<Primitive> primitives;
};

struct Object {
  /// Empty for an array.
  std::optional<ClassType> type;
  std::vector<Value> values;
};

class Reader {
 public:
  explicit Reader(std::string_view bytes) : bytes_(bytes), nullsLeft_(bytes.size()) {}

  StoredObject Read() {
    if (Take<Record>() != Record::Header) Refuse();
    const Reference root{TakeInt()};
    for (int i = 0; i < 3; ++i) TakeInt();
    while (TakeObject()) {
    }
    if (const auto text = texts_.find(root.id); text != texts_.end()) return text->second;
    return ListAt(root);
  }

 private:
  template <class Byte = uint8_t>
  Byte Take() {
    if (bytes_.empty()) Refuse();
    const auto byte = static_cast<uint8_t>(bytes_.front());
    bytes_.remove_prefix(1);
    return static_cast<Byte>(byte);
  }
  int32_t TakeInt() {
    uint32_t value = 0;
    for (int shift = 0; shift < 32; shift += 8) value |= uint32_t{Take()} << shift;
    return static_cast<int32_t>(value);
  }
  std::string TakeName() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
      const uint8_t group = Take();
      length |= size_t{group & 127u} << shift;
      if (group < 128) break;
      if (shift == 28) Refuse();
    }
    if (length > bytes_.size()) Refuse();
    std::string text(bytes_.substr(0, length));
    bytes_.remove_prefix(length);
    return text;
  }
  /// A file can't hold more things than it has bytes.
  size_t TakeCount() {
    const int32_t count = TakeInt();
    if (count < 0 || static_cast<size_t>(count) > bytes_.size()) Refuse();
    return static_cast<size_t>(count);
  }

  /// False at the end.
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
      case Record::ClassAgain: {
        const std::optional<ClassType> type = At(Reference{TakeInt()}).type;
        if (!type) Refuse();
        TakeMembers(id, *type);
        break;
      }
      case Record::SystemClass:
      case Record::Class: {
        const ClassType type = TakeClass();
        if (record == Record::Class) TakeInt();
        TakeMembers(id, type);
        break;
      }
      case Record::Array:
        // One row of references to objects of one class.
        if (Take() != 0 || TakeInt() != 1) Refuse();
        TakeElements(id, [this] { TakeKind(Take<Kind>()); });
        break;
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
    if (kind == Kind::SystemClass || kind == Kind::Class) TakeName();
    if (kind == Kind::Class) TakeInt();
    return Primitive::None;
  }
  ClassType TakeClass() {
    ClassType type{.name = TakeName()};
    type.members.resize(TakeCount());
    for (std::string& member : type.members) member = TakeName();
    std::vector<Kind> kinds;
    for (size_t i = 0; i < type.members.size(); ++i) kinds.push_back(Take<Kind>());
    for (const Kind kind : kinds) type.primitives.push_back(TakeKind(kind));
    return type;
  }

  void TakeMembers(int32_t id, const ClassType& type) {
    Object object{type};
    for (const Primitive primitive : type.primitives) {
      switch (primitive) {
        case Primitive::None:
          TakeReference(object.values);
          break;
        case Primitive::Bool:
          object.values.emplace_back(Take() != 0);
          break;
        case Primitive::Int32:
          object.values.emplace_back(TakeInt());
          break;
        default:
          Refuse();
      }
    }
    if (object.values.size() != type.members.size()) Refuse();
    objects_[id] = std::move(object);
  }
  template <class TakeType>
  void TakeElements(int32_t id, const TakeType& takeType) {
    const size_t count = TakeCount();
    takeType();
    Object array;
    while (array.values.size() < count) TakeReference(array.values);
    if (array.values.size() > count) Refuse();
    objects_[id] = std::move(array);
  }
  void TakeReference(std::vector<Value>& values) {
    const auto record = Take<Record>();
    if (record == Record::Reference) {
      values.emplace_back(Reference{TakeInt()});
    } else if (record == Record::Text) {
      const int32_t id = TakeInt();
      values.emplace_back(texts_[id] = TakeName());
    } else if (record == Record::Null) {
      values.emplace_back();
    } else if (record == Record::FewNulls || record == Record::ManyNulls) {
      const auto count = record == Record::FewNulls ? size_t{Take()} : static_cast<uint32_t>(TakeInt());
      if (count > nullsLeft_) Refuse();
      nullsLeft_ -= count;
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
  template <class T>
  static const T& As(const Value& value) {
    if (const T* held = std::get_if<T>(&value)) return *held;
    Refuse();
  }
  template <class T>
  static const T& Member(const Object& object, std::string_view name) {
    return As<T>(ValueOf(object, name));
  }
  static const Value& ValueOf(const Object& object, std::string_view name) {
    const std::vector<std::string>& members = object.type->members;
    const auto place = std::find(members.begin(), members.end(), name);
    if (place == members.end()) Refuse();
    return object.values[static_cast<size_t>(place - members.begin())];
  }
  std::optional<std::string> TextOf(const Value& value) const {
    if (std::holds_alternative<std::monostate>(value)) return {};
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    const auto found = texts_.find(As<Reference>(value).id);
    if (found == texts_.end()) Refuse();
    return found->second;
  }

  std::vector<TrackItem> ListAt(const Reference& reference) const {
    const Object& list = At(reference);
    if (!list.type || !list.type->name.starts_with(ListPrefix)) Refuse();
    const std::vector<Value>& elements = At(Member<Reference>(list, "_items")).values;
    const auto size = static_cast<uint32_t>(Member<int32_t>(list, "_size"));
    if (size > elements.size()) Refuse();
    std::vector<TrackItem> items;
    for (uint32_t i = 0; i < size; ++i) items.push_back(ItemAt(As<Reference>(elements[i])));
    return items;
  }
  TrackItem ItemAt(const Reference& reference) const {
    const Object& item = At(reference);
    if (!item.type || item.type->name != ItemName) Refuse();
    TrackItem made{.time = Member<int32_t>(item, "time"),
                   .action = TextOf(ValueOf(item, "action")).value_or(""),
                   .level = Member<int32_t>(item, "level"),
                   .confVersion = Member<int32_t>(item, "confVersion"),
                   .appVersion = TextOf(ValueOf(item, "appVersion")).value_or(""),
                   .persist = Member<bool>(item, "persist")};
    const Value& values = ValueOf(item, "v");
    if (const auto* list = std::get_if<Reference>(&values))
      for (const Value& value : At(*list).values) made.v.push_back(TextOf(value));
    return made;
  }

  std::string_view bytes_;
  /// Nulls are written by their number; without a limit few bytes could ask for all memory.
  size_t nullsLeft_;
  std::map<int32_t, Object> objects_;
  std::map<int32_t, std::string> texts_;
};

}  // namespace

std::string ObjectFormat::Write(const StoredObject& object) { return Writer::Write(object); }

std::optional<StoredObject> ObjectFormat::Read(std::string_view bytes) {
  try {
    return Reader(bytes).Read();
  } catch (const FormatError&) {
    return {};
  }
}

}  // namespace tansy
