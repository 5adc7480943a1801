#include <filesystem>
#include <optional>
#include <signal.h>
#include <sys/mount.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/Errors.h"
#include "base/Random.h"
#include "device/NativeStore.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"
#include "support/FullDisk.h"
#include "support/OrdinaryUser.h"

namespace tansy {
namespace {

class NativeStoreTest : public EngineTest {
 protected:
  const std::string path = PersistentFolder() + "/store.db";
};

TEST_F(NativeStoreTest, KeepsEachKindOfValueAcrossRuns) {
  const std::vector<NativeValue> values = {
      std::string("Zoë \0 🌻", 11), int32_t{-7}, int64_t{638'771'331'060'000'000}, 2.5f, true, std::string()};
  {
    NativeStore store(path);
    for (size_t i = 0; i < values.size(); ++i) store.Set("key" + std::to_string(i), values[i]);
    store.Set("removed", 1);
    store.Flush();
    store.Remove("removed");
    store.Flush();
  }
  {
    NativeStore store(path);
    for (size_t i = 0; i < values.size(); ++i)
      EXPECT_EQ(store.Get("key" + std::to_string(i), {}), NativeValue(TextOf(values[i])));
    EXPECT_FALSE(store.Has("removed"));
    store.Clear();
    store.Set("after", 1);
  }
  EXPECT_FALSE(NativeStore(path).Has("key1"));
  EXPECT_TRUE(NativeStore(path).Has("after"));
}

TEST_F(NativeStoreTest, ReadingAnotherTypeConvertsOrReturnsTheDefault) {
  NativeStore store(path);
  store.Set("number", 12);
  store.Set("word", std::string("twelve"));
  store.Set("flag", std::string("true"));
  EXPECT_EQ(store.Get("number", std::string()), NativeValue("12"));
  EXPECT_EQ(store.Get("number", int64_t{0}), NativeValue(int64_t{12}));
  EXPECT_EQ(store.Get("word", int32_t{5}), NativeValue(5));
  EXPECT_EQ(store.Get("flag", false), NativeValue(true));
  EXPECT_EQ(store.Get("none", 3.5f), NativeValue(3.5f));
}

TEST_F(NativeStoreTest, DamagedFileIsSetAside) {
  { NativeStore(path).Set("coins", 5); }
  // The byte at position 104 is the number of tables. The table's first page stands before its description.
  const std::string withoutTable = Files::Read(path)->replace(104, 1, 1, '\0');
  const std::string withWrongPage =
      Files::Read(path)->replace(Files::Read(path)->find("CREATE TABLE") - 1, 1, 1, '\3');
  for (const std::string& damaged : {std::string(5000, 'x'), withoutTable, withWrongPage}) {
    Files::Write(path, damaged);
    ExpectError("can't be read and was set aside");
    {
      NativeStore store(path);
      store.Set("key", 1);
    }
    EXPECT_TRUE(NativeStore(path).Has("key"));
    EXPECT_EQ(Files::Read(path + ".unreadable"), damaged);
    Files::Delete(path + ".unreadable");
  }
}

TEST_F(NativeStoreTest, TextThatIsMarkedAsANumberStaysAText) {
  { NativeStore(path).Set("key", int32_t{'x'}); }
  // Change SQLite's type code of the stored value to 0x0f, which means a text of one character. The column
  // `kind` of the row still says that the value is a number.
  const std::string file = *Files::Read(path);
  Files::Write(path, std::string(file).replace(file.find("key\2x") - 1, 1, "\x0f"));
  EXPECT_EQ(NativeStore(path).Get("key", std::string()), NativeValue("x"));
}

TEST_F(NativeStoreTest, DamagedPageCostsOnlyItsValues) {
  constexpr int Count = 300;
  {
    NativeStore store(path);
    for (int i = 0; i < Count; ++i) store.Set("key" + std::to_string(i), std::string(500, 'x'));
  }
  const size_t middle = Files::Read(path)->find("key200");
  Files::Write(path, Files::Read(path)->replace(middle / 4096 * 4096, 4096, std::string(4096, '\0')));
  ExpectError("can't be read and was set aside");
  for (int start = 0; start < 2; ++start) {
    const NativeStore store(path);
    int kept = 0;
    for (int i = 0; i < Count; ++i) kept += store.Has("key" + std::to_string(i));
    EXPECT_FALSE(store.Has("key200"));
    EXPECT_GT(kept, Count - 10);
  }
}

TEST_F(NativeStoreTest, FileThatCanBeReadButNotWrittenIsReplaced) {
  { NativeStore(path).Set("coins", 5); }
  // Damage the file: the list of free pages now starts beyond the end of the file.
  Files::Write(path, Files::Read(path)->replace(32, 8, std::string("\0\1\0\0\0\0\0\5", 8)));
  {
    NativeStore store(path);
    // While the disk is full, no new file can be written, so the old one must stay.
    ExpectError("The progress can't be written");
    std::optional<FullDisk> disk(std::in_place);
    store.Set("ballast", std::string(50'000, 'x'));
    store.Flush();
    EXPECT_TRUE(store.IsFailing());
    EXPECT_FALSE(Files::Exists(path + ".unreadable"));
    disk.reset();

    ExpectError("can't be read and was set aside");
    store.FlushToDisk();
    EXPECT_FALSE(store.IsFailing());
  }
  EXPECT_EQ(NativeStore(path).Get("coins", 0), NativeValue(5));
  EXPECT_TRUE(NativeStore(path).Has("ballast"));
}

TEST_F(NativeStoreTest, FileThatIsDeletedDuringPlayIsWrittenAnew) {
  const std::string log = path + "-wal";
  for (const std::vector<std::string>& deleted : {std::vector{path}, {log}, {path, log}}) {
    { NativeStore(path).Set("coins", 5); }
    NativeStore store(path);
    for (const std::string& file : deleted) Files::Delete(file);
    store.Set("gems", 7);
    store.Flush();
    // Copy the files as they are now. They would be in the same state if the process was killed here.
    for (const char* ending : {"", "-wal"})
      Files::Write(path + "-copy" + ending, *Files::Read(path + ending));
    const NativeStore copy(path + "-copy");
    EXPECT_EQ(copy.Get("coins", 0), NativeValue(5));
    EXPECT_EQ(copy.Get("gems", 0), NativeValue(7));
    store.Clear();
  }
}

TEST_F(NativeStoreTest, BackupRestoredDuringPlayKeepsAllItsValues) {
  const std::string backup = path + "-backup";
  for (const bool hasLog : {false, true}) {
    { NativeStore(path).Set("coins", 98); }
    {
      NativeStore store(path);
      // A backup that was made while the game ran has its newest values in the log.
      if (hasLog) store.Set("coins", 99);
      store.Flush();
      std::filesystem::copy(path, backup);
      if (hasLog) std::filesystem::copy(path + "-wal", backup + "-wal");
      store.Set("coins", 5);
      store.Flush();

      Files::Rename(path, path + "-old");
      if (hasLog) Files::Rename(path + "-wal", path + "-old-wal");
      Files::Rename(backup, path);
      if (hasLog) Files::Rename(backup + "-wal", path + "-wal");
      ExpectError("The progress can't be written");
      store.Set("gems", 7);
      store.Flush();
      EXPECT_TRUE(store.IsFailing());
    }
    EXPECT_EQ(NativeStore(path).Get("coins", 0), NativeValue(hasLog ? 99 : 98));
    EXPECT_FALSE(NativeStore(path).Has("gems"));
    EXPECT_EQ(NativeStore(path + "-old").Get("coins", 0), NativeValue(5));
  }
}

TEST_F(NativeStoreTest, OpeningThrowsIfTheFileIsLockedOrCantBeWritten) {
  const auto problem = [](const std::string& file) -> std::string {
    try {
      const NativeStore store(file);
      return "";
    } catch (const Error& error) {
      const size_t begin = error.Message().find("opened: ") + 8;
      return error.Message().substr(begin, error.Message().find('\n') - begin);
    }
  };
  EXPECT_EQ(problem(PersistentFolder() + "/nowhere/store.db"), "the file or its folder can't be written.");
  { NativeStore(path).Set("coins", 5); }
  {
    const NativeStore open(path);
    EXPECT_EQ(problem(path), "the game is already running.");
  }
  std::optional<FullDisk> disk(std::in_place);
  const std::string full = problem(path);
  disk.reset();
  EXPECT_NE(full, "");
  EXPECT_EQ(NativeStore(path).Get("coins", 0), NativeValue(5));
}

/// Keeps this process from having more than `free` further files open, until it is destroyed.
class FewFiles {
 public:
  explicit FewFiles(rlim_t free) {
    const int next = dup(0);
    close(next);
    getrlimit(RLIMIT_NOFILE, &before_);
    const rlimit limited{static_cast<rlim_t>(next) + free, before_.rlim_max};
    setrlimit(RLIMIT_NOFILE, &limited);
  }
  ~FewFiles() { setrlimit(RLIMIT_NOFILE, &before_); }
  FewFiles(const FewFiles&) = delete;

 private:
  rlimit before_{};
};

TEST_F(NativeStoreTest, IntactFileThatCantBeOpenedIsNotSetAside) {
  const std::string killed = PersistentFolder() + "/killed.db";
  {
    NativeStore store(path);
    store.Set("coins", 5);
    store.Flush();
    // Copy the file and its log as they would be if the game had been killed.
    for (const char* ending : {"", "-wal"}) std::filesystem::copy(path + ending, killed + ending);
  }
  const auto open = [&killed] { return NativeStore(killed).Get("coins", 0); };
  std::filesystem::permissions(killed, std::filesystem::perms::all);
  std::filesystem::permissions(killed + "-wal", std::filesystem::perms::owner_read);
  {
    const OrdinaryUser user(PersistentFolder());
    EXPECT_THROW(open(), UsageError);
  }
  std::filesystem::permissions(killed + "-wal", std::filesystem::perms::owner_all);
  for (const rlim_t free : {0, 1}) {
    const FewFiles limit(free);
    EXPECT_THROW(open(), UsageError);
  }
  EXPECT_EQ(open(), NativeValue(5));
}

TEST_F(NativeStoreTest, DiskWithoutRoomForAnotherFileLeavesTheStoreAsItIs) {
  const std::string disk = PersistentFolder() + "/disk", store = disk + "/store.db";
  Files::MakeFolder(disk);
  const auto allowFiles = [&disk](const char* limit, unsigned long flags) {
    return mount("tmpfs", disk.c_str(), "tmpfs", flags, limit) == 0;
  };
  if (!allowFiles("nr_inodes=100", 0)) GTEST_SKIP() << "Only root can mount a disk.";
  { NativeStore(store).Set("coins", 5); }
  // The folder and the store take one inode each, so the store can't create its log.
  EXPECT_TRUE(allowFiles("nr_inodes=2", MS_REMOUNT));
  EXPECT_THROW(NativeStore{store}, UsageError);
  EXPECT_TRUE(allowFiles("nr_inodes=100", MS_REMOUNT));
  EXPECT_EQ(NativeStore(store).Get("coins", 0), NativeValue(5));
  umount(disk.c_str());
}

TEST_F(NativeStoreTest, LogWithoutItsFileIsKept) {
  const std::string log = PersistentFolder() + "/killed.db-wal";
  NativeStore store(path);
  store.Set("coins", 5);
  store.Flush();
  std::filesystem::copy(path + "-wal", log);
  EXPECT_THROW(NativeStore(PersistentFolder() + "/killed.db"), UsageError);
  EXPECT_EQ(Files::Read(log), Files::Read(path + "-wal"));
}

TEST_F(NativeStoreTest, WritingResumesOnceAFullDiskHasRoom) {
  {
    NativeStore store(path);
    const auto write = [&store](int times) {
      for (int i = 0; i < times; ++i) {
        store.Set("left", i);
        store.Set("ballast", std::string(20'000, static_cast<char>('a' + i % 26)));
        store.Flush();
      }
    };
    write(10);
    // Fill the disk, so that SQLite's log can't grow any more. The store must still save all changes: it can
    // overwrite the log from its beginning.
    std::optional<FullDisk> disk(std::filesystem::file_size(path + "-wal"));
    write(40);
    EXPECT_FALSE(store.IsFailing());

    ExpectError("The progress can't be written");
    disk.reset();
    disk.emplace();
    store.Set("once", 1);
    write(1);
    EXPECT_TRUE(store.IsFailing());
    disk.reset();
    write(60);
    EXPECT_FALSE(store.IsFailing());
  }
  EXPECT_EQ(NativeStore(path).Get("left", 0), NativeValue(59));
  EXPECT_EQ(NativeStore(path).Get("once", 0), NativeValue(1));
}

/// Stores a number as "left" and as "right", and repeats this with the next numbers until the process is
/// killed. Writes a byte to the pipe `teller` once the first number is stored. The long text "ballast" makes
/// each write take longer, so that a kill is more likely to interrupt one.
[[noreturn]] void WritePairs(const std::string& path, int from, int teller) {
  NativeStore store(path);
  for (int i = from;; ++i) {
    store.Set("left", i);
    store.Set("ballast", std::string(20'000, static_cast<char>('a' + i % 26)));
    store.Set("right", i);
    store.Flush();
    if (i == from && write(teller, "!", 1) != 1) _exit(1);
  }
}

TEST_F(NativeStoreTest, SurvivesBeingKilledAtAnyMoment) {
  int last = 0, moves = 0;
  for (int kill = 0; kill < 200; ++kill) {
    int pipeEnds[2];
    ASSERT_EQ(pipe(pipeEnds), 0);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) WritePairs(path, last + 1, pipeEnds[1]);
    // Wait until the child has stored its first pair, except for every fourth child, which may be killed
    // while it still opens the file.
    char told = 0;
    ASSERT_TRUE(kill % 4 == 0 || read(pipeEnds[0], &told, 1) == 1);
    usleep(static_cast<useconds_t>(Random::Int(0, 4000)));
    ::kill(child, SIGKILL);
    int state = 0;
    waitpid(child, &state, 0);
    close(pipeEnds[0]);
    close(pipeEnds[1]);
    ASSERT_TRUE(WIFSIGNALED(state)) << "The child process ended before it was killed.";

    const NativeStore store(path);
    const int left = std::get<int32_t>(store.Get("left", 0));
    ASSERT_EQ(left, std::get<int32_t>(store.Get("right", 0)))
        << "Only one value of a pair was stored before kill number " << kill;
    ASSERT_GE(left, last) << "Values that were already stored are lost.";
    moves += left > last;
    last = left;
  }
  EXPECT_GE(moves, 150);
}

}  // namespace
}  // namespace tansy
