#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "game/board/record/MergeGridData.h"

namespace tansy {

/// The view of a cell of the board. Its marks show how complete the orders are that need the item on the
/// cell.
class MergeGrid : public Component {
 public:
  MergeGridData gridData;

  Osprey::IntVector2 gridPos() const { return gridData.GridPos; }
  void SetGridData(const MergeGridData& data);

  /// Updates the marks from the orders. `hideTemp` hides them while the item is dragged.
  void RefreshTaskCheckIcon(bool hideTemp);
  void SetActiveTaskFinishPartlyIcon(bool active);
  void SetActiveTaskFinishIcon(bool active);

 private:
  void Show(Ref<SceneObject>& mark, const std::string& templateName, bool active);

  Ref<SceneObject> _TaskFinishPartlyIconBg;
  Ref<SceneObject> _TaskFinishIconBg;
};

}  // namespace tansy
