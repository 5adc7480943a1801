#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Fades a UI object and its children in and out. Fading in stops a running fade-out, and fading out stops a
/// running fade-in. The callback of the stopped fade is called.
class CanvasGroupFade : public Component {
 public:
  using CallBack = Delegate<>;

  /// The group whose alpha is changed. By default, the `CanvasGroup` on the same object.
  Ref<CanvasGroup> canvasGroup;
  /// Seconds that fading in takes.
  float fadeInTime = 0.3f;
  /// Seconds that fading out takes.
  float fadeOutTime = 0.1f;

  /// Fades from transparent to the original alpha of the group, then calls the callback. If the group is
  /// already fading in, does nothing and never calls the callback.
  void FadeInAnim(CallBack actionCallBack = {});
  /// Fades to transparent, then calls the callback. If the group is already fading out, does nothing and
  /// never calls the callback.
  void FadeOutAnim(CallBack actionCallBack = {});
  void ActionAnim(float targetAlpValue, CallBack actionCallBack = {});
  /// Stops the running fade, and calls its callback. The group keeps its current alpha.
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
