/*
 * Tests writing, listing, moving and setting aside files in the persistent folder, and two
 * functions that work on names alone. A write goes through a temporary file, so the old file
 * survives if the write fails. The tests of names are tables of cases and touch no files.
 */
#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "support/EngineTest.h"

namespace tansy {

using testing::ElementsAre;
using testing::IsEmpty;

class FilesTest : public EngineTest {
 protected:
  std::string At(const std::string& name) const { return Folders::Persistent() + "/" + name; }
};

TEST_F(FilesTest, WriteReplacesTheWholeFile) {
  // The length is given because the text contains a zero byte, at which it would otherwise end.
  // The last byte isn't valid UTF-8 and must survive too.
  const std::string bytes("a\0b\n\xff", 5);
  // The first text is much longer than the second, so any rest of it would be noticed.
  EXPECT_TRUE(Files::Write(At("save"), std::string(100'000, 'x')));
  EXPECT_TRUE(Files::Write(At("save"), bytes));
  EXPECT_EQ(Files::Read(At("save")), bytes);
  EXPECT_THAT(Files::List(Folders::Persistent()), ElementsAre("save"))
      << "The temporary file was not removed.";

  EXPECT_TRUE(Files::Write(At("empty"), ""));
  EXPECT_EQ(Files::Read(At("empty")), "");
}

TEST_F(FilesTest, FailedOperationsSaySoAndKeepTheOldFile) {
  EXPECT_EQ(Files::Read(At("missing")), std::nullopt);
  EXPECT_EQ(Files::Read(Folders::Persistent()), std::nullopt);
  // `Write` doesn't create missing folders.
  EXPECT_FALSE(Files::Write(At("no folder/save"), "x"));
  EXPECT_FALSE(Files::Delete(At("missing")));
  EXPECT_FALSE(Files::Rename(At("missing"), At("other")));

  // A folder with the name of the temporary file makes the write fail, as a full disk would.
  ASSERT_TRUE(Files::Write(At("save"), "old"));
  ASSERT_TRUE(Files::MakeFolder(At("save_temp")));
  EXPECT_FALSE(Files::Write(At("save"), "new"));
  EXPECT_EQ(Files::Read(At("save")), "old");
}

TEST_F(FilesTest, FoldersAreListedMovedAndDeleted) {
  // `a` doesn't exist yet either, so this creates both folders.
  ASSERT_TRUE(Files::MakeFolder(At("a/deep")));
  for (const char* name : {"a/deep/2.dat", "a/1.dat", "b.dat", "a/1.txt"})
    ASSERT_TRUE(Files::Write(At(name), name));
  // The search includes subfolders. The paths are relative to the folder and sorted.
  EXPECT_THAT(Files::List(Folders::Persistent(), "*.dat"), ElementsAre("a/1.dat", "a/deep/2.dat", "b.dat"));
  EXPECT_TRUE(Files::Rename(At("a"), At("c")));
  // A folder is deleted together with the file in it.
  EXPECT_TRUE(Files::Delete(At("c/deep")));
  EXPECT_THAT(Files::List(At("c")), ElementsAre("1.dat", "1.txt"));
  EXPECT_THAT(Files::List(At("missing")), IsEmpty());
}

TEST_F(FilesTest, FilesSetAsideAreNeverOverwritten) {
  for (const char* text : {"first", "second"}) {
    ASSERT_TRUE(Files::Write(At("save"), text));
    // The file is moved, not copied. The second one finds the name "save.unreadable" taken and
    // gets a number.
    ASSERT_TRUE(Files::SetAside(At("save")));
  }
  EXPECT_FALSE(Files::Exists(At("save")));
  EXPECT_EQ(Files::Read(At("save.unreadable")), "first");
  EXPECT_EQ(Files::Read(At("save.unreadable-2")), "second");
  EXPECT_EQ(Files::SetAside(At("save")), std::nullopt);
}

TEST(FileNames, PatternsMatchWithWildcards) {
  // `*` fits any number of characters, even none, and `?` fits exactly one, where "ä" counts as
  // one although it has two bytes. Upper and lower case differ. The last case would take very long
  // if all ways to divide the name among the stars were tried.
  const struct {
    const char* name;
    const char* pattern;
    bool fits;
  } cases[] = {
      {"a.dat", "*.dat", true},
      {"a.dat.dat", "*.dat", true},
      {"a.data", "*.dat", false},
      {"a.DAT", "*.dat", false},
      {"", "*", true},
      {"", "?", false},
      {"ä.txt", "?.txt", true},
      {"ab.txt", "?.txt", false},
      {"map_12_b", "map_*_b", true},
      {"map_1_c_b", "m*_?_b", true},
      {"anything", "", false},
      {"aaaaaaaaaaaaaaaaaaaaaaab", "*a*a*a*a*a*c", false},
  };
  for (const auto& one : cases)
    EXPECT_EQ(Files::Matches(one.name, one.pattern), one.fits) << one.name << " " << one.pattern;
}

TEST(FileNames, NamesFromOutsideStayInsideTheFolder) {
  // `path` is empty for names that are refused. Double slashes and single dots are dropped, while
  // a `..` between slashes, a leading slash, a missing file name or a zero byte leads to a
  // refusal. Two dots inside a name, as in "a..png", are allowed.
  const struct {
    std::string name;
    std::optional<std::string> path;
  } cases[] = {
      {"pictures.example/img/a.png?size=2", "/keep/pictures.example/img/a.png?size=2"},
      {"host//./a..png", "/keep/host/a..png"},
      {"../a", std::nullopt},
      {"host/a/../../../etc/passwd", std::nullopt},
      {"host/..", std::nullopt},
      {"/etc/passwd", std::nullopt},
      {"", std::nullopt},
      {"host/", std::nullopt},
      {"host/.", std::nullopt},
      {std::string("a\0/../b", 7), std::nullopt},
  };
  for (const auto& one : cases) EXPECT_EQ(Files::PathInside("/keep", one.name), one.path) << one.name;
}

}  // namespace tansy
