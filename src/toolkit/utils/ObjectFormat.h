#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "toolkit/components/TrackItem.h"

namespace tansy {

/// What an object file can hold.
using StoredObject = std::variant<std::string, std::vector<TrackItem>>;

/// The bytes of object files: a stream of records as MS-NRBF describes it. A file that
/// names any other type than these two is refused, since its bytes may come from anywhere.
class ObjectFormat {
 public:
  static std::string Write(const StoredObject& object);
  /// None for bytes that hold nothing of the kind.
  static std::optional<StoredObject> Read(std::string_view bytes);
};

}  // namespace tansy
