#pragma once

#include <concepts>
#include <string>

#include "base/Errors.h"
#include "base/Log.h"

namespace tansy {

/// Runs one of several steps that must not keep the others from theirs: an error in it is
/// logged with its name. True when it came through.
template <std::invocable Step>
bool RunGuarded(const std::string& name, Step step) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    Log::Error(name + " failed: " + error.what());
    return false;
  }
}

}  // namespace tansy
