#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

class Image;
class Text;

/// Whether a bar grows by `progressSpeed` per second or by `progressStep` per frame.
enum class ProgressType { Speed, Step };
ENUM_NAMES(ProgressType, Speed, Step)

/// A bar that shows a value as a filled image and in percent. The value is set immediately, or grows
/// gradually to a target. It never shrinks gradually.
class ProgressBar : public Component {
 public:
  /// Called when the bar becomes full.
  Delegate<> finishedCallback;

  Ref<Image> FillImage() const { return fillImage; }
  float MaxValue() const { return maxValue; }
  /// Sets the value at which the bar is full. The bar is only redrawn when its value is set next.
  void SetMaxValue(float value) { maxValue = value; }
  float CurrValue() const { return currValue; }
  /// Sets the value immediately, but keeps the target: if `targetValue` is higher, the bar then grows to it.
  void SetCurrValue(float value);
  /// Returns the part of the bar that is filled, from 0 to 1.
  float progress() const;

  /// Sets the value. If the bar is growing to a target, it stops growing. Unused by this game.
  void SetValueImmedia(float per);
  /// Animates the bar until it has grown to the value `per`, then calls `onCompleted`. If the bar already
  /// shows this or a higher value, only calls `onCompleted`. Unused by this game.
  void SetValueTween(float per, Delegate<> onCompleted = {});
  /// Unused by this game.
  void SetNoticeText(const std::string& text);
  void InvokeFinished() { finishedCallback(); }

  void OnCreate() override;
  virtual void UpdateFillView();
  void OnFrame() override;

  HAS_MEMBERS(ProgressBar)

 protected:
  Ref<Image> fillImage;

 private:
  float InRange(float value) const;
  Routine FinishInNextFrame();

  Ref<Text> progressText;
  Ref<Text> noticeText;
  float minValue = 0;
  float maxValue = 1;
  bool invokeFinishImmedia = true;
  ProgressType progressType = ProgressType::Speed;
  float progressStep = 0.05f;
  float progressSpeed = 30;
  float targetValue = 0;
  float currValue = 0;
  Delegate<> onTweenCompleted;
};

}  // namespace tansy
