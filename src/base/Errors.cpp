#include "base/Errors.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdlib>
#include <memory>

namespace tansy {

namespace {

/// "program(_ZN5tansy3FooEv+0x1c) [0x55...]" becomes "tansy::Foo()".
std::string ReadableFrame(const std::string& frame) {
  const size_t begin = frame.find('(');
  const size_t end = frame.find('+', begin);
  if (begin == std::string::npos || end == std::string::npos || end == begin + 1) return frame;
  const std::string symbol = frame.substr(begin + 1, end - begin - 1);
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(symbol.c_str(), nullptr, nullptr, &status), &std::free);
  return status == 0 ? name.get() : symbol;
}

}  // namespace

Error::Error(const std::string& message) : std::runtime_error(message), depth_(backtrace(frames_.data(), static_cast<int>(frames_.size()))) {}

std::string Error::StackText() const {
  const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames_.data(), depth_), &std::free);
  std::string text;
  // The first frame is this constructor.
  for (int i = 1; names && i < depth_; ++i) text += (i > 1 ? "\n" : "") + ReadableFrame(names.get()[i]);
  return text;
}

}  // namespace tansy
