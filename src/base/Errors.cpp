#include "base/Errors.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <execinfo.h>
#include <memory>

namespace tansy {

namespace {

/// Returns the function name in an entry of the call stack: "program(_ZN5tansy3FooEv+0x1c) [0x55...]" becomes
/// "tansy::Foo()".
std::string ReadableFrame(const std::string& frame) {
  const size_t begin = frame.find('(');
  const size_t end = frame.find('+', begin);
  if (begin == std::string::npos || end == std::string::npos || end == begin + 1) return frame;
  const std::string symbol = frame.substr(begin + 1, end - begin - 1);
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(symbol.c_str(), nullptr, nullptr, &status), &std::free);
  return status == 0 ? name.get() : symbol;
}

}  // namespace

Error::Error(const std::string& message)
    : std::runtime_error(message), depth_(backtrace(frames_.data(), static_cast<int>(frames_.size()))) {
  // Drop the frames of this constructor, so that the stack starts at its caller.
  const auto end = frames_.begin() + depth_,
             caller = std::find(frames_.begin(), end, __builtin_return_address(0));
  if (caller != end) depth_ = static_cast<int>(std::move(caller, end, frames_.begin()) - frames_.begin());
}

std::string Error::StackText() const {
  const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames_.data(), depth_),
                                                           &std::free);
  std::string text;
  for (int i = 0; names && i < depth_; ++i) text += (i > 0 ? "\n" : "") + ReadableFrame(names.get()[i]);
  return text;
}

}  // namespace tansy
