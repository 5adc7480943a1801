#include "engine/text/RichText.h"

#include <algorithm>
#include <optional>

#include "base/Json.h"
#include "base/Members.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

struct NamedColor {
  std::string_view name;
  uint32_t value;
};

constexpr NamedColor NamedColors[] = {
    {"black", 0x000000},   {"white", 0xFFFFFF},  {"grey", 0x808080},   {"gray", 0x808080},
    {"silver", 0xC0C0C0},  {"red", 0xFF0000},    {"maroon", 0x800000}, {"orange", 0xFFA500},
    {"brown", 0xA52A2A},   {"yellow", 0xFFFF00}, {"olive", 0x808000},  {"lime", 0x00FF00},
    {"green", 0x008000},   {"teal", 0x008080},   {"cyan", 0x00FFFF},   {"aqua", 0x00FFFF},
    {"blue", 0x0000FF},    {"navy", 0x000080},   {"purple", 0x800080}, {"magenta", 0xFF00FF},
    {"fuchsia", 0xFF00FF}, {"pink", 0xFFC0CB},
};

std::optional<Color> ColorOf(std::string_view value) {
  // An RGB colour like "#ff8000", or the name of a colour in the palette, like "$honey".
  if (value.starts_with('#') || value.starts_with('$')) {
    try {
      return ReadRecord<Color>(Json(value));
    } catch (const JsonError&) {
      return std::nullopt;
    }
  }
  const auto* const named =
      std::find_if(std::begin(NamedColors), std::end(NamedColors),
                   [value](const NamedColor& c) { return EqualsIgnoringCase(c.name, value); });
  if (named == std::end(NamedColors)) return std::nullopt;
  const auto part = [named](int shift) { return static_cast<float>(named->value >> shift & 0xFF) / 255; };
  return Color(part(16), part(8), part(0));
}

/// Reads a size: "40" in units, or "120%" as a fraction of `whole`, the text's own size. The result is at
/// most twice the text's own size, since a message could cover the screen otherwise.
std::optional<float> SizeOf(std::string_view value, float whole) {
  const bool share = value.ends_with('%');
  if (share) value.remove_suffix(1);
  float number = 0;
  if (!TryParseFloat(value, number) || !(number > 0)) return std::nullopt;
  return std::min(share ? whole * number / 100 : number, 2 * whole);
}

/// A parsed tag: <size=40>, <sprite name="coin">, </b>.
struct Tag {
  std::string name;
  std::string_view value;
  bool closes = false;
};

constexpr size_t LongestTag = 128;

/// Reads the tag that begins at `position`, and sets `end` to the position after it. Returns
/// nullopt if the tag does not end within LongestTag bytes.
std::optional<Tag> ReadTag(std::string_view source, size_t position, size_t& end) {
  const size_t close = source.substr(0, position + LongestTag).find('>', position);
  if (close == std::string_view::npos) return std::nullopt;
  std::string_view inside = source.substr(position + 1, close - position - 1);
  end = close + 1;
  Tag tag;
  if (inside.starts_with('/')) {
    tag.closes = true;
    inside.remove_prefix(1);
  } else if (inside.ends_with('/')) {
    inside.remove_suffix(1);
  }
  const size_t nameEnd = std::min(inside.find_first_of(" ="), inside.size());
  tag.name = ToLower(inside.substr(0, nameEnd));
  std::string_view value = inside.substr(nameEnd);
  const size_t equals = value.find('=');
  value = equals == std::string_view::npos ? std::string_view() : Trim(value.substr(equals + 1));
  for (const char quote : {'"', '\''}) {
    if (value.size() < 2 || value.front() != quote || value.back() != quote) continue;
    value = value.substr(1, value.size() - 2);
    break;
  }
  tag.value = value;
  return tag;
}

class Parser {
 public:
  Parser(std::string_view source, const TextMarks& start) : source_(source), start_(start), marks_(start) {}

