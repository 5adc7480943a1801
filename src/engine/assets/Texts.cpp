/*
 * Reads JSON tables into one map of term to text per language, and looks terms up in the current
 * language first, then in English. The tables, the current language and the set of missing terms
 * already logged live in a single run-wide state, which loads itself on first use. Lookups hand
 * out wordings that keep the term instead of the text, so they follow a later change of language.
 * Such a change moves the current index, then updates the fonts, rewrites the texts in the scene
 * and finally notifies listeners.
 */
#include "engine/assets/Texts.h"

#include <algorithm>
#include <set>

#include "base/Format.h"
#include "base/Log.h"
#include "base/RunState.h"
#include "engine/assets/ContentJson.h"
#include "engine/core/Scene.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Prefs.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/Text.h"

namespace tansy {

namespace {

constexpr const char* Folder = "texts/";
constexpr const char* LanguageList = "languages.json";
constexpr const char* RememberedKey = "Language";
constexpr const char* EnglishCode = "en";

using Language = Texts::Language;

/// The content of all text tables, by language and term.
class Tables {
 public:
  Tables() { Read(); }

  void Read() {
    // The language is kept by code, since a new list may order the languages differently: if "de"
    // moves from place 1 to 2, `current_` becomes 2. On the first read the list is still empty, so
    // the remembered code is used.
    const std::string code =
        languages_.empty() ? Prefs::GetText(RememberedKey, EnglishCode) : languages_[current_].code;
    ReadLanguages();
    // Both places must be set before the tables are read, because ReadTable adds plain texts at
    // `english_`. A code that is gone or disabled falls back to English.
    english_ = PlaceOf(EnglishCode).value_or(0);
    current_ = PlaceOf(code).value_or(english_);
    // Drops the old texts and makes one map per language, so that a place in `languages_` is also
    // valid in `texts_`.
    texts_.assign(languages_.size(), {});
    for (const std::string& file : Files::List(Folders::Data() + "/" + Folder, "*.json"))
      if (file != LanguageList) ReadTable(Folder + file);
  }

  const std::vector<Language>& Languages() const { return languages_; }
  size_t Current() const { return current_; }
  void SetCurrent(size_t place) { current_ = place; }
  std::optional<size_t> PlaceOf(std::string_view code) const {
    for (size_t i = 0; i < languages_.size(); ++i)
      if (languages_[i].code == code && languages_[i].enabled) return i;
    return {};
  }

  // The returned pointer points into the tables and is valid only until the next Read.
  const std::string* Find(const std::string& term, bool inEnglish) const {
    for (const size_t language : {inEnglish ? english_ : current_, english_})
      if (const auto found = texts_[language].find(term); found != texts_[language].end())
        return &found->second;
    return nullptr;
  }

  /// Logs each missing term only once, since a text may be requested in every frame.
  void TellMissing(std::string_view term, std::string_view asker) {
    if (missing_.emplace(term).second)
      Log::Warning(Format("[Texts] There is no text \"{0}\", which {1} asks for", term, asker));
  }

  Multicast<> changed;

 private:
  void ReadLanguages() {
    languages_.clear();
    ReadContext context;
    context.report = [](const std::string& field, const std::string& problem) {
      Warn(LanguageList, field, problem);
    };
    try {
      ValueTypeOf<std::vector<Language>>().read(&languages_, ReadContent(std::string(Folder) + LanguageList),
                                                context);
    } catch (const JsonError& error) {
      Warn(LanguageList, "the list", error.Message());
    }
    // The list must not stay empty, since Current() and the lookups index it without a check.
    if (languages_.empty()) languages_ = {{"English", EnglishCode}};
  }

  void ReadTable(const std::string& file) {
    const Json table = ReadContent(file);
    if (!table.IsObject()) return;
    for (const JsonMember& term : table.Members()) {
      // A term may have a plain value, which is its English text: "Play": "Start" equals "Play":
      // {"en": "Start"}.
      if (!term.value.IsObject()) {
        Add(english_, term.name, term.value);
        continue;
      }
      for (const JsonMember& text : term.value.Members()) {
        // Ignores `enabled`, so the texts of a disabled language are loaded without a warning.
        const auto language = std::find_if(languages_.begin(), languages_.end(),
                                           [&text](const Language& one) { return one.code == text.name; });
        if (language != languages_.end())
          Add(static_cast<size_t>(language - languages_.begin()), term.name, text.value);
        else
          Warn(file, term.name, "there is no language \"" + text.name + "\"");
      }
      if (!term.value.Find(EnglishCode))
        Warn(file, term.name, "the English text is missing; languages without a text show the term itself");
    }
  }

