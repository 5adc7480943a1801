/*
 * Sizes a bubble's box to the minimum or preferred size that its layout asks for, separately for
 * each axis. The setters only store the mode and report a layout change; `Fit` does the resizing.
 */
#include "game/story/bubbles/SpeechBubbleContentSizeFitter.h"

#include <algorithm>
#include <limits>

#include "engine/ui/Text.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

COMPONENT(SpeechBubbleContentSizeFitter)
MEMBERS_OF(SpeechBubbleContentSizeFitter, m_HorizontalFit, m_VerticalFit)

void SpeechBubbleContentSizeFitter::SetHorizontalFit(FitMode fit) {
  m_HorizontalFit = fit;
  GetNode().LayoutChanged();
}

void SpeechBubbleContentSizeFitter::SetVerticalFit(FitMode fit) {
  m_VerticalFit = fit;
  GetNode().LayoutChanged();
}

void SpeechBubbleContentSizeFitter::Fit(FitMode mode, Axis axis) {
  const Ref<Rect> rect = GetRect();
  if (mode == FitMode::Unconstrained || !rect) return;
  // If the minimum and maximum anchors differ, the size depends on the parent. Make them equal, so that the
  // size depends only on the text.
  Vec2 end = rect->AnchorMax();
  (axis == Axis::Horizontal ? end.x : end.y) =
      axis == Axis::Horizontal ? rect->AnchorMin().x : rect->AnchorMin().y;
  rect->SetAnchorMax(end);
  const SizeWish wish = WishOf(Object(), axis);
  float size = mode == FitMode::MinSize ? wish.smallest : wish.preferred;
  // Keeps the box from being wider than its words: if 500 is preferred, but the words need 300 and
  // the padding adds 40, the width is 340.
  if (mode == FitMode::PreferredSize && axis == Axis::Horizontal) size = std::min(size, WidthOfWords());
  Resize(*rect, axis, size);
}

float SpeechBubbleContentSizeFitter::WidthOfWords() const {
  const Ref<Text> words = Object().GetInChildren<Text>();
  // Without a text, the largest float leaves the preferred width uncapped.
  if (!words) return std::numeric_limits<float>::max();
  const Ref<LayoutGroup> group = Get<LayoutGroup>();
  return words->PreferredWidth() + (group ? group->Padding().x + group->Padding().z : 0);
}

}  // namespace tansy
