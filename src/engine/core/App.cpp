#include "engine/core/App.h"

#include <SDL.h>
#include <algorithm>
#include <cstdlib>

#include "base/Log.h"
#include "base/RunState.h"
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

/// English names of the languages that the game may be played in. Chinese is written in two ways,
/// which go by the country.
constexpr std::pair<std::string_view, std::string_view> Languages[] = {
    {"ar", "Arabic"},
    {"cs", "Czech"},
    {"da", "Danish"},
    {"de", "German"},
    {"el", "Greek"},
    {"en", "English"},
    {"es", "Spanish"},
    {"fi", "Finnish"},
    {"fr", "French"},
    {"he", "Hebrew"},
    {"hu", "Hungarian"},
    {"id", "Indonesian"},
    {"it", "Italian"},
    {"ja", "Japanese"},
    {"ko", "Korean"},
    {"nl", "Dutch"},
    {"no", "Norwegian"},
    {"pl", "Polish"},
    {"pt", "Portuguese"},
    {"ro", "Romanian"},
    {"ru", "Russian"},
    {"sv", "Swedish"},
    {"th", "Thai"},
    {"tr", "Turkish"},
    {"uk", "Ukrainian"},
    {"vi", "Vietnamese"},
    {"zh_TW", "ChineseTraditional"},
    {"zh_HK", "ChineseTraditional"},
    {"zh", "ChineseSimplified"},
};

/// Such as "de_DE.UTF-8". Simulated runs are the same everywhere.
std::string_view LanguageSetting() {
  const char* const setting = Engine::Options().simulated ? nullptr : std::getenv("LANG");
  return setting ? setting : "en_US";
}

}  // namespace

int App::TargetFrameRate() { return Program->frameRate; }
void App::SetTargetFrameRate(int framesPerSecond) { Program->frameRate = framesPerSecond; }
std::string App::Version() { return "1.0.0"; }
Multicast<>& App::LowMemory() { return Program->lowMemory; }

std::string App::SystemLanguage() {
  for (const auto& [code, name] : Languages)
    if (LanguageSetting().starts_with(code)) return std::string(name);
  return "English";
}

std::string App::SystemCulture() {
  std::string culture(LanguageSetting().substr(0, LanguageSetting().find_first_of(".@")));
  std::replace(culture.begin(), culture.end(), '_', '-');
  return culture;
}

void App::CopyText(const std::string& text) {
  Program->clipboard = text;
  if (Engine::Options().window) SDL_SetClipboardText(text.c_str());
}

void App::OpenUrl(const std::string& address) {
  // Addresses come from outside too: none may open a file or start a program.
  const std::optional<std::string> page = HttpTransfers::CleanAddress(address);
  if (!page)
    Log::Warning("[App.OpenUrl] This is no address of a page: " + address);
  else if (Engine::Options().window)
    SDL_OpenURL(page->c_str());
  else
    Log::Info("[App.OpenUrl] " + *page);
}

}  // namespace tansy