  /// Adds a text to the tables. An empty string stands for a text that is not written yet. It is skipped, so
  /// that the English text is shown.
  void Add(size_t language, const std::string& term, const Json& text) {
    // If several tables contain the same term for a language, the one read last wins.
    if (std::string words = text.ToText(); !words.empty()) texts_[language][term] = std::move(words);
  }

  static void Warn(const std::string& file, const std::string& where, const std::string& problem) {
    Log::Warning("[Texts] " + file + ", " + where + ": " + problem);
  }

  std::vector<Language> languages_;
  std::vector<std::unordered_map<std::string, std::string>> texts_;
  // Read doesn't clear this set, so a term that was logged once isn't logged again after a
  // refresh.
  std::set<std::string, std::less<>> missing_;
  size_t english_ = 0;
  size_t current_ = 0;
};
RunState<Tables> State;

/// Shortens "zh-TW" and "Chinese (Traditional)" to "zh" and "Chinese".
std::string_view WithoutRegion(std::string_view language) {
  // Without a space or hyphen, find_first_of returns npos and the whole name is kept.
  return language.substr(0, language.find_first_of(" -"));
}

void ShowAnew() {
  // Hidden texts are updated, too. A panel that is shown again doesn't set all of its texts, so some would
  // stay in the old language.
  for (const Ref<SceneObject>& root : Scene::Roots()) {
    for (const Ref<Text>& text : root->AllInChildren<Text>(Search::All)) text->WriteAnew();
    for (const Ref<WorldText>& text : root->AllInChildren<WorldText>(Search::All)) text->WriteAnew();
  }
}

}  // namespace

std::optional<Wording> Texts::Find(std::string_view term) {
  if (!State->Find(std::string(term), false)) return std::nullopt;
  // The lambda owns a copy of the term, because the caller's view may end before the wording does.
  // It searches again on each call, and returns the term if a refresh has removed the text.
  return Wording([term = std::string(term)] {
    const std::string* const text = State->Find(term, false);
    return text ? *text : term;
  });
}

Wording Texts::Get(std::string_view term, const std::source_location& asker) {
  if (std::optional<Wording> words = Find(term)) return std::move(*words);
  const std::string_view file = asker.file_name();
  return Get(term, Format("{0}:{1}", file.substr(file.rfind('/') + 1), asker.line()));
}

Wording Texts::Get(std::string_view term, std::string_view asker) {
  std::optional<Wording> words = Find(term);
  if (!words && !term.empty()) State->TellMissing(term, asker);
  return words ? std::move(*words) : Wording(term);
}

std::string Texts::English(std::string_view term) {
  const std::string* const text = State->Find(std::string(term), true);
  return text ? *text : std::string(term);
}

const std::vector<Texts::Language>& Texts::Languages() { return State->Languages(); }

int Texts::IndexOf(std::string_view nameOrCode) {
  if (nameOrCode.empty()) return -1;
  const std::vector<Language>& all = Languages();
  const auto find = [&](const auto& fits) {
    const auto found = std::find_if(all.begin(), all.end(), [&](const Language& one) {
      return one.enabled && (fits(one.name) || fits(one.code));
    });
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
  };
  // The exact search must come first: with "zh-CN" listed before "zh-TW", a search by region alone
  // would return "zh-CN" for "zh-TW".
  const int exact = find([&](const std::string& name) { return name == nameOrCode; });
  // Both sides are shortened, so "pt-PT" finds "pt-BR" if there is no exact match. The first
  // enabled language in the list wins.
  return exact >= 0 ? exact : find([&](const std::string& name) {
    return WithoutRegion(name) == WithoutRegion(nameOrCode);
  });
}

const Texts::Language& Texts::Current() { return Languages()[State->Current()]; }

bool Texts::SetLanguage(std::string_view code, Remember remember) {
  const std::optional<size_t> place = State->PlaceOf(code);
  if (!place) return false;
  // Stored before the check for an unchanged language, so that a player can also make the language
  // that is already shown the remembered one.
  if (remember == Remember::Yes) Prefs::SetText(RememberedKey, code);
  if (*place == State->Current()) return true;
  // The place must change before ShowAnew, since the wordings look up their text through it.
  // Listeners come last and find the scene already updated.
  State->SetCurrent(*place);
  Fonts::Installed().SetLanguage(code);
  ShowAnew();
  State->changed.Raise();
  return true;
}

std::string Texts::RememberedLanguage() { return Prefs::GetText(RememberedKey); }
Multicast<>& Texts::Changed() { return State->changed; }

void Texts::Refresh() {
  // If the tables are loaded, read them again. Otherwise, `*State` creates them, and their constructor reads
  // them.
  if (State.Exists())
    State->Read();
  else
    *State;
  ShowAnew();
}

}  // namespace tansy
