#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace tansy {

class CollectionsFrame;
class MergeItemChain;

/// A chain in the collection book: a series of items, where two equal items merge into the next.
struct CollectionFrameData {
  std::shared_ptr<const MergeItemChain> chain;
  /// The text key of the chain's name, which is unique to the chain.
  std::string frameTile;
  int32_t itemTotalCount = 0;
  /// The kind of items in the chain, such as "Type_1". Each kind has a page of its own in the book.
  std::string bookType;
  /// The chain's index in the whole book, from 0.
  int32_t id = 0;
  /// The chain's index on its page, from 0.
  int32_t indexOfThisGroup = 0;
  float height = 0;
  /// The frame that shows the chain. Null if no frame has shown it yet, or if the frame now shows another
  /// chain.
  Ref<CollectionsFrame> item;
};

}  // namespace tansy
