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
  /// Sets the maximum. The bar shows it when the next value is set.
  void SetMaxValue(float value) { maxValue = value; }
  float CurrValue() const { return currValue; }
  void SetCurrValue(float value);
  /// Returns how much of the range the current value covers, from 0 to 1.
  float progress() const;

  void SetValueImmedia(float per);
  /// Animates the bar until it has grown to a value. If it has already reached the value, only `onCompleted`
  /// is called.
  void SetValueTween(float per, Delegate<> onCompleted = {});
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
