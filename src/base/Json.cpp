/*
 * Reads, holds and writes JSON. `Reader` descends recursively through the text with one shared
 * position, `at_`, which its methods move past what they have read; elements and members gather on
 * two stacks shared by all nesting levels until their list or object closes. `Json` keeps a value
 * in a variant, and its conversions accept related kinds, such as a number given as text. `Write`
 * calls itself for nested values to turn them back into text. Malformed text and impossible
 * conversions raise a `JsonError`.
 */
#include "base/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <map>
#include <span>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy {

namespace {

// Bounds the recursion of `Value`, so that a deeply nested text raises an error before it can
// exhaust the call stack. The outermost value has depth 0.
constexpr int DeepestNesting = 512;
/// The characters that may follow a backslash in a JSON string, and the character that each stands for, in
/// the same order.
constexpr std::string_view Marks = "\"\\bfnrt/", Meanings = "\"\\\b\f\n\r\t/";

/// Finds members by name while an object is being read. The index is sorted, not hashed: a text from outside
/// could contain names whose hashes all collide, and reading it would take very long.
class NameIndex {
 public:
  /// Returns the member of this name; nullptr if there is none.
  JsonMember* Find(std::span<JsonMember> members, const std::string& name) {
    if (members.size() < SearchedInARow) {
      const auto found = std::ranges::find(members, name, &JsonMember::name);
      return found == members.end() ? nullptr : &*found;
    }
    while (places_.size() < members.size()) places_.emplace(members[places_.size()].name, places_.size());
    const auto place = places_.find(name);
    return place == places_.end() ? nullptr : &members[place->second];
  }

 private:
  static constexpr size_t SearchedInARow = 12;

  std::map<std::string, size_t> places_;
};

// Reads one text. It keeps only a view, so the characters must outlive the reader.
class Reader {
 public:
  explicit Reader(std::string_view text) : text_(text) {}

  Json Whole() {
    SkipBlanks();
    // An empty or blank text gives null instead of an error.
    if (AtEnd()) return {};
    Json value = Value(0);
    SkipBlanks();
    if (!AtEnd()) Fail("nothing more is expected");
    return value;
  }

 private:
  bool AtEnd() const { return at_ >= text_.size(); }
  // The '\0' returned at the end matches none of the characters that the methods look for, so they
  // need no end check of their own.
  char Peek() const { return AtEnd() ? '\0' : text_[at_]; }

  [[noreturn]] void Fail(const std::string& problem) const {
    size_t line = 1, start = 0;
    for (size_t i = 0; i < std::min(at_, text_.size()); ++i) {
      if (text_[i] != '\n') continue;
      ++line;
      start = i + 1;
    }
    const std::string found = AtEnd() ? "the end" : "\"" + Utf16Cut(text_.substr(at_, 40), 0, 10) + "\"";
    throw JsonError(Format("Line {0}, column {1}: {2}, found {3}", line,
                           Utf16Length(text_.substr(start, at_ - start)) + 1, problem, found));
  }

  void SkipBlanks() {
    while (!AtEnd() && (text_[at_] == ' ' || text_[at_] == '\n' || text_[at_] == '\t' || text_[at_] == '\r'))
      ++at_;
  }

  bool Take(char c) {
    if (Peek() != c || AtEnd()) return false;
    ++at_;
    return true;
  }

  // Callers skip blanks first, because the first character alone decides the kind. Whatever starts
  // no other kind, including the end of the text, goes to `Number`, which raises the error.
  Json Value(int depth) {
    if (depth > DeepestNesting) Fail("the nesting is too deep");
    switch (Peek()) {
      case '{':
        return Object(depth);
      case '[':
        return List(depth);
      case '"':
        return Text();
      case 't':
        return Word("true", true);
      case 'f':
        return Word("false", false);
      case 'n':
        return Word("null", nullptr);
      default:
        return Number();
    }
  }

  // What follows the word is left to the caller: in "truex", the "x" fails there, where a comma, a
  // closing bracket or the end is expected.
  Json Word(std::string_view word, Json value) {
    if (!text_.substr(at_).starts_with(word)) Fail("a value is expected");
    at_ += word.size();
    return value;
  }

  Json List(int depth) {
    // Nested lists put their elements above this index and take them off again before they return,
    // so everything from `first` on belongs to this list when it closes.
    const size_t first = elements_.size();
    for (++at_;;) {
      SkipBlanks();
      if (Take(']')) return TakeFrom(elements_, first);
      elements_.push_back(Value(depth + 1));
      SkipBlanks();
      // The bracket is only looked at here and taken at the top of the loop, which gives "[]" and
      // "[1]" the same exit. It also means that "[1,]" is read as a list of one element.
      if (!Take(',') && Peek() != ']') Fail("\",\" or \"]\" is expected");
    }
  }

