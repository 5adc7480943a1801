#include "sdk/foundation/core/ConfigDocument.h"

#include "base/Json.h"
#include "base/Utf.h"

namespace tansy::Osprey::Config {

namespace {

constexpr std::string_view Blanks = " \t\r\n";

/// Walks over values without reading them.
class Slicer {
 public:
  explicit Slicer(std::string_view text) : text_(text) {}

  bool Take(char c) {
    at_ = std::min(text_.find_first_not_of(Blanks, at_), text_.size());
    if (at_ == text_.size() || text_[at_] != c) return false;
    ++at_;
    return true;
  }
  bool AtEnd() const { return text_.find_first_not_of(Blanks, at_) == std::string_view::npos; }

  /// The next value's text; empty when none can be told apart.
  std::string_view Value() {
    at_ = std::min(text_.find_first_not_of(Blanks, at_), text_.size());
    const size_t begin = at_;
    int depth = 0;
    while (at_ < text_.size()) {
      const char c = text_[at_];
      if (depth == 0 && at_ > begin && (c == ',' || c == '}' || c == ':' || c == ']')) break;
      if (c == '"') {
        if (!SkipText()) return {};
      } else {
        if (c == '{' || c == '[') ++depth;
        if (c == '}' || c == ']') --depth;
        ++at_;
      }
      if (depth < 0) return {};
      if (depth == 0 && (c == '"' || c == '}' || c == ']')) break;
      // Nothing of interest comes before the next of these.
      if (depth > 0) at_ = std::min(text_.find_first_of("\"{}[]", at_), text_.size());
    }
    if (depth != 0) return {};
    return text_.substr(begin, at_ - begin);
  }

 private:
  bool SkipText() {
    for (++at_; at_ < text_.size(); at_ += 2) {
      at_ = std::min(text_.find_first_of("\"\\", at_), text_.size());
      if (at_ < text_.size() && text_[at_] == '"') {
        ++at_;
        return true;
      }
    }
    return false;
  }

  std::string_view text_;
  size_t at_ = 0;
};

}  // namespace

std::shared_ptr<const ConfigDocument> ConfigDocument::Read(std::string text) {
  auto document = std::make_shared<ConfigDocument>();
  document->text_ = std::move(text);
  Slicer slicer(document->text_);
  if (!slicer.Take('{')) return nullptr;
  while (!slicer.Take('}')) {
    const std::string_view name = slicer.Value();
    if (!name.starts_with('"') || !slicer.Take(':')) return nullptr;
    const std::string_view value = Trim(slicer.Value());
    if (value.empty()) return nullptr;
    try {
      document->entries_.Set(Json::Parse(name).ToText(), value);
    } catch (const JsonError&) {
      return nullptr;
    }
    slicer.Take(',');
    if (slicer.AtEnd()) return nullptr;
  }
  if (!slicer.AtEnd() || document->entries_.Empty()) return nullptr;
  return document;
}

std::optional<std::string_view> ConfigDocument::Find(std::string_view key) const {
  const std::string_view* const entry = entries_.Find(std::string(key));
  return entry && *entry != "null" ? std::optional(*entry) : std::nullopt;
}

std::string ConfigDocument::TextOf(std::string_view key) const {
  const std::optional<std::string_view> entry = Find(key);
  if (!entry) return "";
  return entry->starts_with('"') ? Json::Parse(*entry).ToText() : std::string(*entry);
}

int64_t ConfigDocument::Version() const {
  try {
    return Json(TextOf("version")).ToLong();
  } catch (const JsonError&) {
    return 0;
  }
}

}  // namespace tansy::Osprey::Config
