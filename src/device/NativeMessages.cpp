/*
 * Picks the hand-written letters that are due at this start and turns each into a message for the
 * game. Their ids join the list of sent letters in memory at once, but are saved only by
 * `WriteDown`, after the game has confirmed that it stored the messages.
 */
#include "device/NativeMessages.h"

#include <utility>

#include "base/Guard.h"
#include "base/JsonComments.h"
#include "base/Log.h"
#include "device/DeviceFile.h"
#include "engine/assets/Texts.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

std::vector<Json> ReadLetters(const std::string& path) {
  std::optional<std::string> text = Files::Read(path);
  if (!text) return {};
  try {
    BlankComments(*text);
    return Json::Parse(*text).Elements();
  } catch (const JsonError& error) {
    Log::Error("[Device] " + path + ": " + error.Message());
    return {};
  }
}

/// Returns a text in the game's current language, or in English if it isn't available in that language.
/// `words` is a single text or an object with a text for each language.
std::string InLanguageOfPhone(const Json& words) {
  if (!words.IsObject()) return words.ToText();
  const Json* const own = words.Find(Texts::Current().code);
  return (own ? *own : words["en"]).ToText();
}

}  // namespace

NativeMessages::NativeMessages(std::string letters, std::string file)
    : letters_(std::move(letters)), file_(std::move(file)), book_(DeviceFile::Load<Book>(file_)) {}

NativeMessages::Outgoing NativeMessages::Write(const Json& letter) {
  // A letter with "promote" becomes a promotion message, and its other fields are not passed on.
  if (const Json* const address = letter.Find("promote"))
    return {"onGameMessage", "promote|" + address->ToText()};
  Json message = Json::Object();
  for (const JsonMember& member : letter.Members())
    if (member.name != "start") message.Set(member.name, InLanguageOfPhone(member.value));
  return {"onInAppMessageDisplayed", message.Text()};
}

std::vector<NativeMessages::Outgoing> NativeMessages::TakeDueMessages() {
  const std::vector<Json> letters = ReadLetters(letters_);
  if (letters.empty()) return {};
  ++book_.starts;
  // Saved before the loop adds ids, so the file has the new count but doesn't yet list the letters
  // of this call as sent.
  DeviceFile::Save(file_, book_);
  std::vector<Outgoing> outgoing;
  for (const Json& letter : letters)
    RunGuarded("A message in " + letters_, [&] {
      const Json* const start = letter.Find("start");
      // A letter with "start": 3 is skipped at counts 1 and 2 and is due from 3 on.
      if (start && start->ToInt() > book_.starts) return;
      // A letter without an id is not sent, because it couldn't be marked as sent.
      if (const std::string id = letter["id"].ToText(); !id.empty() && book_.sent.Add(id))
        outgoing.push_back(Write(letter));
    });
  return outgoing;
}

void NativeMessages::WriteDown() {
  // Resets the flag, so that the file is written once for each confirmation and not at every call.
  if (std::exchange(isSettled_, false)) DeviceFile::Save(file_, book_);
}

}  // namespace tansy
