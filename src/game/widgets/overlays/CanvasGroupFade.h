#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Fades a branch of the interface in and out. A new fade ends the running one and calls its callback.
class CanvasGroupFade : public Component {
 public:
  using CallBack = Delegate<>;

  /// The group to fade. By default the component on the same object.
  Ref<CanvasGroup> canvasGroup;
  /// Seconds that fading in takes.
  float fadeInTime = 0.3f;
  /// Seconds that fading out takes.
  float fadeOutTime = 0.1f;

  /// Fades from transparent to the original alpha of the group. If the group is already fading in, the call
  /// is ignored, and its callback is never called.
  void FadeInAnim(CallBack actionCallBack = {});
  /// Fades to transparent. If the group is already fading out, the call
  /// is ignored, and its callback is never called.
  void FadeOutAnim(CallBack actionCallBack = {});
  void ActionAnim(float targetAlpValue, CallBack actionCallBack = {});
  /// Stops the fade at the current alpha, and calls its callback.
  void StopActionAnim();
  void ResetAlpha();

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(CanvasGroupFade)

 private:
  bool IsRising() const { return _changeAplSpeed > 0; }

  float _alpValue = 1;
  bool _action = false;
  float _targetAlpValue = 0;
  float _changeAplSpeed = 0;
  double _endTime = 0;
  CallBack _actionCallBack;
};

}  // namespace tansy
