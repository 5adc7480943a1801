#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Drawable.h"

namespace tansy {

/// Objects of an area that lie in another colour until a story task is finished.
class MapAreaObjectList : public Component {
 public:
  std::vector<Ref<SceneObject>> ObjectList;
  Color LockColor{159 / 255.0f, 159 / 255.0f, 159 / 255.0f, 1};
  /// Empty leaves them as they are.
  std::string TaskId;

  /// 1 is all of that colour, 0 their own.
  void SetLock(float share);
  void SetColor(Color color);
  void ReSetColor() { SetLock(0); }
  /// Notes what they hold now, and its colours.
  void InitRenderList();

  void OnBegin() override;

  HAS_MEMBERS(MapAreaObjectList)

 private:
  void OnTaskFinished(const std::string& taskId);

  std::vector<std::pair<Ref<Drawable>, Color>> renderers_;
  bool isLocked_ = false;
};

}  // namespace tansy
