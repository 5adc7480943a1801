#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace tansy {

/// An argument or a result of a call between the game and the phone's service SDK.
using NativeValue = std::variant<std::monostate, std::string, int32_t, int64_t, float, bool>;

/// Converts a value to text: a number to decimal, a bool to "true" or "false", and an empty value to an empty
/// string.
std::string TextOf(const NativeValue& value);

/// The bridge class of the phone's service SDK: static methods, called by name
/// with plain arguments. Results that take time arrive later, as messages to
/// the scene object "KestrelSdkListener" (`Component::OnNativeMessage`).
class NativeClass {
 public:
  virtual ~NativeClass() = default;

  /// Calls a method of the SDK by its name. Raises an error if the SDK has no such method.
  virtual NativeValue CallStatic(std::string_view method, std::span<const NativeValue> arguments) = 0;

  /// Returns the SDK of this device, or nullptr if the device has none.
  static std::shared_ptr<NativeClass> Open();
};

}  // namespace tansy
