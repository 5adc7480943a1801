#pragma once

#include <concepts>
#include <string>
#include <string_view>

namespace tansy {

/// Logs the exception that is being handled. The log entry begins with the text `where`. Must be called from
/// a catch block.
void ReportError(std::string_view where);

/// Runs one of several independent steps. An error in the step is logged under `name` instead of
/// reaching the caller, so that the next steps still run. Returns whether the step succeeded.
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
