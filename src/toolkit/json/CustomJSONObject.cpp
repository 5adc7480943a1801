/*
 * Carries out what a document node does beyond its 16 bytes of inline data: sharing long texts,
 * objects and arrays, looking up and changing their contents, converting values and comparing
 * them. The node keeps a pointer to shared contents in the same bytes that otherwise hold a number
 * or short text, and its kind tells which it is. Shared contents begin with a count of holders,
 * and the holder that brings it to zero frees them. These counts are plain integers, so nodes that
 * share contents must not be copied or destroyed on two threads at once.
 */
#include "toolkit/json/CustomJSONObject.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <new>

#include "base/Errors.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

/// A text that is too long to be stored inside its node. Several texts are stored in one block of memory,
/// which begins with a reference count.
struct CustomJSONObject::LongText {
  /// The distance of this text from the beginning of its block, in bytes.
  uint32_t fromBlock;
  uint32_t size;

  // The characters follow directly after this header, without a terminating zero, so `size` is the
  // only mark of their end.
  char* Text() { return reinterpret_cast<char*>(this + 1); }
  // Goes back from the text to the count that it shares with its neighbours. The first text of a
  // block lies directly behind the 4-byte count, so its `fromBlock` is 4.
  CustomJSONShared& Block() {
    return *reinterpret_cast<CustomJSONShared*>(reinterpret_cast<char*>(this) - fromBlock);
  }
};

CustomJSONObject::CustomJSONObject(std::string_view text) {
  // The temporary maker has a block size of 0, so the block is just large enough for this text.
  // Its count goes from 1 to 2 in `Make` and back to 1 when the maker is destroyed, which leaves
  // this node as the only holder.
  if (text.size() > LongestShortText) {
    *this = CustomJSONTexts(0).Make(text);
    return;
  }
  // Bytes behind the text must stay zero, as the default value left them, because `IsSameText`
  // compares all bits of two nodes. An empty text is stored here too, with length 0, and differs
  // from a missing value.
  value_.kind = Kind::ShortText;
  value_.length = static_cast<uint8_t>(text.size());
  std::memcpy(value_.bytes, text.data(), text.size());
}

// Gives up only the maker's own hold on the block. Nodes whose texts lie in it keep it alive, and
// the last of them frees it.
void CustomJSONTexts::DropReference() {
  if (block_ && --reinterpret_cast<CustomJSONShared*>(block_)->holders == 0) std::free(block_);
}

void CustomJSONTexts::Begin(size_t size) {
  DropReference();
  block_ = static_cast<char*>(std::malloc(size));
  if (!block_) throw std::bad_alloc();
  // The count starts at 1 for the maker itself. Without this hold, the block would be freed as
  // soon as the nodes made so far are gone, while `Make` still writes into it.
  new (block_) CustomJSONShared();
  size_ = size;
  used_ = sizeof(CustomJSONShared);
}

CustomJSONObject CustomJSONTexts::Make(std::string_view text) {
  if (text.size() <= CustomJSONObject::LongestShortText) return text;
  constexpr size_t Step = alignof(CustomJSONObject::LongText);
  // Rounds up so that the next header in the block is aligned. With an 8-byte header and steps of
  // 4, a text of 15 bytes needs 23 bytes and takes 24.
  const size_t needed = (sizeof(CustomJSONObject::LongText) + text.size() + Step - 1) / Step * Step;
  // At the first call both sizes are 0, so a block is always begun. Later, a text that doesn't fit
  // leaves the rest of the old block unused, and one larger than the usual block size gets a block
  // made to measure.
  if (used_ + needed > size_) Begin(std::max(blockSize_, sizeof(CustomJSONShared) + needed));
  auto* const made = new (block_ + used_)
      CustomJSONObject::LongText{static_cast<uint32_t>(used_), static_cast<uint32_t>(text.size())};
  std::memcpy(made->Text(), text.data(), text.size());
  used_ += needed;
  ++made->Block().holders;
  CustomJSONObject json;
  json.Put(made);
  json.value_.kind = CustomJSONObject::Kind::LongText;
  return json;
}

