#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/OrderedMap.h"

namespace tansy::Osprey::Config {

/// A JSON object whose entries are kept as the slices of text that they were read
/// from: each table is read by whoever needs it, once.
class ConfigDocument {
 public:
  /// None when the text is no object, or is empty.
  static std::shared_ptr<const ConfigDocument> Read(std::string text);

  /// The entry's JSON text, or none.
  std::optional<std::string_view> Find(std::string_view key) const;
  bool Has(std::string_view key) const { return Find(key).has_value(); }
  /// "version" as a whole number, 0 when it is none.
  int64_t Version() const;
  /// The entry as a text: without quotes when it is one.
  std::string TextOf(std::string_view key) const;
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
  OrderedMap<std::string, std::string_view> entries_;
};

}  // namespace tansy::Osprey::Config