  RichText Parse(bool obeyTags) {
    rich_.text.reserve(source_.size());
    for (size_t i = 0; i < source_.size();) {
      if (obeyTags && source_[i] == '<') {
        size_t end = i;
        const std::optional<Tag> tag = ReadTag(source_, i, end);
        if (tag && Obey(*tag)) {
          i = end;
          continue;
        }
      }
      Take(NextCharacter(source_, i));
    }
    EndStretch();
    return std::move(rich_);
  }

 private:
  void Take(char32_t c) {
    if (c == '\t') c = ' ';
    const bool control = (c < 0x20 && c != '\n') || (c >= 0x7F && c < 0xA0);
    // The character U+FFFC marks the places of sprites, so texts must not contain it themselves.
    if (!control && c != 0xFFFC) AppendCharacter(rich_.text, c);
  }

  void EndStretch() {
    const size_t begin = rich_.stretches.empty() ? 0 : rich_.stretches.back().end;
    if (rich_.text.size() > begin) rich_.stretches.push_back({rich_.text.size(), marks_});
  }

  /// Applies a tag. Returns false if the tag is unknown, its value is invalid, or too many tags are open.
  bool Obey(const Tag& tag) {
    if (tag.name == "br" && tag.value.empty()) {
      rich_.text.push_back('\n');
      return true;
    }
    if (tag.name == "sprite" && !tag.closes && !tag.value.empty()) {
      EndStretch();
      marks_.sprite = tag.value;
      rich_.text += SpriteMark;
      EndStretch();
      marks_.sprite.clear();
      return true;
    }
    static constexpr std::string_view Names[] = {"b", "i", "u", "s", "color", "size"};
    if (std::find(std::begin(Names), std::end(Names), tag.name) == std::end(Names)) return false;
    if (tag.closes) {
      const auto open =
          std::find_if(open_.rbegin(), open_.rend(), [&tag](const Open& o) { return o.name == tag.name; });
      if (open != open_.rend()) open_.erase(std::next(open).base());
    } else {
      Open open{tag.name, {}, 0};
      if (tag.name == "color") {
        const std::optional<Color> color = ColorOf(tag.value);
        if (!color) return false;
        open.color = *color;
      } else if (tag.name == "size") {
        const std::optional<float> size = SizeOf(tag.value, start_.size);
        if (!size) return false;
        open.size = *size;
      } else if (!tag.value.empty()) {
        return false;
      }
      if (open_.size() == MostOpenTags) return false;
      open_.push_back(std::move(open));
    }
    TextMarks marks = MarksOfOpenTags();
    if (marks != marks_) EndStretch();
    marks_ = std::move(marks);
    return true;
  }

  /// Returns the combined formatting of all open tags. Called after each tag, because tags may be closed in
  /// any order.
  TextMarks MarksOfOpenTags() const {
    TextMarks marks = start_;
    for (const Open& open : open_) {
      if (open.name == "b") marks.bold = true;
      if (open.name == "i") marks.italic = true;
      if (open.name == "u") marks.underlined = true;
      if (open.name == "s") marks.struck = true;
      if (open.name == "size") marks.size = open.size;
      if (open.name == "color") {
        marks.colored = true;
        marks.color = open.color;
      }
    }
    return marks;
  }

  static constexpr size_t MostOpenTags = 64;

  struct Open {
    std::string name;
    Color color;
    float size;
  };

  std::string_view source_;
  const TextMarks start_;
  TextMarks marks_;
  std::vector<Open> open_;
  RichText rich_;
};

}  // namespace

std::string ShortText(std::string_view source) {
  // Greatest length of a text in UTF-16 units. No panel has room for more.
  constexpr size_t Longest = 2000;
  std::string text;
  size_t length = 0;
  for (size_t i = 0, end = 0; i < source.size(); i = end) {
    const bool isTag = source[i] == '<' && ReadTag(source, i, end);
    if (!isTag) end = EndOfCharacter(source, i);
    const std::string_view piece = source.substr(i, end - i);
    const size_t units = Utf16Length(piece);
    if (!isTag && units > LongestCharacter) continue;
    length += units;
    if (length > Longest) break;
    text += piece;
  }
  return text;
}

RichText ParseRichText(std::string_view source, const TextMarks& start, bool obeyTags) {
  return Parser(source, start).Parse(obeyTags);
}

}  // namespace tansy
