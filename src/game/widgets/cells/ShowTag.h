#pragma once

#include "engine/ui/Text.h"

namespace tansy {

/// Sets the text of a small label, such as a badge or a speech bubble. The parent of the text is its
/// background. If `words` is empty, the background is hidden as well.
inline void ShowTag(const Ref<Text>& text, const Wording& words) {
  text->SetText(words);
  text->GetNode().Parent()->Object().SetActive(!words.empty());
}

}  // namespace tansy
