#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

class Image;
class Text;

/// Whether a bar grows by so much in a second or in a frame.
enum class ProgressType { Speed, Step };
ENUM_NAMES(ProgressType, Speed, Step)

/// Shows how far a value has come, by a filled image and in percent. It is set at once or
/// grows towards a target; it never shrinks but at once.
class ProgressBar : public Component {
 public:
  /// Called when the bar becomes full.
  Delegate<> finishedCallback;

  Ref<Image> FillImage() const { return fillImage; }
  float MaxValue() const { return maxValue; }
  /// The bar shows it with its next value.
  void SetMaxValue(float value) { maxValue = value; }
  float CurrValue() const { return currValue; }
  void SetCurrValue(float value);
  /// The share of the way, 0 to 1.
  float progress() const;

  void SetValueImmedia(float per);
  /// At once for a value that the bar has passed.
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