  Json Object(int depth) {
    const size_t first = members_.size();
    // Stores positions relative to `first`, not pointers, since `members_` may move its content
    // when it grows.
    NameIndex names;
    for (++at_;;) {
      SkipBlanks();
      if (Take('}')) return TakeFrom(members_, first);
      if (Peek() != '"') Fail("a member's name is expected");
      std::string name = Text();
      SkipBlanks();
      if (!Take(':')) Fail("\":\" is expected");
      SkipBlanks();
      // The value is read before the name is looked up: a nested object also adds to `members_`,
      // which could leave a pointer from `Find` dangling.
      Json value = Value(depth + 1);
      // If a name occurs twice in an object, the member keeps its place and gets the later value.
      if (JsonMember* present = names.Find(std::span(members_).subspan(first), name))
        present->value = std::move(value);
      else
        members_.push_back({std::move(name), std::move(value)});
      SkipBlanks();
      if (!Take(',') && Peek() != '}') Fail("\",\" or \"}\" is expected");
    }
  }

  /// Called at the end of a list or object. Moves its content, which begins at index `first`, into a new list
  /// of exactly the right size.
  template <class T>
  static std::vector<T> TakeFrom(std::vector<T>& all, size_t first) {
    const auto begin = all.begin() + static_cast<std::ptrdiff_t>(first);
    std::vector<T> taken(std::make_move_iterator(begin), std::make_move_iterator(all.end()));
    // Removes the moved-from rest, so that the enclosing list or object finds only its own content
    // again.
    all.erase(begin, all.end());
    return taken;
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
    // Refuses a missing digit and a leading zero, as in "01", but allows "0" and "0.5". Going back
    // to `begin` makes the message show the number from its start.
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
    // A whole number beyond the range of int64_t is not an error. It falls through and is read as
    // a double, with the precision that a double has.
    if (int64_t value = 0; isWhole && std::from_chars(first, last, value).ec == std::errc()) return value;
    double value = 0;
    if (std::from_chars(first, last, value).ec != std::errc()) {
      at_ = begin;
      Fail("the number is out of range");
    }
    return value;
  }

  // Expects `at_` at the opening quote, which the loop's start skips. Each round copies a run of
  // plain characters in one go, then handles what ended it: a quote finishes, a backslash starts
  // an escape. A raw control character, such as a line break, or the end of the text raises the
  // error.
  std::string Text() {
    std::string value;
    // Collects the bits of all bytes. If the highest bit is set, the text is not pure ASCII, and is checked
    // for invalid UTF-8.
    unsigned char allBits = 0;
    for (++at_;;) {
      size_t end = at_;
      for (; end < text_.size(); ++end) {
        const unsigned char c = static_cast<unsigned char>(text_[end]);
        if (c == '"' || c == '\\' || c < 0x20) break;
        allBits |= c;
      }
      value.append(text_.substr(at_, end - at_));
      at_ = end;
      if (Take('"')) return allBits < 0x80 ? value : ValidUtf8(value);
      if (!Take('\\')) Fail("a text's end is expected");
      Escape(value);
    }
  }

  void Escape(std::string& value) {
    // The position after the backslash is the current one. `Marks` and `Meanings` run in parallel,
    // so the index found in one is valid in the other.
    if (const size_t known = Marks.find(Peek()); known != std::string_view::npos) {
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
      if (low >= 0xDC00 && low < 0xE000)
        unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
      else
        at_ = second;
    }
    AppendCharacter(value, unit);
  }

  char32_t Unit() {
    uint32_t unit = 0;
    const std::string_view digits = text_.substr(std::min(at_, text_.size()), 4);
    // `from_chars` stops at the first character that is no digit and would accept the "12" of
    // "12zz", so the end pointer must lie after all four.
    if (digits.size() < 4 ||
        std::from_chars(digits.data(), digits.data() + 4, unit, 16).ptr != digits.data() + 4)
      Fail("four hexadecimal digits are expected");
    at_ += 4;
    return unit;
  }

  std::string_view text_;
  size_t at_ = 0;
  /// The contents of all lists and objects that are still being read, the innermost last.
  std::vector<Json> elements_;
  std::vector<JsonMember> members_;
};

void WriteText(std::string& out, std::string_view text) {
  out += '"';
  // Index of the first character that is not yet in `out`. Runs without escapes are appended
  // together.
  size_t written = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    const unsigned char c = static_cast<unsigned char>(text[i]);
    if (c >= 0x20 && c != '"' && c != '\\') continue;
    out.append(text, written, i - written);
    written = i + 1;
    if (const size_t known = Meanings.find(text[i]); known != std::string_view::npos)
      out.append({'\\', Marks[known]});
    else
      out += Format("\\u{0:x4}", c);
  }
  out.append(text, written).append(1, '"');
}

}  // namespace

