#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "game/board/record/MergeGridData.h"

namespace tansy {

/// The view of one cell, with the marks that tell how far an order is for which its item
/// is needed.
class MergeGrid : public Component {
 public:
  MergeGridData gridData;

  Osprey::IntVector2 gridPos() const { return gridData.GridPos; }
  void SetGridData(const MergeGridData& data);

  /// Asks the orders for the marks. `hideTemp` while its item is dragged.
  void RefreshTaskCheckIcon(bool hideTemp);
  void SetActiveTaskFinishPartlyIcon(bool active);
  void SetActiveTaskFinishIcon(bool active);

 private:
  void Show(Ref<SceneObject>& mark, const std::string& templateName, bool active);

  Ref<SceneObject> _TaskFinishPartlyIconBg;
  Ref<SceneObject> _TaskFinishIconBg;
};

}  // namespace tansy
