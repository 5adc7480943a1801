#include "base/Json.h"

#include <charconv>
#include <cmath>
#include <unordered_map>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy {

namespace {

constexpr int DeepestNesting = 512;
/// Objects up to this size look for a repeated name in a row; larger ones keep an index.
constexpr size_t SearchedInARow = 16;

class Reader {
 public:
  explicit Reader(std::string_view text) : text_(text) {}

  Json Whole() {
    SkipBlanks();
    if (AtEnd()) return {};
    Json value = Value(0);
    SkipBlanks();
    if (!AtEnd()) Fail("nothing more is expected");
    return value;
  }

 private:
  bool AtEnd() const { return at_ >= text_.size(); }
  char Peek() const { return AtEnd() ? '\0' : text_[at_]; }

  [[noreturn]] void Fail(const std::string& problem) const {
    size_t line = 1, start = 0;
    for (size_t i = 0; i < std::min(at_, text_.size()); ++i) {
      if (text_[i] != '\n') continue;
      ++line;
      start = i + 1;
    }
    const std::string found = AtEnd() ? "the end" : "\"" + Utf16Cut(text_.substr(at_, 40), 0, 10) + "\"";
    throw JsonError(Format("Line {0}, column {1}: {2}, found {3}", line, at_ - start + 1, problem, found));
  }

  void SkipBlanks() {
    while (!AtEnd() && (text_[at_] == ' ' || text_[at_] == '\n' || text_[at_] == '\t' || text_[at_] == '\r')) ++at_;
  }

  bool Take(char c) {
    if (Peek() != c || AtEnd()) return false;
    ++at_;
    return true;
  }

  Json Value(int depth) {
    if (depth > DeepestNesting) Fail("the nesting is too deep");
    switch (Peek()) {
      case '{': return Object(depth);
      case '[': return List(depth);
      case '"': return Text();
      case 't': return Word("true", true);
      case 'f': return Word("false", false);
      case 'n': return Word("null", nullptr);
      default: return Number();
    }
  }

  Json Word(std::string_view word, Json value) {
    if (!text_.substr(at_).starts_with(word)) Fail("a value is expected");
    at_ += word.size();
    return value;
  }

  Json List(int depth) {
    Json::List elements;
    for (++at_;;) {
      SkipBlanks();
      if (Take(']')) return elements;
      elements.push_back(Value(depth + 1));
      SkipBlanks();
      if (!Take(',') && Peek() != ']') Fail("\",\" or \"]\" is expected");
    }
  }

  Json Object(int depth) {
    Json::Object members;
    std::unordered_map<std::string, size_t> index;
    for (++at_;;) {
      SkipBlanks();
      if (Take('}')) return members;
      if (Peek() != '"') Fail("a member's name is expected");
      std::string name = Text();
      SkipBlanks();
      if (!Take(':')) Fail("\":\" is expected");
      SkipBlanks();
      Json value = Value(depth + 1);
      // Of two members with one name the last counts, in the first one's place.
      if (JsonMember* present = Repeated(members, index, name)) present->value = std::move(value);
      else members.push_back({std::move(name), std::move(value)});
      SkipBlanks();
      if (!Take(',') && Peek() != '}') Fail("\",\" or \"}\" is expected");
    }
  }

  static JsonMember* Repeated(Json::Object& members, std::unordered_map<std::string, size_t>& index, const std::string& name) {
    if (members.size() < SearchedInARow) {
      for (JsonMember& member : members)
        if (member.name == name) return &member;
      return nullptr;
    }
    for (size_t i = index.size(); i < members.size(); ++i) index.emplace(members[i].name, i);
    const auto found = index.find(name);
    return found == index.end() ? nullptr : &members[found->second];
  }

  Json Number() {
    const size_t begin = at_;
    const auto digits = [this] {
      const size_t first = at_;
      while (Peek() >= '0' && Peek() <= '9') ++at_;
      return at_ - first;
    };
    Take('-');
    const size_t whole = at_;
    const size_t count = digits();
    if (count == 0 || (count > 1 && text_[whole] == '0')) {
      at_ = begin;
      Fail("a value is expected");
    }
    bool isWhole = true;
    if (Take('.')) {
      isWhole = false;
      if (!digits()) Fail("a digit is expected");
    }
    if (Take('e') || Take('E')) {
      isWhole = false;
      if (!Take('+')) Take('-');
      if (!digits()) Fail("a digit is expected");
    }
    const char* const first = text_.data() + begin;
    const char* const last = text_.data() + at_;
    if (int64_t value = 0; isWhole && std::from_chars(first, last, value).ec == std::errc()) return value;
    double value = 0;
    if (std::from_chars(first, last, value).ec != std::errc()) {
      at_ = begin;
      Fail("the number is out of range");
    }
    return value;
  }

