#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Fades a branch of the interface in and out. One fade runs at a time; a new one takes
/// the place of the last, whose callback is then called.
class CanvasGroupFade : public Component {
 public:
  using CallBack = Delegate<>;

  /// Left out, it is the object's own.
  Ref<CanvasGroup> canvasGroup;
  /// Seconds of a fade that rises, and of one that falls.
  float fadeInTime = 0.3f;
  float fadeOutTime = 0.1f;

  /// From clear to the alpha that the group began with. While a fade already rises the
  /// request is dropped, and its callback is never called: nobody may wait for it.
  void FadeInAnim(CallBack actionCallBack = {});
  /// To clear; dropped in the same way while a fade already falls.
  void FadeOutAnim(CallBack actionCallBack = {});
  void ActionAnim(float targetAlpValue, CallBack actionCallBack = {});
  /// Stops where it is and calls the callback.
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
