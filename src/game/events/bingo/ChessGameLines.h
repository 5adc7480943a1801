#pragma once

#include <string_view>
#include <vector>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"

namespace tansy {

/// Shows the three lines of text of a panel about bingo in the first three labels, and hides all other
/// labels. `pattern` is the text key of a line, with a placeholder for the line's number.
inline void ShowLines(const std::vector<Ref<Text>>& places, std::string_view pattern) {
  constexpr size_t Lines = 3;
  for (size_t i = 0; i < places.size(); ++i) {
    places[i]->Object().SetActive(i < Lines);
    if (i < Lines) places[i]->SetText(Texts::Get(Format(pattern, i + 1)));
  }
}

}  // namespace tansy
