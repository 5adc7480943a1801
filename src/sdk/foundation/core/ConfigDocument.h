#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"

namespace tansy::Osprey::Config {

/// A JSON object whose form is checked throughout, while its entries stay the slices
/// of text that they are: each table is read by whoever needs it, once.
class ConfigDocument {
 public:
  /// None when the text is no JSON object, or one without entries.
  static std::shared_ptr<const ConfigDocument> Read(std::string text);

  /// The entry's JSON text; none when it is absent or null.
  std::optional<std::string_view> Find(std::string_view key) const;
  bool Has(std::string_view key) const { return Find(key).has_value(); }
  /// "version" as a whole number, 0 when it is none.
  int64_t Version() const;
  /// What an entry says: the text without quotes, objects and lists as JSON.
  static std::string TextOf(std::string_view entry);
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
  OrderedMap<std::string, std::string_view> entries_;
};

}  // namespace tansy::Osprey::Config
