/*
 * Walks the text once and overwrites `//` comments with spaces in place, tracking quotes so that
 * `//` inside a string survives.
 */
#include "base/JsonComments.h"

namespace tansy {

void BlankComments(std::string& text) {
  bool inText = false;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '"')
      inText = !inText;
    else if (inText && text[i] == '\\')
      ++i;
    else if (!inText && text.compare(i, 2, "//") == 0)
      for (; i < text.size() && text[i] != '\n'; ++i) text[i] = ' ';
  }
}

}  // namespace tansy
