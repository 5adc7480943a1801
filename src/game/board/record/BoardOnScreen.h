#pragma once

#include <memory>

#include "base/RunState.h"
#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

class MergeItemData;

/// Interface to the board on the screen, implemented by `MergeController`. Classes that contain the data of
/// boards, such as `MergeMapData`, use it to update the objects that show this data. Thanks to the interface,
/// they don't have to include `MergeController`.
class BoardOnScreen : public Component {
 public:
  /// Null while no board is shown.
  static inline RunState<Ref<BoardOnScreen>> Current;

  /// Whether generators of the category `container` give items without using up their charges. They do
  /// while an item of the category `nocdbuff` is on the board.
  bool IsInNoCDTime = false;

  /// Removes the objects that show the board's items, and sets `Current` to null.
  virtual void CleanMap() = 0;
  /// Shows the open board again. Called after `CleanMap`, when the board's items have been replaced.
  virtual void ShowAnew() = 0;
  /// Returns the position of the item's view in the world; zero if it has none.
  virtual Vec3 PlaceOfView(const MergeItemData& item) const = 0;
  /// Removes the view of an item that has left the board, and ends its selection.
  virtual void RemoveView(const std::shared_ptr<MergeItemData>& item) = 0;
  /// Returns the position in the world at which items enter and leave the bags.
  virtual Vec3 PlaceOfBags() const = 0;
};

}  // namespace tansy
