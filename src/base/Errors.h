#pragma once

#include <array>
#include <stdexcept>
#include <string>

namespace tansy {

/// A broken promise between two pieces of code. Expected failures are return
/// values instead. An error ends at the engine's callback border, where it is
/// logged with the name of the object that raised it.
class Error : public std::runtime_error {
 public:
  explicit Error(const std::string& message);

  std::string Message() const { return what(); }
  /// The calls that led here, innermost first, one in a line. Only the addresses
  /// are noted when the error is made; their names are looked up here.
  std::string StackText() const;

 private:
  std::array<void*, 24> frames_;
  int depth_;
};

/// An operation was called in a state that does not allow it.
struct UsageError : Error {
  using Error::Error;
};
/// An argument has a value that the operation does not take.
struct ArgumentError : Error {
  using Error::Error;
};
/// A text does not have the form that it is read in.
struct FormatError : Error {
  using Error::Error;
};
/// An index or a number lies outside its range.
struct RangeError : Error {
  using Error::Error;
};
/// A map has no entry for the key.
struct MissingKeyError : Error {
  using Error::Error;
};
/// A map has an entry for the key already.
struct DuplicateKeyError : Error {
  using Error::Error;
};
/// The operation is not offered for this type.
struct NotImplementedError : Error {
  using Error::Error;
};
/// A reference was used that names nothing, or something destroyed.
struct MissingObjectError : Error {
  using Error::Error;
};

}  // namespace tansy
