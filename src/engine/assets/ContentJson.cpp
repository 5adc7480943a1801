/*
 * Turns a content file into JSON: reads it, blanks its comments, then parses it.
 */
#include "engine/assets/ContentJson.h"

#include "base/JsonComments.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

Json ReadContent(const std::string& file) {
  std::optional<std::string> text = Files::Read(Folders::Data() + "/" + file);
  if (!text) return {};
  // JSON itself has no comments, so they must go before parsing.
  BlankComments(*text);
  try {
    return Json::Parse(*text);
  } catch (const JsonError& error) {
    Log::Warning("[Content] " + file + ": " + error.Message());
    return {};
  }
}

}  // namespace tansy
