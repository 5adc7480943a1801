/*
 * Moves values between JSON and the fields of records, driven by field lists. ReadMembers matches
 * JSON members to fields and calls the `read` function of each field's ValueType; for lists and
 * maps, ReadElements and ReadEntries do the same per element. Nested reads share one ReadContext:
 * `At` extends its path before a read and shortens it afterwards, so an error can name the exact
 * field. Writing takes the reverse way and needs no context. The ValueTraits functions at the end
 * convert single values, such as dates, areas and colours.
 */
#include "base/Members.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/Format.h"
#include "base/Palette.h"
#include "base/TypeName.h"
#include "base/Utf.h"

namespace tansy {

namespace {

/// Returns the JSON value for a field of the record, or nullptr if there is none. `next` is the index of the
/// JSON member to try first. An exact match sets it to the index after the match: records are usually written
/// in the order of their fields, so the first try mostly succeeds.
const Json* Locate(const Json& json, const Member& member, size_t& next) {
  // Example: for fields a, b, c and JSON members b, c, a, field a is found by the loop at index 2,
  // and `next` becomes 3. Field b is found by the loop at index 0, which sets `next` to 1, and c
  // then matches at the first try.
  const Json::Object& present = json.Members();
  if (next < present.size() && present[next].name == member.name) return &present[next++].value;
  for (size_t i = 0; i < present.size(); ++i)
    if (present[i].name == member.name) {
      next = i + 1;
      return &present[i].value;
    }
  // Runs only after all exact comparisons have failed, so an exact name wins over one in different
  // case.
  for (const JsonMember& one : present)
    if (EqualsIgnoringCase(one.name, member.name)) return &one.value;
  return nullptr;
}

/// An error whose message already names the field. The code that reads the surrounding records passes the
/// error on unchanged.
struct FieldError : JsonError {
  using JsonError::JsonError;
};

/// Reports the JSON members that match no field of the record. "type" is allowed, because it selects the type
/// of a record (RecordTypes.h).
void TellUnknown(const MemberList& members, const Json& json, ReadContext& context) {
  for (const JsonMember& one : json.Members())
    if (one.name != "type" && std::none_of(members.begin(), members.end(), [&one](const Member& member) {
          // Ignores case because Locate does, too; otherwise a member could be read and also
          // reported as unknown.
          return EqualsIgnoringCase(member.name, one.name);
        }))
      context.At(one.name, [] { throw JsonError("there is no such field"); });
}

}  // namespace

void ReadContext::Enter(std::string_view member) {
  if (!field.empty()) field += '.';
  field += member;
}
void ReadContext::Enter(size_t index) { field.append("[").append(std::to_string(index)).append("]"); }

// Example: if "rewards[2].count" fails, `outerLength` is 10, and `field` shrinks to "rewards[2]".
// With a report set, this returns normally and reading goes on with the next field.
void ReadContext::Fail(const Error& error, size_t outerLength) {
  const std::string where = field;
  field.resize(outerLength);
  // Each enclosing `At` catches the error again on its way out. Rethrowing it as it is keeps the
  // path from being put in front a second time.
  if (dynamic_cast<const FieldError*>(&error)) throw;
  if (!report) throw FieldError(where + ": " + error.Message());
  report(where, error.Message());
}

std::string ValueType::Name() const { return ReadableTypeName(type->name()); }

// The returned reference is valid only until the next member is added, because the vector may then
// move its elements. Options must be applied before that.
Member& AddMember(MemberList& list, std::string_view name, const ValueType& type,
                  void* (*address)(void* record)) {
  if (name.ends_with('_')) name.remove_suffix(1);
  return list.emplace_back(Member{std::string(name), &type, address});
}

void ReadMembers(void* record, const MemberList& members, const Json& json, ReadContext& context) {
  if (!json.IsObject()) throw JsonError(json.Quoted() + " is no record");
  if (context.tellsUnknown) TellUnknown(members, json, context);
  size_t next = 0;
  for (const Member& member : members) {
    if (member.writeOnly) continue;
    const Json* const value = Locate(json, member, next);
    if (!value) continue;
    // Parsing nested text happens inside `At`, too, so a syntax error in it is reported under this
    // field's name.
    context.At(member.name, [&] {
      // An InText field whose JSON value is not a string is read directly, so both forms are
      // accepted.
      if (member.inText && value->IsText())
        member.type->read(member.Of(record), Json::Parse(value->ToText()), context);
      else
        member.type->read(member.Of(record), *value, context);
    });
  }
}

Json WriteMembers(const void* record, const MemberList& members) {
  Json::Object written;
  written.reserve(members.size());
  for (const Member& member : members) {
    const void* const value = member.Of(record);
    if (member.omitEmpty && member.type->isEmpty(value)) continue;
    Json json = member.type->write(value);
    written.push_back({member.name, member.inText ? Json(json.Text()) : std::move(json)});
  }
  return written;
}

void CopyMembers(void* to, const void* from, const MemberList& members) {
  // A field whose type has no copy function keeps the value it has in `to`.
  for (const Member& member : members)
    if (member.type->copy) member.type->copy(member.Of(to), member.Of(from));
}

void VisitMemberReferences(void* record, const MemberList& members, ReferenceVisitor& visitor) {
  for (const Member& member : members) member.type->Visit(member.Of(record), visitor);
}

// `first` must point to room for `json.Count()` values that lie `size` bytes apart. With a size of
// 4, the third element goes to byte 8 and has the path "[2]".
void ReadElements(void* first, size_t size, const Json& json, const ValueType& element,
                  ReadContext& context) {
  if (json.IsNull()) return;
  size_t index = 0;
  for (const Json& value : json.Elements()) {
    void* const place = static_cast<char*>(first) + size * index;
    context.At(index++, [&] { element.read(place, value, context); });
  }
}

Json WriteElements(const void* first, size_t size, size_t count, const ValueType& element) {
  Json::List values;
  values.reserve(count);
  for (size_t i = 0; i < count; ++i)
    values.push_back(element.write(static_cast<const char*>(first) + size * i));
  return values;
}

void ReadEntries(void* map, const Json& json, const ValueType& value, ReadContext& context,
                 ReadEntry readEntry) {
  if (json.IsNull()) return;
  for (const JsonMember& member : json.Members())
    context.At(member.name, [&] { readEntry(map, member, value, context); });
}

void ValueTraits<bool>::Read(bool& value, const Json& json, ReadContext&) {
  if (!json.IsNull()) value = json.ToBool();
}
Json ValueTraits<bool>::Write(bool value) { return value; }

void ValueTraits<std::string>::Read(std::string& value, const Json& json, ReadContext&) {
  // ToText turns null into an empty string, so null clears the text, while it leaves a bool
  // unchanged.
  value = json.ToText();
}
Json ValueTraits<std::string>::Write(const std::string& value) { return value; }

void ValueTraits<std::vector<bool>>::Read(std::vector<bool>& list, const Json& json, ReadContext& context) {
  // A std::vector<bool> packs its bits and has no addressable elements, so ReadElements fills a
  // plain array first. If it throws, `list` is still unchanged.
  const auto read = std::make_unique<bool[]>(json.Count());
  ReadElements(read.get(), sizeof(bool), json, ValueTypeOf<bool>(), context);
  list.assign(read.get(), read.get() + json.Count());
}
Json ValueTraits<std::vector<bool>>::Write(const std::vector<bool>& list) {
  Json::List values;
  for (const bool value : list) values.push_back(value);
  return values;
}

Json ValueTraits<DateTime>::Write(const DateTime& value) { return value.IsoText(); }
void ValueTraits<DateTime>::Read(DateTime& value, const Json& json, ReadContext&) {
  if (json.IsNull()) return;
  if (!DateTime::TryParse(json.ToText(), ZoneIfNone::Local, value))
    throw JsonError(json.Quoted() + " is no date");
}

// Elements after the fourth are ignored, and missing ones keep the given number: [0.5, 0.2] read
// over 1, 1, 1, 1 gives 0.5, 0.2, 1, 1.
std::array<float, 4> ReadFour(std::array<float, 4> numbers, const Json& json) {
  if (json.IsNull()) return numbers;
  size_t i = 0;
  for (const Json& part : json.Elements())
    if (i < numbers.size()) numbers[i++] = static_cast<float>(part.ToDouble());
  return numbers;
}

void ValueTraits<Area>::Read(Area& value, const Json& json, ReadContext&) {
  const auto [x, y, width, height] = ReadFour({value.x, value.y, value.width, value.height}, json);
  value = {x, y, width, height};
}
Json ValueTraits<Area>::Write(const Area& value) {
  return Json::List{value.x, value.y, value.width, value.height};
}

// `count` must not exceed 4, the size of the buffer. A single number applies to all components: 2
// gives 2, 2, 2. In a list, null or missing elements keep their number: [1, null] read over 5, 6,
// 7 gives 1, 6, 7.
void ReadNumbers(float* numbers, int count, const Json& json) {
  std::array<float, 4> read{};
  for (int i = 0; i < count; ++i) {
    const Json& part = json.IsList() ? json[static_cast<size_t>(i)] : json;
    read[static_cast<size_t>(i)] = part.IsNull() ? numbers[i] : static_cast<float>(part.ToDouble());
  }
  // Copied only after every conversion has succeeded, so an error never leaves the numbers half
  // changed.
  std::copy_n(read.begin(), count, numbers);
}
Json WriteNumbers(const float* numbers, int count) { return Json::List(numbers, numbers + count); }

// While no function is set, reading a colour that starts with `$` raises a JsonError.
std::function<std::optional<Color>(std::string_view)> Palette::Find;

void ValueTraits<Color>::Read(Color& value, const Json& json, ReadContext&) {
  if (json.IsNull() || json.IsList()) {
    // A list of three numbers keeps the current alpha, unlike six hex digits, which set it to 1.
    const auto [r, g, b, a] = ReadFour({value.r, value.g, value.b, value.a}, json);
    value = {r, g, b, a};
    return;
  }
  const std::string text = json.ToText();
  if (text.starts_with('$')) {
    const std::optional<Color> named = Palette::Find ? Palette::Find(text.substr(1)) : std::nullopt;
    if (!named) throw JsonError("The palette has no colour " + json.Quoted());
    value = *named;
    return;
  }
  uint32_t number = 0;
  size_t digits = 0;
  for (const char c : std::string_view(text).substr(text.starts_with('#') ? 1 : 0)) {
    const size_t digit = std::string_view("0123456789abcdef").find(ToLower(std::string_view(&c, 1)));
    // Stops at the ninth digit, before the shift would push the first one out of the 32 bits.
    if (digit == std::string_view::npos || ++digits > 8) throw JsonError(json.Quoted() + " is no colour");
    number = number << 4 | static_cast<uint32_t>(digit);
  }
  if (digits != 6 && digits != 8) throw JsonError(json.Quoted() + " is no colour");
  // Without alpha digits the colour is opaque: "#ff8000" becomes 0xff8000ff, which gives r = 1, g
  // = 128/255, b = 0 and a = 1.
  if (digits == 6) number = number << 8 | 0xFF;
  const auto part = [number](int shift) { return static_cast<float>(number >> shift & 0xFF) / 255; };
  value = {part(24), part(16), part(8), part(0)};
}

Json ValueTraits<Color>::Write(const Color& value) {
  const auto byte = [](float part) {
    // Clamping keeps each part within two hex digits. Rounding turns 0.5 into 128, written as
    // "80", and gives back the same digits for a colour that was read from hex.
    return static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
  };
  return Format("#{0:x2}{1:x2}{2:x2}{3:x2}", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
}

}  // namespace tansy
