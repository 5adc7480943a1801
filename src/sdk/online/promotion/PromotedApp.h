#pragma once

#include <algorithm>
#include <string_view>

namespace tansy {

/// Whether the text can name an app in a store. Such names come from the web and become part of
/// addresses, so nothing else may.
inline bool IsPackageName(std::string_view text) {
  return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' || c == '_';
  });
}

}  // namespace tansy