// Must only be called if `IsShared` is true, since any kind that is neither a long text nor an
// object is taken for an array here.
void CustomJSONObject::AddReference() const {
  if (value_.kind == Kind::LongText)
    ++Get<LongText*>()->Block().holders;
  else if (value_.kind == Kind::Dict)
    ++Get<CustomJSONDict*>()->holders;
  else
    ++Get<CustomJSONList*>()->holders;
}

void CustomJSONObject::DropReference() {
  if (value_.kind == Kind::LongText) {
    // Frees the whole block, with all texts in it, so this must wait for the last node that uses
    // any of them.
    CustomJSONShared& block = Get<LongText*>()->Block();
    if (--block.holders == 0) std::free(&block);
  } else if (value_.kind == Kind::Dict) {
    // Destroying the object destroys its entries, which in turn drop their own references.
    if (--Get<CustomJSONDict*>()->holders == 0) delete Get<CustomJSONDict*>();
  } else {
    if (--Get<CustomJSONList*>()->holders == 0) delete Get<CustomJSONList*>();
  }
}

CustomJSONObject CustomJSONObject::CreateDict() {
  CustomJSONObject json;
  json.Put(new CustomJSONDict());
  // The kind is set last: if the allocation fails, the node is still a missing value and its
  // destructor touches nothing. The new object already counts one holder, so no reference is
  // added.
  json.value_.kind = Kind::Dict;
  return json;
}

CustomJSONObject CustomJSONObject::CreateList() {
  CustomJSONObject json;
  json.Put(new CustomJSONList());
  json.value_.kind = Kind::List;
  return json;
}

CustomJSONObject CustomJSONObject::Clone() const {
  // Other values can be copied plainly, because no function changes a text in place; a node is
  // only given a new value.
  return isDict() || isList() ? CustomJSON::Deserialize(ToString(), true) : *this;
}

int CustomJSONObject::count() const {
  if (isDict()) return static_cast<int>(dict()->size());
  // The -1 also ends loops at once, because the iterator's index 0 is not below it.
  return isList() ? static_cast<int>(list()->size()) : -1;
}

// Gives write access even from a const node, because only the node is const, not the contents it
// shares.
CustomJSONDict& CustomJSONObject::NeedDict() const {
  if (!isDict()) throw UsageError("The document holds no object.");
  return *dict();
}

CustomJSONList& CustomJSONObject::NeedList() const {
  if (!isList()) throw UsageError("The document holds no array.");
  return *list();
}

// --- By key --------------------------------------------------------------------

CustomJSONObject CustomJSONObject::Get(std::string_view key) const {
  const CustomJSONObject* const found = NeedDict().Find(key);
  // Returns a copy of the node, since the pointer from `Find` is only valid until the entries
  // change. An object or array in it is still shared with the document.
  return found ? *found : CustomJSONObject();
}

bool CustomJSONObject::TryGet(std::string_view key, CustomJSONObject& json) const {
  // Overwrites `json` even if nothing is found. A key whose value is JSON null counts as not
  // found.
  json = Get(key);
  return !json.isNull();
}

void CustomJSONObject::Add(std::string_view key, CustomJSONObject value) {
  NeedDict().Set(key, std::move(value));
}
void CustomJSONObject::Remove(std::string_view key) { NeedDict().Remove(key); }

void CustomJSONObject::ChangeKeyName(std::string_view beforeName, std::string_view newName) {
  CustomJSONObject value = Get(beforeName);
  if (value.isNull()) return;
  // Removing comes first, so that a key renamed to itself survives. The entry moves to the end,
  // unless `newName` is present already: then that entry keeps its place and takes the value.
  Remove(beforeName);
  Add(newName, std::move(value));
}

CustomJSONObject* CustomJSONDict::Find(std::string_view key) {
  // Small objects are searched entry by entry. From 25 entries on, the first search builds the
  // index, which stores positions rather than pointers, so it stays valid when the vector moves
  // its memory.
  if (entries_.size() <= SearchedInARow) {
    for (Entry& entry : entries_)
      if (entry.Key() == key) return &entry.value;
    return nullptr;
  }
  if (!index_) {
    index_ = std::make_unique<std::map<std::string, uint32_t, std::less<>>>();
    for (size_t i = 0; i < entries_.size(); ++i) index_->emplace(entries_[i].Key(), static_cast<uint32_t>(i));
  }
  const auto found = index_->find(key);
  return found == index_->end() ? nullptr : &entries_[found->second].value;
}

