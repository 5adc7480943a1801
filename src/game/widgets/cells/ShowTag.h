#pragma once

#include "engine/ui/Text.h"

namespace tansy {

/// Sets the text of a pill, a badge or a bubble. If `words` is empty, the parent of the text is hidden.
inline void ShowTag(const Ref<Text>& text, const Wording& words) {
  text->SetText(words);
  text->GetNode().Parent()->Object().SetActive(!words.empty());
}

}  // namespace tansy
