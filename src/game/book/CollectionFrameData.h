#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace tansy {

class CollectionsFrame;
class MergeItemChain;

/// A chain that stands in the collection book.
struct CollectionFrameData {
  std::shared_ptr<const MergeItemChain> chain;
  /// The term of its name, which no other chain has.
  std::string frameTile;
  int32_t itemTotalCount = 0;
  /// Whose page it stands on.
  std::string bookType;
  /// Its places in the whole book and on its page, from 0.
  int32_t id = 0;
  int32_t indexOfThisGroup = 0;
  float height = 0;
  /// Shows this chain while it is near enough to be seen.
  Ref<CollectionsFrame> item;
};

}  // namespace tansy
