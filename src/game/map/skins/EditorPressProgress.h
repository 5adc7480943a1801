#pragma once

#include "base/RunState.h"
#include "engine/ui/Image.h"

namespace tansy {

/// The ring that fills while the player holds an object whose look can be changed.
class EditorPressProgress : public Component {
 public:
  /// Returns the ring of the current scene; null if the scene has none.
  static Ref<EditorPressProgress> Current() { return *_current; }

  /// Shows the ring around a pixel of the screen.
  void Show(Vec2 pixel);
  void UpdatePrograss(float progress) { bar->SetFillAmount(progress); }
  void Hide() { Object().SetActive(false); }

  void OnCreate() override;

  HAS_MEMBERS(EditorPressProgress)

 private:
  Ref<Image> bar;

  static inline RunState<Ref<EditorPressProgress>> _current;
};

}  // namespace tansy
