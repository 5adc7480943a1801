#include "base/Members.h"

#include <array>
#include <cmath>

#include "base/Format.h"
#include "base/Utf.h"

namespace tansy {

namespace {

/// The member's JSON. Records are usually written in the order of their
/// fields, so the search begins behind the last find.
const Json* Locate(const Json& json, const Member& member, size_t& next) {
  const Json::Object& present = json.Members();
  if (next < present.size() && present[next].name == member.name) return &present[next++].value;
  for (size_t i = 0; i < present.size(); ++i)
    if (present[i].name == member.name) {
      next = i + 1;
      return &present[i].value;
    }
  for (const JsonMember& one : present)
    if (EqualsIgnoringCase(one.name, member.name)) return &one.value;
  return nullptr;
}

/// Names the field already, so the fields around it add nothing.
struct FieldError : JsonError {
  using JsonError::JsonError;
};

}  // namespace

void ReadContext::Enter(std::string_view member) {
  if (!field.empty()) field += '.';
  field += member;
}
void ReadContext::Enter(size_t index) { field.append("[").append(std::to_string(index)).append("]"); }

void ReadContext::Fail(const Error& error, size_t outerLength) {
  const std::string where = field;
  field.resize(outerLength);
  if (dynamic_cast<const FieldError*>(&error)) throw;
  if (!report) throw FieldError(where + ": " + error.Message());
  report(where, error.Message());
}

void ReadMembers(void* record, const MemberList& members, const Json& json, ReadContext& context) {
  if (!json.IsObject()) throw JsonError(json.Quoted() + " is no record");
  size_t next = 0;
  for (const Member& member : members) {
    if (member.writeOnly) continue;
    const Json* const value = Locate(json, member, next);
    if (!value) continue;
    context.At(member.name, [&] {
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
  for (const Member& member : members)
    if (member.type->copy) member.type->copy(member.Of(to), member.Of(from));
}

void VisitMemberReferences(void* record, const MemberList& members, ReferenceVisitor& visitor) {
  for (const Member& member : members)
    if (member.type->visitReferences) member.type->visitReferences(member.Of(record), visitor);
}

void ValueTraits<DateTime>::Read(DateTime& value, const Json& json, ReadContext&) {
  if (json.IsNull()) return;
  if (!DateTime::TryParse(json.ToText(), ZoneIfNone::Local, value))
    throw JsonError(json.Quoted() + " is no date");
}

std::array<float, 4> ReadFour(std::array<float, 4> numbers, const Json& json) {
  if (json.IsNull()) return numbers;
  size_t i = 0;
  for (const Json& part : json.Elements())
    if (i < numbers.size()) numbers[i++] = static_cast<float>(part.ToDouble());
  return numbers;
}

void ValueTraits<Color>::Read(Color& value, const Json& json, ReadContext&) {
  if (json.IsNull() || json.IsList()) {
    const auto [r, g, b, a] = ReadFour({value.r, value.g, value.b, value.a}, json);
    value = {r, g, b, a};
    return;
  }
  const std::string text = json.ToText();
  uint32_t number = 0;
  size_t digits = 0;
  for (const char c : std::string_view(text).substr(text.starts_with('#') ? 1 : 0)) {
    const size_t digit = std::string_view("0123456789abcdef").find(ToLower(std::string_view(&c, 1)));
    if (digit == std::string_view::npos || ++digits > 8) throw JsonError(json.Quoted() + " is no colour");
    number = number << 4 | static_cast<uint32_t>(digit);
  }
  if (digits != 6 && digits != 8) throw JsonError(json.Quoted() + " is no colour");
  if (digits == 6) number = number << 8 | 0xFF;
  const auto part = [number](int shift) { return static_cast<float>(number >> shift & 0xFF) / 255; };
  value = {part(24), part(16), part(8), part(0)};
}

Json ValueTraits<Color>::Write(const Color& value) {
  const auto byte = [](float part) {
    return static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
  };
  return Format("#{0:x2}{1:x2}{2:x2}{3:x2}", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
}

}  // namespace tansy
