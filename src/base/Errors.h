#pragma once

#include <array>
#include <stdexcept>
#include <string>

namespace tansy {

/// An exception for a programming error, such as an argument that a function doesn't accept. Failures that
/// are expected are reported by return values instead. The engine catches errors around every callback and
/// logs them with the name of the object.
class Error : public std::runtime_error {
 public:
  explicit Error(const std::string& message);

  std::string Message() const { return what(); }
  /// Returns the calls that led to the error, innermost first, one per line. The constructor stores only
  /// return addresses; their function names are looked up here.
  std::string StackText() const;

 private:
  std::array<void*, 24> frames_;
  int depth_;
};

/// Raised if an operation is called in a state that does not allow it.
struct UsageError : Error {
  using Error::Error;
};
/// Raised if a function does not accept the value of an argument.
struct ArgumentError : Error {
  using Error::Error;
};
/// Raised if a text does not have the expected form.
struct FormatError : Error {
  using Error::Error;
};
/// Raised if an index or a number lies outside its range.
struct RangeError : Error {
  using Error::Error;
};
/// Raised if a map has no entry for a key.
struct MissingKeyError : Error {
  using Error::Error;
};
/// Raised if a key is added to a map that already contains it.
struct DuplicateKeyError : Error {
  using Error::Error;
};
/// Raised if the requested operation is not supported.
struct NotImplementedError : Error {
  using Error::Error;
};
/// Raised if a reference is used that is null or whose target is destroyed, or if a required asset is
/// missing.
struct MissingObjectError : Error {
  using Error::Error;
};

}  // namespace tansy
