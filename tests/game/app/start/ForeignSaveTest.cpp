#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <sqlite3.h>
#include <sys/stat.h>

#include "base/Errors.h"
#include "base/Json.h"
#include "device/NativeSdk.h"
#include "engine/files/Files.h"
#include "engine/files/Prefs.h"
#include "engine/graphics/Texture.h"
#include "engine/web/Web.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

namespace fs = std::filesystem;

std::string Picture(int width) { return Texture(width, 4).EncodePng(); }

void Sql(const std::string& path, const std::string& commands) {
  sqlite3* database = nullptr;
  sqlite3_open(path.c_str(), &database);
  char* problem = nullptr;
  sqlite3_exec(database, commands.c_str(), nullptr, nullptr, &problem);
  EXPECT_EQ(problem, nullptr) << problem;
  sqlite3_close(database);
}

const std::string StoreTable =
    "CREATE TABLE entries (key TEXT PRIMARY KEY, kind INTEGER NOT NULL, value) WITHOUT ROWID;";

std::string BigEndian(uint32_t number) {
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}

/// Writes a valid SQLite database with a journal that names the file `victim`. SQLite would delete this file
/// after reading the journal.
void WriteDeletingJournal(const std::string& path, const std::string& victim) {
  Sql(path, StoreTable);
  constexpr uint32_t sector = 512, page = 4096, pageOfLocks = 0x40000000 / page + 1;
  const std::string mark("\xd9\xd5\x05\xf9\x20\xa1\x63\xd7");
  std::string journal =
      mark + BigEndian(0) + BigEndian(0) + BigEndian(2) + BigEndian(sector) + BigEndian(page);
  journal.resize(sector);
  uint32_t sum = 0;
  for (const char letter : victim) sum += static_cast<uint32_t>(letter);
  journal +=
      BigEndian(pageOfLocks) + victim + BigEndian(static_cast<uint32_t>(victim.size())) + BigEndian(sum);
  Files::Write(path + "-journal", journal + mark);
}

/// Writes an SQLite database of 40 KB that seems to have endlessly many rows, because all branches of its
/// search tree lead to the same page.
void WriteEndlessStore(const std::string& path) {
  Sql(path, StoreTable +
                "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 5000) "
                "INSERT INTO entries SELECT printf('key%06d', i), 1, '' FROM n;");
  constexpr size_t page = 4096, levels = 8;
  const std::string bytes = Files::Read(path).value_or("");
  const std::string schema = bytes.substr(0, page), branch = bytes.substr(page, page);
  ASSERT_EQ(branch[0], 2) << "The first page of the table isn't a branch, so this test can't change it.";
  const auto byte = [&branch](size_t at) {
    return static_cast<size_t>(static_cast<unsigned char>(branch[at]));
  };
  const auto lastLeaf = byte(10) << 8 | byte(11);
  std::string endless = schema;
  for (uint32_t level = 0; level < levels; ++level) {
    const std::string next = BigEndian(level + 3);
    std::string copy = branch;
    copy.replace(8, 4, next);
    for (size_t cell = 0; cell < (byte(3) << 8 | byte(4)); ++cell)
      copy.replace(byte(12 + 2 * cell) << 8 | byte(13 + 2 * cell), 4, next);
    endless += copy;
  }
  endless += bytes.substr((lastLeaf - 1) * page, page);
  Files::Write(path, endless.replace(28, 4, BigEndian(levels + 2)));
}

constexpr const char* Refused = "refused";

/// Starts the game with saved games that were made to harm the player who downloads them.
class ForeignSaveTest : public EngineTest {
 protected:
  ForeignSaveTest() {
    fs::create_directories(home + "/album");
    Files::Write(home + "/.bashrc", "echo hello");
    Files::Write(home + "/notes.json", R"({"volume": 3, "secret": "1234"})");
    Files::Write(home + "/album/a.png", Picture(30));
    Sql(home + "/other.db", "CREATE TABLE passwords (word); INSERT INTO passwords VALUES ('1234');");
  }
  ~ForeignSaveTest() override { fs::remove_all(home); }

  /// Returns the player's files outside the game's folder, with their contents.
  std::map<std::string, std::string> Outside() const {
    std::map<std::string, std::string> files;
    for (const std::string& file : Files::List(home))
      files[file] = Files::Read(home + "/" + file).value_or("");
    return files;
  }

  /// Uses every part of the game that reads and writes files.
  void Play() {
    Note(Prefs::GetText("secret", "no secret"));
    Prefs::SetInt("volume", 7);
    NativeSdk::Get()->CallStatic("mmSetIntValue", std::vector<NativeValue>{"coins", 5});
    NativeSdk::Get()->CallStatic("setFirestore", std::vector<NativeValue>{"notes", "{}"});
    Web::AnswerWith([](const WebCall&) { return WebAnswer{.body = Picture(20)}; });
    Osprey::Common::RemoteTextureSystem::LoadTextureAsync(
        "https://host/album/a.png",
        [this](const std::shared_ptr<Texture>& texture) { Note(std::to_string(texture->Width())); });
    Run(0.1f);
  }

  const std::string home = PersistentFolder() + "-home";
};

