/*
 * Tests that preferences survive a restart, even if their file was damaged or couldn't be written
 * for a while. Values are set in memory and saved to one JSON file, at the latest when the run
 * ends. `Restart` ends the run and begins a new one, so values read after it come from the file.
 */
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Prefs.h"
#include "support/EngineTest.h"

namespace tansy {

class PrefsTest : public EngineTest {
 protected:
  std::string File() const { return Folders::Persistent() + "/preferences.json"; }
};

TEST_F(PrefsTest, ValuesOfEachTypeSurviveARestart) {
  Prefs::SetInt("whole", -2'147'483'648);
  // A whole number that was set as a float must remain a float in the file; `GetInt` is expected
  // to refuse it below.
  Prefs::SetFloat("real", 3);
  Prefs::SetFloat("share", 0.1f);
  Prefs::SetText("text", "3|7_|\"ä\"\n");
  Prefs::SetText("gone", "x");
  Prefs::Delete("gone");
  Frame();
  Restart();
  EXPECT_EQ(Prefs::GetInt("whole"), -2'147'483'648);
  EXPECT_EQ(Prefs::GetFloat("real"), 3);
  EXPECT_EQ(Prefs::GetFloat("share"), 0.1f);
  EXPECT_EQ(Prefs::GetText("text"), "3|7_|\"ä\"\n");
  EXPECT_FALSE(Prefs::Has("gone"));

  // If a value is read as another type, the default is returned. Setting a value of another type replaces it.
  EXPECT_EQ(Prefs::GetInt("real", 5), 5);
  EXPECT_EQ(Prefs::GetFloat("whole", 0.5f), 0.5f);
  EXPECT_EQ(Prefs::GetText("whole", "none"), "none");
  Prefs::SetText("whole", "now a text");
  EXPECT_EQ(Prefs::GetText("whole"), "now a text");

  // Delete all values and set a new one right before the game ends. Both changes must be saved.
  Prefs::DeleteAll();
  Prefs::SetInt("last", 1);
  Restart();
  EXPECT_FALSE(Prefs::Has("text"));
  EXPECT_EQ(Prefs::GetInt("last"), 1);
}

TEST_F(PrefsTest, UnreadableFileIsSetAside) {
  // The first text is cut off, and the second is valid JSON but not an object.
  for (const char* text : {"{\"volume\": 0.5", "[1, 2]", ""}) {
    ASSERT_TRUE(Files::Write(File(), text));
    ExpectError("preferences.json can't be used");
    EXPECT_FALSE(Prefs::Has("volume"));
    Prefs::SetInt("new", 1);
    Restart();
    EXPECT_EQ(Prefs::GetInt("new"), 1);
    const std::vector<std::string> aside = Files::List(Folders::Persistent(), "*.unreadable*");
    ASSERT_EQ(aside.size(), 1u);
    EXPECT_EQ(Files::Read(Folders::Persistent() + "/" + aside[0]), text);
    // Make room for the next round, which again expects exactly one file set aside.
    Files::Delete(Folders::Persistent() + "/" + aside[0]);
    Restart();
  }
}

TEST_F(PrefsTest, FailedWriteIsRetriedWhenTheRunEnds) {
  // A folder with the name of the temporary file makes every write fail until it is deleted.
  const std::string obstacle = File() + "_temp";
  ASSERT_TRUE(Files::MakeFolder(obstacle));
  ExpectError("could not write");
  for (int volume = 0; volume <= 7; ++volume) {
    Prefs::SetInt("volume", volume);
    Frame();
  }
  ASSERT_TRUE(Files::Delete(obstacle));
  // No value was set since the last failure, so the end of the run itself must save the 7.
  Restart();
  EXPECT_EQ(Prefs::GetInt("volume"), 7);
}

}  // namespace tansy
