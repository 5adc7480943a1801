/*
 * Checks that planned notices are handed to systemd through command-line programs, without the
 * game waiting for them. The fixture puts scripts of the same names first in PATH, and these write
 * their arguments to a file. The test plans a notice, waits for that file to be complete and
 * compares its lines.
 */
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>
#include <thread>

#include "base/Utf.h"
#include "device/NativeNotices.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// Replaces the programs `systemd-run` and `systemctl` by scripts that take a while and log their arguments.
class NativeNoticesTest : public EngineTest {
 protected:
  NativeNoticesTest() {
    for (const char* program : {"systemd-run", "systemctl"}) {
      const std::string path = PersistentFolder() + "/" + program;
      // Writes the script's own name and then each argument on a line of its own to `calls` in the
      // script's folder. The pause comes first, so a caller that waits for the script would find
      // the file already filled.
      Files::Write(path, "#!/bin/sh\nsleep 0.3\nprintf '%s\\n' \"${0##*/}\" \"$@\" >> \"${0%/*}/calls\"\n");
      std::filesystem::permissions(path, std::filesystem::perms::owner_all);
    }
    // The old folders stay in PATH, because the scripts themselves need `sleep`.
    setenv("PATH", (PersistentFolder() + ":" + before_).c_str(), 1);
  }
  ~NativeNoticesTest() override { setenv("PATH", before_.c_str(), 1); }

  std::string Calls() const { return Files::Read(PersistentFolder() + "/calls").value_or(""); }

 private:
  // Initialized before the constructor's body runs, so it holds the PATH from before the change.
  const std::string before_ = std::getenv("PATH");
};

TEST_F(NativeNoticesTest, PlannedNoticeReachesTheSessionOnceWithItsTextEscaped) {
  NativeNotices notices;
  notices.Cancel("energy");
  notices.Schedule("energy", 60, "It's up!", "Back\\slash; \"$PATH\" ü");
  notices.ApplyChanges();
  // Nothing has changed since the first call, so this one must not start the programs again.
  notices.ApplyChanges();
  EXPECT_EQ(Calls(), "") << "`Send` has waited for the programs that it started.";
  const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
  // The last argument marks a complete log. After ten seconds the loop gives up, and the checks
  // below fail instead of the test hanging.
  while (!Calls().ends_with("int32 -1\n") && std::chrono::steady_clock::now() < latest)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  const std::vector<std::string> calls = Split(Calls(), "\n");
  EXPECT_THAT(calls, testing::Contains("systemctl").Times(1));
  EXPECT_EQ(Join({calls.begin(), calls.begin() + 4}, " "), "systemctl --user stop tansy-brae-energy.timer");
  // systemd reads "@" and a number as seconds since 1970, so the notice is planned for a point in
  // time and not as a delay. In the texts, apostrophes and backslashes gain a backslash, while
  // double quotes and the dollar sign stay as they are.
  EXPECT_THAT(calls, testing::IsSupersetOf({"--unit=tansy-brae-energy", "--on-calendar=@1735689660",
                                            R"('It\'s up!')", R"('Back\\slash; "$PATH" ü')"}));
}

}  // namespace
}  // namespace tansy
