#pragma once

#include "base/Numbers.h"
#include "engine/core/Component.h"
#include "engine/core/ReferenceFields.h"

namespace tansy {

/// A progress bar. It takes no touches, so that it can lie on objects that are tapped and dragged.
class Slider final : public Component {
 public:
  /// The progress from 0 to 1.
  float Value() const { return value_; }
  void SetValue(float value);
  /// The part of the bar that grows from the left. If it is an image of type
  /// Filled, its fill amount is set, otherwise the right edge of its rectangle.
  Ref<Rect> Fill() const { return fill_; }
  void SetFill(Ref<Rect> fill);

  void OnCreate() override { Show(); }

  HAS_MEMBERS(Slider)

 private:
  void Show();

  float value_ = 0;
  Ref<Rect> fill_;
};

}  // namespace tansy
