#include "engine/assets/ContentJson.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

/// Blanks take the comments' place, so that lines and columns in messages stay right.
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

}  // namespace

Json ReadContent(const std::string& file) {
  std::optional<std::string> text = Files::Read(Folders::Data() + "/" + file);
  if (!text) return {};
  BlankComments(*text);
  try {
    return Json::Parse(*text);
  } catch (const JsonError& error) {
    Log::Warning("[Content] " + file + ": " + error.Message());
    return {};
  }
}

}  // namespace tansy
