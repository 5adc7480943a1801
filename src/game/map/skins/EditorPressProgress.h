#pragma once

#include "base/RunState.h"
#include "engine/ui/Image.h"

namespace tansy {

/// The ring that fills under a finger held on something whose look can be changed.
class EditorPressProgress : public Component {
 public:
  /// None in a scene without one.
  static Ref<EditorPressProgress> Current() { return *_current; }

  /// Around a pixel of the screen.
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
