#pragma once

#include "engine/core/SceneObject.h"
#include "game/story/screen/PropertyView.h"

namespace tansy {

class UIElementEffect;

/// An amount of energy for the energy counters in the older top bar. No code reads `time`.
/// Unused by this game.
struct EnergyStruct {
  int num = 0;
  int time = 0;
};

/// The base class of the energy counters in the older top bar. Subclasses show the amount.
/// Unused by this game.
class EnergyPropertyBaseView : public PropertyView<EnergyStruct> {
 public:
  Ref<UIElementEffect> effectView;
  Ref<SceneObject> plusView;
  Ref<SceneObject> icon;

  void OnPramasChanged(bool showPlus, bool show, bool shownBefore);
  /// Called when the counter's animation has ended. Makes the counter pressable if its plus button is
  /// visible.
  void ButtonActionFinishCallback(bool interrupted);

  virtual void OnClick() {}
  virtual void PlayArrivedAni() {}
  virtual void UpdateView() {}
  void OnCreate() override;

  HAS_MEMBERS(EnergyPropertyBaseView)
};

}  // namespace tansy
