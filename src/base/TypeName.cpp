#include "base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "base/Utf.h"

namespace tansy {

std::string ReadableTypeName(const char* systemName) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(systemName, nullptr, nullptr, &status), &std::free);
  if (status != 0) return systemName;
  return ReplaceAll(ReplaceAll(name.get(), "(anonymous namespace)::", ""), "tansy::", "");
}

std::string_view ShortTypeName(std::string_view fullName) {
  // Colons inside template arguments belong to the arguments' names.
  const size_t name = fullName.substr(0, fullName.find('<')).rfind("::");
  return name == std::string_view::npos ? fullName : fullName.substr(name + 2);
}

}  // namespace tansy
