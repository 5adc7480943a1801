#include <gmock/gmock.h>

#include "base/Log.h"
#include "engine/core/App.h"
#include "support/EngineTest.h"

namespace tansy {

using AppTest = EngineTest;

TEST_F(AppTest, OnlyPagesOfTheWebAreOpened) {
  std::vector<std::string> lines;
  const Log::Listener before =
      Log::Listen([&lines](LogLevel, std::string_view text) { lines.emplace_back(text); });
  for (const char* address : {"https://example.com/a b", "file:///etc/passwd", "/bin/sh", "-x", ""})
    App::OpenUrl(address);
  Log::Listen(before);
  const std::string refused = "[App.OpenUrl] This is no address of a page: ";
  EXPECT_THAT(lines,
              testing::ElementsAre("[App.OpenUrl] https://example.com/a%20b", refused + "file:///etc/passwd",
                                   refused + "/bin/sh", refused + "-x", refused));
}

}  // namespace tansy
