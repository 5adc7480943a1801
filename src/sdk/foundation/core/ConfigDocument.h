#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"

namespace tansy::Osprey::Config {

/// A JSON object whose entries are stored as text and only parsed when they are needed. `Read` checks the
/// syntax of the whole document.
class ConfigDocument {
 public:
  /// Reads a document from JSON text. Returns nullptr if the text is not a JSON object or has no entries.
  static std::shared_ptr<const ConfigDocument> Read(std::string text);

  /// Returns the entry's JSON text, or nullopt if the entry is absent or null.
  std::optional<std::string_view> Find(std::string_view key) const;
  bool Has(std::string_view key) const { return Find(key).has_value(); }
  /// Returns the entry "version", or 0 if it is not a whole number.
  int64_t Version() const;
  /// Returns the text of an entry: the content of a string without its quotes, and the JSON of anything else.
  static std::string TextOf(std::string_view entry);
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
  OrderedMap<std::string, std::string_view> entries_;
};

}  // namespace tansy::Osprey::Config
