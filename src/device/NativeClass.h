#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace tansy {

/// What travels between the game and the phone's service SDK.
using NativeValue = std::variant<std::monostate, std::string, int32_t, int64_t, float, bool>;

/// The value in decimal, "true" or "false"; empty for none.
std::string TextOf(const NativeValue& value);

/// The bridge class of the phone's service SDK: static methods, called by name
/// with plain arguments. Answers that take time come later, as messages to the
/// scene object "KestrelSdkListener" (`Component::OnNativeMessage`).
class NativeClass {
 public:
  virtual ~NativeClass() = default;

  /// Raises an error for a method that the SDK does not have.
  virtual NativeValue CallStatic(std::string_view method, std::span<const NativeValue> arguments) = 0;

  /// The one of this device; none where the SDK is missing.
  static std::shared_ptr<NativeClass> Open();
};

}  // namespace tansy