  std::string Text() {
    std::string value;
    for (++at_;;) {
      size_t end = at_;
      while (end < text_.size() && text_[end] != '"' && text_[end] != '\\' && static_cast<unsigned char>(text_[end]) >= 0x20) ++end;
      value.append(text_.substr(at_, end - at_));
      at_ = end;
      if (Take('"')) break;
      if (!Take('\\')) Fail("a text's end is expected");
      Escape(value);
    }
    // Only texts with something beyond ASCII can hold invalid bytes.
    for (const char c : value)
      if (static_cast<unsigned char>(c) >= 0x80) return ValidUtf8(value);
    return value;
  }

  void Escape(std::string& value) {
    static constexpr std::string_view Marks = "\"\\/bfnrt", Meanings = "\"\\/\b\f\n\r\t";
    if (const size_t known = Marks.find(Peek()); !AtEnd() && known != std::string_view::npos) {
      value.push_back(Meanings[known]);
      ++at_;
      return;
    }
    if (!Take('u')) Fail("this escape is unknown");
    char32_t unit = Unit();
    if (unit >= 0xD800 && unit < 0xDC00 && text_.substr(at_).starts_with("\\u")) {
      const size_t second = at_;
      at_ += 2;
      const char32_t low = Unit();
      if (low >= 0xDC00 && low < 0xE000) unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
      else at_ = second;
    }
    AppendCharacter(value, unit);
  }

  char32_t Unit() {
    uint32_t unit = 0;
    const std::string_view digits = text_.substr(std::min(at_, text_.size()), 4);
    if (digits.size() < 4 || std::from_chars(digits.data(), digits.data() + 4, unit, 16).ptr != digits.data() + 4)
      Fail("four hexadecimal digits are expected");
    at_ += 4;
    return unit;
  }

  std::string_view text_;
  size_t at_ = 0;
};

void WriteText(std::string& out, std::string_view text) {
  out += '"';
  for (const char c : text) {
    switch (c) {
      case '"': out += "\\\""; break;
      case '\\': out += "\\\\"; break;
      case '\n': out += "\\n"; break;
      case '\r': out += "\\r"; break;
      case '\t': out += "\\t"; break;
      default:
        if (static_cast<unsigned char>(c) < 0x20) out += Format("\\u{0:x4}", static_cast<int>(c));
        else out += c;
    }
  }
  out += '"';
}

/// `indent` below 0 writes everything in one line.
void Write(std::string& out, const Json& json, int indent) {
  const int inner = indent < 0 ? -1 : indent + 1;
  const auto newLine = [&out](int depth) {
    if (depth >= 0) out.append("\n").append(static_cast<size_t>(depth) * 2, ' ');
  };
  if (json.IsText()) {
    WriteText(out, json.ToText());
  } else if (json.IsBool()) {
    out += json.ToBool() ? "true" : "false";
  } else if (json.IsNull()) {
    out += "null";
  } else if (json.IsList()) {
    out += '[';
    const char* between = "";
    for (const Json& element : json.Elements()) {
      out += between;
      between = ",";
      newLine(inner);
      Write(out, element, inner);
    }
    if (json.Count()) newLine(indent);
    out += ']';
  } else if (json.IsObject()) {
    out += '{';
    const char* between = "";
    for (const JsonMember& member : json.Members()) {
      out += between;
      between = ",";
      newLine(inner);
      WriteText(out, member.name);
      out += indent < 0 ? ":" : ": ";
      Write(out, member.value, inner);
    }
    if (json.Count()) newLine(indent);
    out += '}';
  } else {
    out += json.ToText();
  }
}

}  // namespace

/// The double whose shortest text is the float's: 0.1f becomes 0.1.
Json::Json(float value) : value_(static_cast<double>(value)) {
  if (!std::isfinite(value)) return;
  const std::string text = ExactText(value);
  double exact = 0;
  std::from_chars(text.data(), text.data() + text.size(), exact);
  value_ = exact;
}

Json Json::Parse(std::string_view text) { return Reader(text).Whole(); }

