#pragma once

#include "base/EnumNames.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

/// Sizes the background of plain words: as large as its layout asks for, but no wider than the words
/// themselves, so that short ones get a small bubble and long ones break.
class SpeechBubbleContentSizeFitter : public Layout {
 public:
  enum class FitMode { Unconstrained, MinSize, PreferredSize };

  FitMode HorizontalFit() const { return m_HorizontalFit; }
  void SetHorizontalFit(FitMode fit);
  FitMode VerticalFit() const { return m_VerticalFit; }
  void SetVerticalFit(FitMode fit);

  void SetLayoutHorizontal() override { Fit(m_HorizontalFit, Axis::Horizontal); }
  void SetLayoutVertical() override { Fit(m_VerticalFit, Axis::Vertical); }

  HAS_MEMBERS(SpeechBubbleContentSizeFitter)

 private:
  void Fit(FitMode mode, Axis axis);
  /// Of the first text below, with the padding around it.
  float WidthOfWords() const;

  FitMode m_HorizontalFit = FitMode::Unconstrained;
  FitMode m_VerticalFit = FitMode::Unconstrained;
};
ENUM_NAMES(SpeechBubbleContentSizeFitter::FitMode, Unconstrained, MinSize, PreferredSize)

}  // namespace tansy
