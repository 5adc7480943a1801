#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>

#include "base/Utf.h"
#include "device/NativeNotices.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// Programs of the test's own stand in for those of the player's session, and note how
/// they were called.
class NativeNoticesTest : public EngineTest {
 protected:
  NativeNoticesTest() {
    for (const char* program : {"systemd-run", "systemctl"}) {
      const std::string path = PersistentFolder() + "/" + program;
      Files::Write(path, "#!/bin/sh\nprintf '%s\\n' \"${0##*/}\" \"$@\" >> \"${0%/*}/calls\"\n");
      std::filesystem::permissions(path, std::filesystem::perms::owner_all);
    }
    setenv("PATH", (PersistentFolder() + ":" + before_).c_str(), 1);
  }
  ~NativeNoticesTest() override { setenv("PATH", before_.c_str(), 1); }

 private:
  const std::string before_ = std::getenv("PATH");
};

TEST_F(NativeNoticesTest, ATimerOfTheSessionGetsTheWordsAsTheyAre) {
  NativeNotices::Plan("energy", 60, "It's up!", "Back\\slash; \"$PATH\" ü");
  const std::vector<std::string> calls = Split(Files::Read(PersistentFolder() + "/calls").value_or(""), "\n");
  EXPECT_EQ(Join({calls.begin(), calls.begin() + 4}, " "), "systemctl --user stop tansy-brae-energy.timer");
  EXPECT_THAT(calls, testing::IsSupersetOf({"--unit=tansy-brae-energy", "--on-calendar=@1735689660",
                                            R"('It\'s up!')", R"('Back\\slash; "$PATH" ü')"}));
}

}  // namespace
}  // namespace tansy
