#pragma once

#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "base/Delegate.h"
#include "base/Members.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Whether a change of the language is stored, so that the next start uses the new language, too.
enum class Remember { No, Yes };

/// The game's texts in the player's language, found by term. They come from the tables in content/texts.
class Texts {
 public:
  struct Language {
    /// The English name: "Portuguese (Brazil)".
    std::string name;
    std::string code;
    bool enabled = true;
    MEMBERS(Language, name, code, enabled)
  };

  /// Returns the text in the current language, else in English, else the term itself. A missing term is
  /// logged with the caller's file and line. An empty term returns an empty string. Widgets that show the
  /// returned Wording update when the language changes.
  static Wording Get(std::string_view term,
                     const std::source_location& asker = std::source_location::current());
  /// Like Get above, for terms that stand in content files. `asker` tells the log where a missing term was
  /// requested.
  static Wording Get(std::string_view term, std::string_view asker);
  /// Returns the text in the current language, or else in English; nullopt if there is none. Logs nothing.
  static std::optional<Wording> Find(std::string_view term);
  /// Returns the English text, or the term itself if there is none.
  static std::string English(std::string_view term);

  /// Returns all languages in the order of languages.json, including disabled ones.
  static const std::vector<Language>& Languages();
  /// Returns the index in Languages() for an English name or a code; -1 if there is none. If none matches
  /// exactly, the region is ignored: "Portuguese" finds "Portuguese (Brazil)". Skips disabled languages.
  static int IndexOf(std::string_view nameOrCode);

  /// Returns the language that is shown. The game starts in the remembered language; without one, in English.
  static const Language& Current();
  /// Changes the language. Returns false and changes nothing if the code is unknown or its language is
  /// disabled.
  static bool SetLanguage(std::string_view code, Remember remember);
  /// Returns the code of the remembered language; empty if there is none.
  static std::string RememberedLanguage();
  /// Raised after the language has changed and all texts in the scene are updated. For everything
  /// else that depends on the language, such as pictures and sizes.
  static Multicast<>& Changed();
  /// Reads the text tables again and updates all texts in the scene.
  static void Refresh();
};

}  // namespace tansy