void CustomJSONDict::Set(std::string_view key, CustomJSONObject value) {
  if (CustomJSONObject* present = Find(key)) {
    *present = std::move(value);
    return;
  }
  // An existing index must learn the new key, or `Find` would miss it and a later `Set` would
  // append it twice. The size before appending is the position of the new entry.
  if (index_) index_->emplace(key, static_cast<uint32_t>(entries_.size()));
  entries_.push_back({key, std::move(value)});
}

void CustomJSONDict::Remove(std::string_view key) {
  const auto found = std::find_if(entries_.begin(), entries_.end(),
                                  [key](const Entry& entry) { return entry.Key() == key; });
  if (found == entries_.end()) return;
  entries_.erase(found);
  // Later entries have moved down by one, so the stored positions are wrong. The next search in a
  // large object builds the index anew.
  index_.reset();
}

void CustomJSONDict::MoveEntriesFrom(std::vector<Entry>& from, size_t first,
                                     const CustomJSONDict* rowBefore) {
  const auto begin = from.begin() + static_cast<std::ptrdiff_t>(first);
  // Also compares the number of keys, because both ends are given to `std::equal`.
  const auto hasSameKeys = [&](const CustomJSONDict& row) {
    return std::equal(begin, from.end(), row.begin(), row.end(),
                      [](const Entry& a, const Entry& b) { return a.name.IsSameText(b.name); });
  };
  const auto isRepeated = [&] {
    if (rowBefore && hasSameKeys(*rowBefore)) return false;
    // Comparing all pairs takes up to 276 comparisons for 24 entries and grows with the square.
    // Larger objects are therefore treated as if a key were repeated, and `Set` finds out with the
    // index.
    if (from.size() - first > SearchedInARow) return true;
    for (auto entry = begin; entry != from.end(); ++entry)
      for (auto other = begin; other != entry; ++other)
        if (other->name.IsSameText(entry->name)) return true;
    return false;
  };
  if (isRepeated()) {
    // For the keys a, b, a with the values 1, 2, 3, this gives a = 3, then b = 2.
    for (auto entry = begin; entry != from.end(); ++entry) Set(entry->Key(), std::move(entry->value));
  } else {
    entries_.assign(std::move_iterator(begin), std::move_iterator(from.end()));
  }
  // Entries before `first` belong to enclosing objects that are still being read, so only the tail
  // is removed.
  from.erase(begin, from.end());
}

// --- By index ------------------------------------------------------------------

CustomJSONObject CustomJSONObject::Get(int index) const {
  const CustomJSONList& held = NeedList();
  return index >= 0 && static_cast<size_t>(index) < held.size() ? held.items[static_cast<size_t>(index)]
                                                                : CustomJSONObject();
}

void CustomJSONObject::Set(int index, CustomJSONObject item) {
  if (index < 0) return;
  std::vector<CustomJSONObject>& items = NeedList().items;
  // Setting index 5 in an array of 2 elements makes it 6 long, with JSON null at the indexes 2 to
  // 4.
  if (static_cast<size_t>(index) >= items.size()) items.resize(static_cast<size_t>(index) + 1);
  items[static_cast<size_t>(index)] = std::move(item);
}

void CustomJSONObject::Add(CustomJSONObject item) { NeedList().items.push_back(std::move(item)); }

void CustomJSONObject::RemoveAt(int index) {
  if (index < 0) return;
  std::vector<CustomJSONObject>& items = NeedList().items;
  if (static_cast<size_t>(index) < items.size()) items.erase(items.begin() + index);
}

// --- Iteration -------------------------------------------------------------------

