#pragma once

#include "engine/ui/Text.h"

namespace tansy {

/// Writes on a pill, a badge or a bubble, which is the text's parent. Without words it hides.
inline void ShowTag(const Ref<Text>& text, const Wording& words) {
  text->SetText(words);
  text->GetNode().Parent()->Object().SetActive(!words.empty());
}

}  // namespace tansy