// `indent` is the nesting depth, or negative for compact text. `inner` then stays -1 at every
// level, which makes `newLine` do nothing.
void Json::Write(std::string& out, int indent) const {
  const int inner = indent < 0 ? -1 : indent + 1;
  const auto newLine = [&out](int depth) {
    if (depth >= 0) out.append("\n").append(static_cast<size_t>(depth) * 2, ' ');
  };
  const auto writeAll = [&](const auto& parts, char open, char close, auto writeOne) {
    out += open;
    for (const auto& part : parts) {
      // Recognizes the first part by its address, so `parts` must be the stored container and not
      // a copy.
      if (&part != &parts.front()) out += ',';
      newLine(inner);
      writeOne(part);
    }
    // Skipped for an empty list or object, which stays "[]" or "{}" on one line.
    if (!parts.empty()) newLine(indent);
    out += close;
  };
  if (const std::string* text = std::get_if<std::string>(&value_)) {
    WriteText(out, *text);
  } else if (const int64_t* whole = std::get_if<int64_t>(&value_)) {
    char digits[24];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, *whole).ptr);
  } else if (const double* real = std::get_if<double>(&value_)) {
    // JSON has no notation for NaN and infinity, so 0 is written instead.
    const std::string text = std::isfinite(*real) ? ExactText(*real) : "0";
    out += text;
    // Keeps the kind when the text is read again: "3" would come back as a whole number, "3.0"
    // does not.
    if (text.find_first_of(".E") == std::string::npos) out += ".0";
  } else if (const bool* flag = std::get_if<bool>(&value_)) {
    out += *flag ? "true" : "false";
  } else if (const List* list = std::get_if<List>(&value_)) {
    writeAll(*list, '[', ']', [&](const Json& element) { element.Write(out, inner); });
  } else if (const Object* object = std::get_if<Object>(&value_)) {
    writeAll(*object, '{', '}', [&](const JsonMember& member) {
      WriteText(out, member.name);
      out += indent < 0 ? ":" : ": ";
      member.value.Write(out, inner);
    });
  } else {
    out += "null";
  }
}

Json::Json() noexcept = default;
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

Json::Json(double value) : value_(value) {}
// The flag selects the stored kind, so that true is kept as a bool and not as the number 1.
Json::Json(int64_t value, bool isBool) {
  if (isBool)
    value_ = value != 0;
  else
    value_ = value;
}
Json::Json(std::string text) : value_(std::move(text)) {}
Json::Json(std::string_view text) : value_(std::string(text)) {}
Json::Json(const char* text) : value_(std::string(text)) {}
Json::Json(List list) : value_(std::move(list)) {}
Json::Json(Object members) : value_(std::move(members)) {}
/// Converts the float through its shortest text, so that 0.1f becomes 0.1 and not 0.10000000149.
Json::Json(float value) : value_(static_cast<double>(value)) {
  if (!std::isfinite(value)) return;
  char digits[40];
  // The initializer has already stored a double, which is overwritten in place here.
  std::from_chars(digits, std::to_chars(digits, digits + sizeof digits, value).ptr, std::get<double>(value_));
}

Json Json::Parse(std::string_view text) { return Reader(text).Whole(); }

// A whole number is true unless it is 0. A real number, even 1.0, raises an error, as do null,
// lists and objects.
bool Json::ToBool() const {
  if (const bool* value = std::get_if<bool>(&value_)) return *value;
  bool value = false;
  if (IsText() && TryParseBool(std::get<std::string>(value_), value)) return value;
  if (IsWhole()) return std::get<int64_t>(value_) != 0;
  throw JsonError(Quoted() + " is neither true nor false");
}

int64_t Json::ToLong() const {
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return *value;
  int64_t value = 0;
  // Tried before the double, which would lose digits of large whole numbers.
  if (IsText() && TryParseInt64(std::get<std::string>(value_), value)) return value;
  if (IsBool()) return std::get<bool>(value_);
  double real = 0;
  if (const double* number = std::get_if<double>(&value_))
    real = *number;
  else if (!IsText() || !TryParseDouble(std::get<std::string>(value_), real))
    throw JsonError(Quoted() + " is no number");
  // The first test refuses fractions and NaN, which does not equal itself. The second refuses
  // infinity and keeps the cast below the limit of int64_t, about 9.22e18.
  if (real != std::floor(real) || std::abs(real) >= 9.2e18) throw JsonError(Quoted() + " is no whole number");
  return static_cast<int64_t>(real);
}