template <>
CustomJSONObject CustomJSONWalk<CustomJSONObject>::operator*() const {
  // The value is returned as a copy, so the loop body may change the document. `At` checks no
  // bounds, so the iterator must have been compared with the end first.
  return document_.isDict() ? document_.dict()->At(static_cast<size_t>(index_)).value : document_.Get(index_);
}
template <>
CustomJSONEntry CustomJSONWalk<CustomJSONEntry>::operator*() const {
  const CustomJSONDict::Entry& entry = document_.dict()->At(static_cast<size_t>(index_));
  return {std::string(entry.Key()), entry.value};
}

// --- Conversions -----------------------------------------------------------------

std::string_view CustomJSONObject::LongTextView() const {
  return value_.kind == Kind::LongText ? std::string_view(Get<LongText*>()->Text(), Get<LongText*>()->size)
                                       : std::string_view();
}

std::string CustomJSONObject::s() const {
  switch (value_.kind) {
    case Kind::ShortText:
    case Kind::LongText:
      return std::string(TextView());
    case Kind::Bool:
      return Get<bool>() ? "True" : "False";
    case Kind::Integer:
      return std::to_string(Get<int64_t>());
    case Kind::Single:
      return NumberText(Get<float>());
    case Kind::Double:
      return NumberText(Get<double>());
    case Kind::Dict:
      return "object";
    case Kind::List:
      return "array";
    case Kind::Missing:
      break;
  }
  throw UsageError("The document holds nothing that has a text.");
}

template <class T>
T CustomJSONObject::ToInteger() const {
  const auto fitting = [this](auto value) {
    // For example, 40000 read by `si` raises the error, because 16-bit numbers end at 32767.
    if (!std::in_range<T>(value)) throw RangeError(s() + " does not fit into a whole number of this size.");
    return static_cast<T>(value);
  };
  switch (value_.kind) {
    case Kind::Missing:
      return 0;
    case Kind::Bool:
      return Get<bool>();
    case Kind::Integer:
      return fitting(Get<int64_t>());
    case Kind::Single:
    case Kind::Double: {
      // NaN stays NaN here and is rejected below, because the condition is written so that a
      // failed comparison raises the error.
      const double rounded = std::nearbyint(d());
      // The upper limit is 2^63, because the largest 64-bit integer, 2^63 - 1, can't be represented as a
      // double.
      if (!(rounded >= -0x1p63 && rounded < 0x1p63))
        throw RangeError(s() + " does not fit into a whole number of this size.");
      return fitting(static_cast<int64_t>(rounded));
    }
    case Kind::ShortText:
    case Kind::LongText: {
      int64_t value = 0;
      if (TryParseInt64(TextView(), value)) return fitting(value);
      const std::string_view text = Trim(TextView());
      const size_t sign = text.starts_with('-') || text.starts_with('+') ? 1 : 0;
      // Tells a number that is too large from a text that is no number: twenty nines raise a
      // RangeError, "12a" a FormatError. A sign alone counts as no number.
      if (text.size() > sign && text.find_first_not_of("0123456789", sign) == std::string_view::npos)
        throw RangeError(s() + " does not fit into a whole number of this size.");
      throw FormatError("\"" + s() + "\" is no whole number.");
    }
    default:
      throw ArgumentError("An object or array converts to no number.");
  }
}

void CustomJSONObject::NeedInteger(uint64_t value) {
  if (!std::in_range<int64_t>(value))
    throw RangeError(std::to_string(value) + " is too large for a document.");
}

int64_t CustomJSONObject::l() const { return ToInteger<int64_t>(); }
int32_t CustomJSONObject::i() const { return ToInteger<int32_t>(); }
int16_t CustomJSONObject::si() const { return ToInteger<int16_t>(); }

double CustomJSONObject::d() const {
  switch (value_.kind) {
    case Kind::Missing:
      return 0;
    case Kind::Bool:
      return Get<bool>();
    case Kind::Integer:
      return static_cast<double>(Get<int64_t>());
    case Kind::Single:
      return Get<float>();
    case Kind::Double:
      return Get<double>();
    case Kind::ShortText:
    case Kind::LongText: {
      // Commas before the decimal point are group separators, as in "1,000", and are removed.
      const std::string_view text = TextView();
      // Without a point or exponent, the whole text is the part before it. "1,234.5" is cut at
      // position 5 and becomes "1234" and ".5".
      const size_t point = std::min(text.find_first_of(".eE"), text.size());
      const std::string digits = ReplaceAll(text.substr(0, point), ",", "") + std::string(text.substr(point));
      double value = 0;
      // The search for the letter n keeps out words such as "nan" and "infinity", even if the
      // parser takes them.
      if (!TryParseDouble(digits, value) || digits.find_first_of("nN") != std::string::npos)
        throw FormatError("\"" + s() + "\" is no number.");
      return value;
    }
    default:
      throw ArgumentError("An object or array converts to no number.");
  }
}

