#pragma once

#include <concepts>
#include <string>
#include <string_view>

namespace tansy {

/// Logs the error that is being handled, with where it was raised. Called within a handler.
void ReportError(std::string_view where);

/// Runs one of several steps that must not keep the others from theirs: an error in it is
/// logged with its name. True when it came through.
template <std::invocable Step>
bool RunGuarded(std::string_view name, Step&& step) {
  try {
    step();
    return true;
  } catch (...) {
    ReportError(std::string(name) + " failed");
    return false;
  }
}

}  // namespace tansy