int32_t Json::ToInt() const {
  const int64_t value = ToLong();
  // `ToLong` has done the conversion, so only the range is left to check: 2147483648 raises the
  // error.
  if (!std::in_range<int32_t>(value)) throw JsonError(ToText() + " is out of range");
  return static_cast<int32_t>(value);
}

double Json::ToDouble() const {
  if (const double* value = std::get_if<double>(&value_)) return *value;
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return static_cast<double>(*value);
  double value = 0;
  if (IsText() && TryParseDouble(std::get<std::string>(value_), value)) return value;
  throw JsonError(Quoted() + " is no number");
}

// Unlike `Text`, returns a text without quotes or escapes, bools as "True" or "False", and null as
// an empty text. Lists and objects become compact JSON.
std::string Json::ToText() const {
  if (const std::string* text = std::get_if<std::string>(&value_)) return *text;
  if (const int64_t* value = std::get_if<int64_t>(&value_)) return std::to_string(*value);
  if (const bool* value = std::get_if<bool>(&value_)) return *value ? "True" : "False";
  if (const double* value = std::get_if<double>(&value_)) return ExactText(*value);
  return IsNull() ? "" : Text();
}

// Shortens the value for error messages, since it could be a whole document.
std::string Json::Quoted() const {
  constexpr size_t Most = 40;
  const std::string text = ToText();
  return "\"" + Utf16Cut(text, 0, Most) + (Utf16Length(text) > Most ? "..." : "") + "\"";
}

size_t Json::Count() const {
  if (const List* list = std::get_if<List>(&value_)) return list->size();
  if (const Object* object = std::get_if<Object>(&value_)) return object->size();
  return 0;
}

const Json::List& Json::Elements() const& {
  if (const List* list = std::get_if<List>(&value_)) return *list;
  throw JsonError(Quoted() + " is no list");
}
// Shares the check of the const overload. Casting const away is allowed because this object is not
// const.
Json::List& Json::Elements() & { return const_cast<List&>(std::as_const(*this).Elements()); }

const Json::Object& Json::Members() const& {
  if (const Object* object = std::get_if<Object>(&value_)) return *object;
  throw JsonError(Quoted() + " is no object");
}
Json::Object& Json::Members() & { return const_cast<Object&>(std::as_const(*this).Members()); }
// Inside the method `*this` is an lvalue, so this calls the `&` overload and not itself.
Json::Object Json::Members() && { return std::move(Members()); }

// The result points into the object, so adding or removing members can invalidate it.
const Json* Json::Find(std::string_view name) const {
  if (const Object* object = std::get_if<Object>(&value_))
    for (const JsonMember& member : *object)
      if (member.name == name) return &member.value;
  return nullptr;
}

// An exact match wins even if it comes later: with members "ID" and "id", a search for "id" finds
// the second.
const Json* Json::FindIgnoringCase(std::string_view name) const {
  if (const Json* exact = Find(name)) return exact;
  if (const Object* object = std::get_if<Object>(&value_))
    for (const JsonMember& member : *object)
      if (EqualsIgnoringCase(member.name, name)) return &member.value;
  return nullptr;
}

// A missing member, or a value that is no object, gives a shared null. Lookups can therefore be
// chained without checking each step.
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

// Null turns into an object first. On other kinds `Find` returns nullptr, and `Members` then
// raises the error. A new member goes to the end; a present one keeps its place.
Json& Json::Set(std::string_view name, Json value) {
  if (IsNull()) value_ = Object();
  if (Json* present = Find(name)) return *present = std::move(value);
  return Members().emplace_back(JsonMember{std::string(name), std::move(value)}).value;
}

bool Json::Remove(std::string_view name) {
  Object* const object = std::get_if<Object>(&value_);
  return object &&
         std::erase_if(*object, [name](const JsonMember& member) { return member.name == name; }) > 0;
}

// Null turns into a list first; `Elements` raises an error for any other kind that is no list.
void Json::Append(Json value) {
  if (IsNull()) value_ = List();
  Elements().push_back(std::move(value));
}

std::string Json::Text() const {
  std::string text;
  Write(text, -1);
  return text;
}

std::string Json::IndentedText() const {
  std::string text;
  Write(text, 0);
  return text;
}

// The kind counts, too: the whole number 1 does not equal the real number 1.0. So does the order
// of an object's members.
bool operator==(const Json& a, const Json& b) { return a.value_ == b.value_; }

}  // namespace tansy
