/*
 * Cuts a JSON object into its entries without keeping parsed values. `Read` stores the text in the
 * document and runs a slicer over it once. The slicer checks the syntax and gives a view of each
 * name and value, and these views become the entries. `Find` hands out such a view, and `TextOf`
 * turns it into plain text when a caller asks. The views point into the document's own text, so
 * they are valid only while the document lives.
 */
#include "sdk/foundation/core/ConfigDocument.h"

#include "base/Json.h"
#include "base/Numbers.h"

namespace tansy::Osprey::Config {

namespace {

bool IsBlank(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; }
constexpr int DeepestNesting = 512;

/// Finds where each value begins and ends in a JSON text, and checks the syntax, but doesn't create the
/// values. Throws a JsonError for a string or number that would fail to parse later.
class Slicer {
 public:
  explicit Slicer(std::string_view text) : text_(text) {}

  bool AtEnd() {
    SkipBlanks();
    return at_ >= text_.size();
  }
  bool Sees(char c) { return !AtEnd() && text_[at_] == c; }
  bool Take(char c) {
    if (!Sees(c)) return false;
    ++at_;
    return true;
  }
  /// Returns the text of the next value, or an empty string if the value is malformed.
  std::string_view Value() {
    SkipBlanks();
    const size_t begin = at_;
    return SkipValue(0) ? text_.substr(begin, at_ - begin) : std::string_view();
  }

 private:
  void SkipBlanks() {
    while (at_ < text_.size() && IsBlank(text_[at_])) ++at_;
  }
  bool SkipValue(int depth) {
    // Nested groups recurse, so the limit keeps the stack small. An entry's own value has depth 0,
    // so a value inside 513 nested lists is rejected.
    if (depth > DeepestNesting || AtEnd()) return false;
    switch (text_[at_]) {
      case '"':
        return SkipText();
      case '{':
        return SkipGroup('}', depth);
      case '[':
        return SkipGroup(']', depth);
      default:
        return SkipWord();
    }
  }
  bool SkipGroup(char end, int depth) {
    ++at_;
    while (!Take(end)) {
      if (end == '}' && !(Sees('"') && SkipText() && Take(':'))) return false;
      // `Sees` leaves the closing bracket in place for the `Take` in the loop's condition.
      if (!SkipValue(depth + 1) || (!Take(',') && !Sees(end))) return false;
    }
    return true;
  }
  bool SkipText() {
    const char* const begin = text_.data() + at_;
    const char* const end = text_.data() + text_.size();
    const char* next = begin + 1;
    bool isPlain = true;
    for (; next < end && *next != '"'; ++next) {
      if (*next != '\\' && static_cast<unsigned char>(*next) >= ' ') continue;
      isPlain = false;
      // Skips the escaped character, so that the inner quote of "a\"b" doesn't end the string.
      if (*next == '\\') ++next;
    }
    if (next >= end) return false;
    ++next;
    at_ = static_cast<size_t>(next - text_.data());
    // Parsed only to check the escapes and control characters; the result is dropped. Plain
    // strings skip this cost.
    if (!isPlain) Json::Parse({begin, next});
    return true;
  }
  bool SkipWord() {
    const size_t begin = at_;
    // In `12}` the word ends before the bracket. If no delimiter follows, the search returns npos,
    // which `min` turns into the end of the text.
    at_ = std::min(text_.find_first_of(",]} \t\r\n", at_), text_.size());
    if (at_ == begin) return false;
    Json::Parse(text_.substr(begin, at_ - begin));
    return true;
  }

  std::string_view text_;
  size_t at_ = 0;
};

}  // namespace

std::shared_ptr<const ConfigDocument> ConfigDocument::Read(std::string text) try {
  auto document = std::make_shared<ConfigDocument>();
  // Moved before the slicing starts, because the entries must point into this string.
  document->text_ = std::move(text);
  Slicer slicer(document->text_);
  if (!slicer.Take('{')) return nullptr;
  while (!slicer.Take('}')) {
    // The name still has its quotes, so even "" is two characters long, and an empty view can only
    // mean a malformed name.
    const std::string_view name = slicer.Sees('"') ? slicer.Value() : std::string_view();
    const std::string_view value = !name.empty() && slicer.Take(':') ? slicer.Value() : std::string_view();
    if (value.empty() || (!slicer.Take(',') && !slicer.Sees('}'))) return nullptr;
    document->entries_.Set(TextOf(name), value);
  }
  return slicer.AtEnd() && !document->entries_.Empty() ? document : nullptr;
} catch (const JsonError&) {
  return nullptr;
}

std::optional<std::string_view> ConfigDocument::Find(std::string_view key) const {
  const std::string_view* const entry = entries_.Find(std::string(key));
  // A JSON null is stored as the bare word. The string "null" still has its quotes here, so it
  // counts as present.
  return entry && *entry != "null" ? std::optional(*entry) : std::nullopt;
}

std::string ConfigDocument::TextOf(std::string_view entry) {
  return entry.starts_with('{') || entry.starts_with('[') ? std::string(entry) : Json::Parse(entry).ToText();
}

int64_t ConfigDocument::Version() const {
  int64_t version = 0;
  // `TextOf` removes quotes, so the entries 12 and "12" both give version 12.
  if (const std::optional<std::string_view> entry = Find("version")) TryParseInt64(TextOf(*entry), version);
  return version;
}

}  // namespace tansy::Osprey::Config