bool Json::ToBool() const {
  if (const bool* value = std::get_if<bool>(&value_)) return *value;
  bool value = false;
  if (IsText() && TryParseBool(std::get<std::string>(value_), value)) return value;
  if (IsWhole()) return std::get<int64_t>(value_) != 0;
  throw JsonError("\"" + ToText() + "\" is neither true nor false");
}

int64_t Json::ToLong() const {
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return *value;
  int64_t value = 0;
  if (IsText() && TryParseInt64(std::get<std::string>(value_), value)) return value;
  if (IsBool()) return std::get<bool>(value_);
  double real = 0;
  if (const double* number = std::get_if<double>(&value_)) real = *number;
  else if (!IsText() || !TryParseDouble(std::get<std::string>(value_), real)) throw JsonError("\"" + ToText() + "\" is no number");
  if (real != std::floor(real) || std::abs(real) >= 9.2e18) throw JsonError("\"" + ToText() + "\" is no whole number");
  return static_cast<int64_t>(real);
}

int32_t Json::ToInt() const {
  const int64_t value = ToLong();
  if (!std::in_range<int32_t>(value)) throw JsonError(ToText() + " is out of range");
  return static_cast<int32_t>(value);
}

double Json::ToDouble() const {
  if (const double* value = std::get_if<double>(&value_)) return *value;
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return static_cast<double>(*value);
  double value = 0;
  if (IsText() && TryParseDouble(std::get<std::string>(value_), value)) return value;
  throw JsonError("\"" + ToText() + "\" is no number");
}

std::string Json::ToText() const {
  if (const std::string* text = std::get_if<std::string>(&value_)) return *text;
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return std::to_string(*value);
  if (const bool* value = std::get_if<bool>(&value_)) return *value ? "True" : "False";
  if (const double* value = std::get_if<double>(&value_)) {
    // JSON has no word for what is no number.
    if (!std::isfinite(*value)) return "0";
    std::string text = ExactText(*value);
    if (text.find_first_of(".e") == std::string::npos) text += ".0";
    return text;
  }
  return IsNull() ? "" : Text();
}

size_t Json::Count() const {
  if (const List* list = std::get_if<List>(&value_)) return list->size();
  if (const Object* object = std::get_if<Object>(&value_)) return object->size();
  return 0;
}

const Json::List& Json::Elements() const {
  if (const List* list = std::get_if<List>(&value_)) return *list;
  throw JsonError("\"" + ToText() + "\" is no list");
}
Json::List& Json::Elements() { return const_cast<List&>(std::as_const(*this).Elements()); }

const Json::Object& Json::Members() const {
  if (const Object* object = std::get_if<Object>(&value_)) return *object;
  throw JsonError("\"" + ToText() + "\" is no object");
}
Json::Object& Json::Members() { return const_cast<Object&>(std::as_const(*this).Members()); }

const Json* Json::Find(std::string_view name) const {
  if (const Object* object = std::get_if<Object>(&value_))
    for (const JsonMember& member : *object)
      if (member.name == name) return &member.value;
  return nullptr;
}

const Json* Json::FindIgnoringCase(std::string_view name) const {
  if (const Json* exact = Find(name)) return exact;
  if (const Object* object = std::get_if<Object>(&value_))
    for (const JsonMember& member : *object)
      if (EqualsIgnoringCase(member.name, name)) return &member.value;
  return nullptr;
}

const Json& Json::operator[](std::string_view name) const {
  static const Json Null;
  const Json* const found = Find(name);
  return found ? *found : Null;
}

const Json& Json::operator[](size_t index) const {
  static const Json Null;
  const List* const list = std::get_if<List>(&value_);
  return list && index < list->size() ? (*list)[index] : Null;
}

Json& Json::Set(std::string_view name, Json value) {
  if (IsNull()) value_ = Object();
  if (Json* present = Find(name)) return *present = std::move(value);
  return Members().emplace_back(JsonMember{std::string(name), std::move(value)}).value;
}

bool Json::Remove(std::string_view name) {
  Object* const object = std::get_if<Object>(&value_);
  return object && std::erase_if(*object, [name](const JsonMember& member) { return member.name == name; }) > 0;
}

void Json::Append(Json value) {
  if (IsNull()) value_ = List();
  Elements().push_back(std::move(value));
}

std::string Json::Text() const {
  std::string text;
  Write(text, *this, -1);
  return text;
}

std::string Json::IndentedText() const {
  std::string text;
  Write(text, *this, 0);
  return text;
}

bool operator==(const Json& a, const Json& b) { return a.value_ == b.value_; }

}  // namespace tansy
