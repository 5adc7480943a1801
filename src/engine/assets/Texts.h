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

/// Whether a language is taken up again by the next run.
enum class Remember { No, Yes };

/// The words of the game in the language of its player, found by term. They come from
/// the tables in the content's "texts" folder.
class Texts {
 public:
  struct Language {
    /// In English: "Portuguese (Brazil)".
    std::string name;
    std::string code;
    bool enabled = true;
    MEMBERS(Language, name, code, enabled)
  };

  /// In the current language, else in English, else the term itself, which the log then
  /// names with whoever asked for it. Empty for an empty term. What shows these words
  /// follows the language.
  static Wording Get(std::string_view term,
                     const std::source_location& asker = std::source_location::current());
  /// For terms that stand in content: the asker is what holds them.
  static Wording Get(std::string_view term, std::string_view asker);
  /// None for a term that has no text, which is no mistake here.
  static std::optional<Wording> Find(std::string_view term);
  /// As Get, in English.
  static std::string English(std::string_view term);

  /// In the order of the tables' list, disabled ones too.
  static const std::vector<Language>& Languages();
  /// The place in that list, by English name or code; -1 when there is none. Where no
  /// language fits whole the region may differ: "Portuguese" finds "Portuguese
  /// (Brazil)". Disabled ones are skipped.
  static int IndexOf(std::string_view nameOrCode);

  /// A run begins with the remembered language, else in English.
  static const Language& Current();
  /// False, and nothing changes, for a code that the list lacks.
  static bool SetLanguage(std::string_view code, Remember remember);
  /// The remembered code; empty when there is none.
  static std::string Remembered();
  /// Raised after the language changed and all texts of the scene were written anew. For
  /// what is not made of words: pictures, and sizes that depend on them.
  static Multicast<>& Changed();
  /// Reads the tables anew.
  static void Refresh();
};

}  // namespace tansy
