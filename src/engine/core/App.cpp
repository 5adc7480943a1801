#include "engine/core/App.h"

#include <SDL.h>
#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <unicode/uloc.h>
#include <utility>

#include "base/Log.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/core/Engine.h"
#include "engine/web/HttpTransfers.h"

namespace tansy {

namespace {

struct AppState {
  int frameRate = 60;
  Multicast<> lowMemory;
  std::string clipboard;
};
RunState<AppState> Program;

/// Returns the value of the first environment variable that is set and not empty.
std::string_view FirstSet(std::initializer_list<const char*> names) {
  for (const char* const name : names)
    if (const char* const value = std::getenv(name); value && *value) return value;
  return {};
}

/// Returns the locale that the player prefers, such as "de_DE.UTF-8".
std::string PreferredLocale() {
  // A simulated run must give the same results on every machine, so its language is always English.
  if (Engine::Options().simulated) return "en_US";
  const std::string_view locale = FirstSet({"LC_ALL", "LC_MESSAGES", "LANG"});
  if (locale.empty()) return "en_US";
  // The system ignores the variable LANGUAGE if the locale is "C" or "POSIX", so the game does, too.
  const std::string_view languages = locale == "C" || locale == "POSIX" ? "" : FirstSet({"LANGUAGE"});
  const std::string_view first = languages.substr(0, languages.find(':'));
  return std::string(first.empty() ? locale : first);
}

/// Returns the English name of a locale's language; empty for an unknown one.
std::string LanguageOf(const std::string& locale) {
  UErrorCode error = U_ZERO_ERROR;
  char full[ULOC_FULLNAME_CAPACITY];
  uloc_addLikelySubtags(locale.c_str(), full, std::size(full), &error);
  char16_t name[ULOC_FULLNAME_CAPACITY];
  const int32_t length = uloc_getDisplayLanguage(full, "en", name, std::size(name), &error);
  if (U_FAILURE(error) || error == U_USING_DEFAULT_WARNING) return "";
  std::string language = FromUtf16({name, static_cast<size_t>(length)});
  if (language != "Chinese") return language;
  return language +
         (std::string_view(full).find("Hant") == std::string_view::npos ? "Simplified" : "Traditional");
}

}  // namespace

int App::TargetFrameRate() { return Program->frameRate; }
void App::SetTargetFrameRate(int framesPerSecond) { Program->frameRate = framesPerSecond; }
std::string App::Version() { return "1.0.0"; }
Multicast<>& App::LowMemory() { return Program->lowMemory; }

std::string App::SystemLanguage() {
  std::string language = LanguageOf(PreferredLocale());
  return language.empty() ? "English" : language;
}

std::string App::SystemCulture() {
  std::string culture = PreferredLocale();
  culture.resize(std::min(culture.size(), culture.find_first_of(".@")));
  std::replace(culture.begin(), culture.end(), '_', '-');
  return culture;
}

void App::CopyText(const std::string& text) {
  Program->clipboard = text;
  if (Engine::Options().window) SDL_SetClipboardText(text.c_str());
}

void App::OpenUrl(const std::string& address) {
  // URLs may come from outside the game. Only HTTP and HTTPS are allowed, since other URLs could open a file
  // or start a program.
  const std::optional<std::string> page = HttpTransfers::CleanAddress(address);
  if (!page)
    Log::Warning("[App.OpenUrl] This is no address of a page: " + address);
  else if (Engine::Options().window)
    SDL_OpenURL(page->c_str());
  else
    Log::Info("[App.OpenUrl] " + *page);
}

}  // namespace tansy
