#pragma once

#include <utility>
#include <vector>

#include "engine/ui/Drawable.h"

namespace tansy {

/// Lets a look of the map pulse while it is the chosen one.
class MapObjectSeletedEffect : public Component {
 public:
  static constexpr float Range = 0.1f;
  static constexpr float Speed = 4;

  static void Selected(Ref<SceneObject> object);
  /// The colours are as they were again. Nothing for none, or for what never was chosen.
  static void Cancel(Ref<SceneObject> object);

  void OnFrame() override;

 private:
  void Begin();
  void End();

  std::vector<std::pair<Ref<Drawable>, Color>> colors_;
  float time_ = 0;
  bool beSelected_ = false;
};

}  // namespace tansy
