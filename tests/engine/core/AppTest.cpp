/*
 * Checks which addresses `App::OpenUrl` accepts and how `App` derives language and culture from
 * the environment. Both tests change state that the whole process shares, the log listener or the
 * environment variables, so each saves the old values first and puts them back at its end.
 */
#include <cstdlib>
#include <gmock/gmock.h>

#include "base/Log.h"
#include "engine/core/App.h"
#include "support/EngineTest.h"

namespace tansy {

using AppTest = EngineTest;

TEST_F(AppTest, OpenUrlOpensOnlyWebPages) {
  std::vector<std::string> lines;
  // The listener writes to the local `lines`, so the previous one has to be back in place before
  // this test returns.
  const Log::Listener before =
      Log::SetListener([&lines](LogLevel, std::string_view text) { lines.emplace_back(text); });
  for (const char* address : {"https://example.com/a b", "file:///etc/passwd", "/bin/sh", "-x", ""})
    App::OpenUrl(address);
  Log::SetListener(before);
  const std::string refused = "[App.OpenUrl] This is no address of a page: ";
  EXPECT_THAT(lines,
              testing::ElementsAre("[App.OpenUrl] https://example.com/a%20b", refused + "file:///etc/passwd",
                                   refused + "/bin/sh", refused + "-x", refused));
}

TEST_F(AppTest, SystemLanguageFollowsTheEnvironmentVariables) {
  Engine::Quit();
  // The engine is started anew with `simulated` off, and the loop below expects answers that
  // follow the real environment.
  Engine::Start({.persistentFolder = PersistentFolder(), .simulated = false});
  constexpr const char* Names[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
  // An unset variable is stored as `nullopt`, which keeps it apart from one that is set to an
  // empty string.
  std::vector<std::optional<std::string>> before;
  for (const char* const name : Names) {
    const char* const value = std::getenv(name);
    before.push_back(value ? std::optional<std::string>(value) : std::nullopt);
  }
  const struct {
    /// Values of the environment variables in `Names`, in the same order. An empty value counts as unset.
    const char* values[4];
    std::string language;
    std::string culture;
  } cases[] = {
      {{"", "", "", ""}, "English", "en-US"},
      {{"", "", "", "de_AT.UTF-8"}, "German", "de-AT"},
      {{"", "", "ja_JP.UTF-8", "de_DE.UTF-8"}, "Japanese", "ja-JP"},
      {{"", "fr_FR@euro", "ja_JP.UTF-8", "de_DE.UTF-8"}, "French", "fr-FR"},
      {{"ca:it:en", "fr_FR.UTF-8", "", ""}, "Catalan", "ca"},
      {{"it", "C", "", "de_DE.UTF-8"}, "English", "C"},
      {{"", "", "", "kok_IN"}, "Konkani", "kok-IN"},
      {{"", "", "", "fil_PH.UTF-8"}, "Filipino", "fil-PH"},
      {{"", "", "", "zh_HK.UTF-8"}, "ChineseTraditional", "zh-HK"},
      {{"", "", "", "zh_CN.UTF-8"}, "ChineseSimplified", "zh-CN"},
  };
  // LC_ALL beats LC_MESSAGES, which beats LANG. The first entry of LANGUAGE beats them all, so
  // "ca:it:en" gives Catalan despite a French LC_ALL, but it is ignored if the locale is "C".
  // Encoding and modifier are cut off: "fr_FR@euro" becomes "fr-FR".
  for (const auto& [values, language, culture] : cases) {
    for (size_t i = 0; i < std::size(Names); ++i) setenv(Names[i], values[i], 1);
    EXPECT_EQ(App::SystemLanguage(), language);
    EXPECT_EQ(App::SystemCulture(), culture);
  }
  for (size_t i = 0; i < std::size(Names); ++i) {
    if (before[i])
      setenv(Names[i], before[i]->c_str(), 1);
    else
      unsetenv(Names[i]);
  }
}

}  // namespace tansy
