#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "game/board/record/MergeGridData.h"

namespace tansy {

/// The view of a cell of the board. Marks the cell if an open order needs the item on it. The mark shows
/// whether the player already has all items of the order.
class MergeGrid : public Component {
 public:
  MergeGridData gridData;

  Osprey::IntVector2 gridPos() const { return gridData.GridPos; }
  void SetGridData(const MergeGridData& data);

  /// Updates the marks to match the open orders. If `hideTemp` is true, hides them because the item is being
  /// dragged.
  void RefreshTaskCheckIcon(bool hideTemp);
  void SetActiveTaskFinishPartlyIcon(bool active);
  void SetActiveTaskFinishIcon(bool active);
  /// Ends the selection if the cell is free.
  void OnTap(PointerEvent& event) override;

 private:
  void Show(Ref<SceneObject>& mark, const std::string& templateName, bool active);

  Ref<SceneObject> _TaskFinishPartlyIconBg;
  Ref<SceneObject> _TaskFinishIconBg;
};

}  // namespace tansy
