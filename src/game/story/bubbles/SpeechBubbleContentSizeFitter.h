#pragma once

#include "base/EnumNames.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

/// Sizes the background of a bubble to the preferred size of its layout, but no wider than its text. Short
/// texts get a small bubble, and long texts break into lines. Used only by `NoticeBubble`.
/// Unused by this game.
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
  /// Returns the width of the first text among the child nodes, including the layout's padding.
  float WidthOfWords() const;

  FitMode m_HorizontalFit = FitMode::Unconstrained;
  FitMode m_VerticalFit = FitMode::Unconstrained;
};
ENUM_NAMES(SpeechBubbleContentSizeFitter::FitMode, Unconstrained, MinSize, PreferredSize)

}  // namespace tansy
