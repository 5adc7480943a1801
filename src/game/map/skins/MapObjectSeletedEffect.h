#pragma once

#include <utility>
#include <vector>

#include "engine/ui/Drawable.h"

namespace tansy {

/// While a map object is selected, makes all its pictures darker and brighter again, over and over.
/// Unused by this game.
class MapObjectSeletedEffect : public Component {
 public:
  static constexpr float Range = 0.1f;
  static constexpr float Speed = 4;

  static void Selected(Ref<SceneObject> object);
  /// Restores the colours. Does nothing if the object is null or was never selected.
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
