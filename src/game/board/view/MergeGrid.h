#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

/// The view of one cell, with the marks that tell how far an order is for which its item
/// is needed.
class MergeGrid : public Component {
 public:
  Osprey::IntVector2 gridPos;

  void SetActiveTaskFinishPartlyIcon(bool active);
  void SetActiveTaskFinishIcon(bool active);

 private:
  void Show(Ref<SceneObject>& mark, const std::string& templateName, bool active);

  Ref<SceneObject> _TaskFinishPartlyIconBg;
  Ref<SceneObject> _TaskFinishIconBg;
};

}  // namespace tansy
