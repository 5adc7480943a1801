#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Drawable.h"

namespace tansy {

/// Objects of an area that are tinted until a story task is finished. Unused by this game.
class MapAreaObjectList : public Component {
 public:
  std::vector<Ref<SceneObject>> ObjectList;
  Color LockColor{159 / 255.0f, 159 / 255.0f, 159 / 255.0f, 1};
  /// Id of the task that restores the colours. If empty, the objects aren't tinted.
  std::string TaskId;

  /// Mixes each object's own colour with `LockColor`. A `share` of 0 gives its own colour, 1 gives
  /// `LockColor`.
  void SetLock(float share);
  void SetColor(Color color);
  void ReSetColor() { SetLock(0); }
  /// Finds the `Drawable` components of all objects. Stores their current colours, which `SetLock(0)`
  /// restores.
  void InitRenderList();

  void OnBegin() override;

  HAS_MEMBERS(MapAreaObjectList)

 private:
  void OnTaskFinished(const std::string& taskId);

  std::vector<std::pair<Ref<Drawable>, Color>> renderers_;
  bool isLocked_ = false;
};

}  // namespace tansy