TEST_F(ForeignSaveTest, DownloadedSaveReachesNoOutsideFile) {
  const std::string save = PersistentFolder() + "/", store = save + "device/store.db";
  const auto link = [&](const char* name, const char* target) {
    return [=, this] { fs::create_symlink(home + target, save + name); };
  };
  const struct {
    const char* name;
    std::function<void()> make;
    /// A part of the error that must be logged; nullptr if there must be none. `Refused` if the game must not
    /// start.
    const char* error = nullptr;
  } cases[] = {
      {"a temporary file is a link", link("preferences.json_temp", "/.bashrc")},
      {"a temporary file is a pipe", [&] { mkfifo((save + "preferences.json_temp").c_str(), 0600); }},
      {"the settings are a link", link("preferences.json", "/notes.json"),
       "preferences.json can't be used: it is of another kind"},
      {"the settings are a pipe", [&] { mkfifo((save + "preferences.json").c_str(), 0600); },
       "preferences.json can't be used: it is of another kind"},
      {"the settings are a folder", [&] { fs::create_directory(save + "preferences.json"); },
       "preferences.json can't be used: it is of another kind"},
      {"the settings are endless",
       [&] {
         std::ofstream(save + "preferences.json") << "{";
         fs::resize_file(save + "preferences.json", uintmax_t{1} << 40);
       },
       "preferences.json can't be used: it is too large"},
      {"the pictures are a link", link("pictures", "")},
      {"a host's pictures are a link",
       [&] {
         fs::create_directory(save + "pictures");
         link("pictures/host", "")();
       }},
      {"a picture is a link",
       [&] {
         fs::create_directories(save + "pictures/host/album");
         link("pictures/host/album/a.png", "/album/a.png")();
       }},
      {"the device is a link", link("device", ""), "/device can't be used: it is of another kind"},
      {"the accounts are a link", link("device/accounts.json", "/notes.json"),
       "accounts.json can't be used: it is of another kind"},
      {"the documents are a link", link("device/documents", "")},
      {"the store is a link", link("device/store.db", "/other.db"), Refused},
      {"the store's log is a link", link("device/store.db-wal", "/other.db"), Refused},
      {"the store's journal is a link", link("device/store.db-journal", "/other.db"), Refused},
      {"the store's journal names a file", [&] { WriteDeletingJournal(store, home + "/.bashrc"); }, Refused},
      {"the store is another program's", [&] { fs::copy(home + "/other.db", store); }, Refused},
      {"the store is an endless view",
       [&] {
         Sql(store,
             "CREATE VIEW entries AS WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n) "
             "SELECT i AS key, 1 AS kind, '' AS value FROM n");
       },
       Refused},
      {"the store has an endless trigger",
       [&] {
         Sql(store,
             StoreTable +
                 "CREATE TRIGGER t AFTER INSERT ON entries BEGIN INSERT INTO entries WITH RECURSIVE n(i) AS "
                 "(SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT i, 1, '' FROM n; END");
       },
       Refused},
      {"the store hides an index behind a zero",
       [&] {
         Sql(store, StoreTable +
                        "CREATE INDEX i ON entries(length(hex(zeroblob(400000000 + length(value))))); "
                        "PRAGMA writable_schema=ON; "
                        "UPDATE sqlite_schema SET sql = sql || char(0) WHERE name = 'entries'");
       },
       Refused},
      {"the store asks for a later version",
       [&] {
         Sql(store, StoreTable);
         Files::Write(store, Files::Read(store)->replace(18, 1, "\x03"));
       },
       Refused},
      {"the store computes a value",
       [&] {
         Sql(store,
             "CREATE TABLE entries (key TEXT PRIMARY KEY, kind INTEGER NOT NULL, "
             "value AS (hex(zeroblob(400000000)))) WITHOUT ROWID");
       },
       Refused},
      {"the store never ends", [&] { WriteEndlessStore(store); }, Refused},
  };
  const auto outside = Outside();
  for (const auto& one : cases) {
    SCOPED_TRACE(one.name);
    if (one.error && one.error != Refused) ExpectError(one.error);
    Restart(0, [&] {
      fs::remove_all(save);
      fs::create_directories(
          save + (std::string_view(one.error ? one.error : "").starts_with("/device") ? "" : "device"));
      one.make();
    });
    if (one.error == Refused) {
      EXPECT_THROW(NativeSdk::Get(), UsageError);
      EXPECT_EQ(Outside(), outside);
      continue;
    }
    happened.clear();
    Play();
    EXPECT_EQ(happened, (std::vector<std::string>{"no secret", "20"}));
    EXPECT_EQ(Outside(), outside);
    Restart();
    EXPECT_EQ(Prefs::GetInt("volume"), 7);
    EXPECT_EQ(NativeSdk::Get()->CallStatic("mmGetIntValue", std::vector<NativeValue>{"coins", 0}),
              NativeValue(5));
  }
}

TEST_F(ForeignSaveTest, MovedAndLinkedSaveFolderStillWorks) {
  Play();
  Restart(0, [this] {
    fs::rename(PersistentFolder(), home + "/moved");
    fs::create_directory_symlink(home + "/moved", PersistentFolder());
    for (const char* folder : {"/moved", "/moved/device"}) fs::permissions(home + folder, fs::perms{0755});
  });
  EXPECT_EQ(Prefs::GetInt("volume"), 7);
  EXPECT_EQ(NativeSdk::Get()->CallStatic("mmGetIntValue", std::vector<NativeValue>{"coins", 0}),
            NativeValue(5));
  Play();
  EXPECT_EQ(happened, (std::vector<std::string>{"no secret", "20", "no secret", "20"}));
  EXPECT_TRUE(Files::Exists(home + "/moved/pictures/host/album/a.png"));
  EXPECT_EQ(fs::status(home + "/moved").permissions(), fs::perms{0755}) << "The player's own folder changed.";
  EXPECT_EQ(fs::status(home + "/moved/device").permissions(), fs::perms::owner_all)
      << "Other users can read the player's e-mail address.";
}

}  // namespace
}  // namespace tansy