float CustomJSONObject::f() const { return static_cast<float>(d()); }

bool CustomJSONObject::b() const {
  if (value_.kind == Kind::Bool) return Get<bool>();
  // Any number except 0 is true, and a missing value is false. Objects and arrays raise the
  // ArgumentError of `d`.
  if (!isText()) return d() != 0;
  bool value = false;
  if (!TryParseBool(TextView(), value)) throw FormatError("\"" + s() + "\" is neither true nor false.");
  return value;
}

namespace {

template <class T>
T Or(const CustomJSONObject& value, T (CustomJSONObject::*read)() const, T def) {
  // The condition asks whether the node is present, not whether its value is true: a stored 0 or
  // false is returned, not `def`.
  return value ? (value.*read)() : def;
}

}  // namespace

std::string CustomJSONObject::GetString(std::string_view key, std::string_view def) const {
  return Or(Get(key), &CustomJSONObject::s, std::string(def));
}
int32_t CustomJSONObject::GetInt(std::string_view key, int32_t def) const {
  return Or(Get(key), &CustomJSONObject::i, def);
}
int64_t CustomJSONObject::GetLong(std::string_view key, int64_t def) const {
  return Or(Get(key), &CustomJSONObject::l, def);
}
float CustomJSONObject::GetFloat(std::string_view key, float def) const {
  return Or(Get(key), &CustomJSONObject::f, def);
}
double CustomJSONObject::GetDouble(std::string_view key, double def) const {
  return Or(Get(key), &CustomJSONObject::d, def);
}
bool CustomJSONObject::GetBool(std::string_view key, bool def) const {
  return Or(Get(key), &CustomJSONObject::b, def);
}

std::string CustomJSONObject::ToString() const {
  // A text is returned as it is, without quotation marks or escapes.
  return isDict() || isList() ? CustomJSON::Serialize(*this, true) : s();
}

// --- Equality --------------------------------------------------------------------

bool CustomJSONObject::IsSame(const CustomJSONObject& other) const {
  if (value_.kind != other.value_.kind) return false;
  // Shared kinds are the same if their pointers are, which are the first bytes of the node.
  if (IsShared()) return std::memcmp(value_.bytes, other.value_.bytes, sizeof(void*)) == 0;
  return this == &other || (value_.kind != Kind::ShortText && Equals(other));
}

bool CustomJSONObject::Equals(const CustomJSONObject& other) const {
  // Texts come first, as they are compared by content whichever way they are stored.
  if (isText() && other.isText()) return TextView() == other.TextView();
  if (value_.kind != other.value_.kind) return false;
  switch (value_.kind) {
    case Kind::Missing:
      return true;
    case Kind::Bool:
      return Get<bool>() == other.Get<bool>();
    case Kind::Integer:
      return Get<int64_t>() == other.Get<int64_t>();
    case Kind::Single:
    case Kind::Double:
      return d() == other.d();
    default:
      return Get<void*>() == other.Get<void*>();
  }
}

size_t CustomJSONObject::GetHashCode() const {
  // Nodes that are equal by `Equals` must have equal hashes, so texts are hashed by content and
  // objects and arrays by address. Changing an object's entries leaves its hash as it was.
  if (isText()) return std::hash<std::string_view>()(TextView());
  if (isDouble()) return std::hash<double>()(d());
  if (isDict() || isList()) return std::hash<void*>()(Get<void*>());
  // Missing values, false and 0 share the hash of 0 here; `Equals` still tells them apart by kind.
  return std::hash<int64_t>()(l());
}

}  // namespace tansy
