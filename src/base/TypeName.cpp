#include "base/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

#include "base/Utf.h"

namespace tansy {

std::string ReadableTypeName(const char* systemName) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(systemName, nullptr, nullptr, &status), &std::free);
  if (status != 0) return systemName;
  return ReplaceAll(ReplaceAll(name.get(), "(anonymous namespace)::", ""), "tansy::", "");
}

std::string_view ShortTypeName(std::string_view fullName) {
  // Skip colons inside template arguments, such as those in "Ref<tansy::Node>". `depth` is the number of open
  // angle brackets.
  int depth = 0;
  for (size_t i = fullName.size(); i-- > 1;) {
    if (fullName[i] == '>') ++depth;
    if (fullName[i] == '<') --depth;
    if (depth == 0 && fullName.substr(i - 1, 2) == "::") return fullName.substr(i + 1);
  }
  return fullName;
}

}  // namespace tansy
