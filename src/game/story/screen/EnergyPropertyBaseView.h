#pragma once

#include "engine/core/SceneObject.h"
#include "game/story/screen/PropertyView.h"

namespace tansy {

class UIElementEffect;

/// Energy, and the time that it lasts.
struct EnergyStruct {
  int num = 0;
  int time = 0;
};

/// The energy in the older top bar: comes and goes with its plus button. What it shows is
/// the business of derived counters.
class EnergyPropertyBaseView : public PropertyView<EnergyStruct> {
 public:
  Ref<UIElementEffect> effectView;
  Ref<SceneObject> plusView;
  Ref<SceneObject> icon;

  void OnPramasChanged(bool showPlus, bool show, bool shownBefore);
  /// Once it has come it can be pressed, if there is something to buy.
  void ButtonActionFinishCallback(bool interrupted);

  virtual void OnClick() {}
  virtual void PlayArrivedAni() {}
  virtual void UpdateView() {}
  void OnCreate() override;

  HAS_MEMBERS(EnergyPropertyBaseView)
};

}  // namespace tansy
