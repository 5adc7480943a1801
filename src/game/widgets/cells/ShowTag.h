#pragma once

#include "engine/ui/Text.h"

namespace tansy {

/// Writes a text on a pill, a badge or a bubble, which is the parent of
/// the text. Without words, the parent is hidden.
inline void ShowTag(const Ref<Text>& text, const Wording& words) {
  text->SetText(words);
  text->GetNode().Parent()->Object().SetActive(!words.empty());
}

}  // namespace tansy
